// The rows of the logbook's three lists. One cell serves missions, battles and mail in turn.
#include "cells/ScrollViewItem.h"
#include "core/PublicVar.h"
#include "core/TimeTexts.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Split.h"
#include "missions/MailText.h"
#include "net/WWWServer.h"
#include "shared/PartKinds.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/SocialReplies.h"

namespace {

constexpr float kFaceSize = 64;
// Places in ResManager::spriteNpcFace.
constexpr int kFirstMateFace = 1, kCalypsoFace = 26;
// Checked before the usual step down by one, so such a mission gets the first mate's face.
// Otherwise 1000 would be looked up as place 999.
constexpr int kNpcWithoutFace = 1000;
constexpr KindRange kWorldQuests{48, 133};

constexpr Colour kDoneGrey{0x90 / 255.0f, 0x92 / 255.0f, 0x8f / 255.0f, 1};
constexpr Colour kRewardGreen{0x2b / 255.0f, 0xf0 / 255.0f, 0x9b / 255.0f, 1};

constexpr std::array kLegendTitles = {"STRKEY#DESTROYER", "STRKEY#BLOODSHIP", "STRKEY#PAINSHIP"};
// SetBattleLog looks for these keys inside the raw name and also compares the name with their
// translations, because it writes translated names back into the log.
constexpr std::array kCalypsoNames = {"STRKEY#NAMED#CALYPSO", "STRKEY#ARRESTNAME33"};

bool Mentions(const std::string& text, const char* word) { return text.find(word) != std::string::npos; }

// Text without STRKEY, such as a name already translated, comes back unchanged, so running it
// through here twice does no harm.
std::string TextOrKey(const std::string& text) { return Mentions(text, "STRKEY") ? Localized(text) : text; }

// Ships of the computer are named by text keys; those of the legends carry their rank behind the key.
std::string TranslatedShipName(const std::string& name) {
    // "STRKEY#DESTROYER#3" splits into three pieces: the first two joined again are the key, the
    // third is the rank, and the result ends in " #3". The size test comes first and also guards
    // pieces[2]; a title without a rank takes the ordinary way through TextOrKey.
    const std::vector<std::string> pieces = Split(name, '#');
    const auto isTitle = [&name](const char* title) { return name.starts_with(Concat(title, "#")); };
    if (pieces.size() <= 2 || std::ranges::none_of(kLegendTitles, isTitle)) return TextOrKey(name);
    return Format("{0} #{1}", Localized(pieces[0] + "#" + pieces[1]), pieces[2]);
}

// The defending side is settled first, so a colony battle the player defended reads as a defence:
// my_order 2, is_colony_battle 1 and is_win 1 give STRKEY#DEFENSE#SUCCESS. The occupation texts
// are left for colonies the player attacked.
const char* OutcomeKey(const BattleLog& battle) {
    const bool won = battle.is_win == 1;
    if (battle.my_order != 1) return won ? "STRKEY#DEFENSE#SUCCESS" : "STRKEY#DEFENSE#FAILURE";
    if (battle.is_colony_battle == 1) return won ? "STRKEY#OCCUPATION#SUCCESSFUL" : "STRKEY#OCCUPATION#FAILURE";
    return won ? "STRKEY#BATTLE#VICTORY" : "STRKEY#BATTLE#DEFEAT";
}

}  // namespace

// Both groups are switched on every call because the cell may have shown the other kind of row
// before. txtCostValue2, the time, belongs to both and is left alone.
void ScrollViewItem::ShowLogbookLines(bool battle) {
    obj1->SetActive(battle);
    obj2->SetActive(battle);
    for (const Ref<Label>& line : {txtName, txtCostValue1, txtDescription}) line->object->SetActive(!battle);
    for (const Ref<Label>& line : {txtCostValue3, txtPercentage}) line->object->SetActive(battle);
}

void ScrollViewItem::ShowFace(int number) {
    imgSlider->sprite = PictureAt(ResManager::instance()->spriteNpcFace, number);
    imgSlider->object->rect->size = Vec2(kFaceSize);
}

void ScrollViewItem::SetBlackBox(Ref<Object> obj, const Shared<BlackBox>& data, Action callback) {
    ShowLogbookLines(false);
    Enter(obj, {});
    if (callback) btnItem->SetHandler(std::move(callback));  // Opening a mission has a sound of its own.
    const Shared<LUTBlackBox>* row = WWWServer::instance()->dicLUTBlackBox.Find(data->id_lut_black_box);
    if (!row) return ShowBlank();
    SetLogBookRewardBtn(data->is_complete > 0, data->is_get_rwd > 0);
    // Faces are counted from 1 in the table and from 0 in the sprites: npc 27 takes place 26.
    ShowFace((*row)->npc == kNpcWithoutFace ? kFirstMateFace : (*row)->npc - 1);
    txtName->text = Localized((*row)->title);
    // A mission has no text for these two lines, but the mail that filled the cell before may have
    // left some.
    txtDescription->text.clear();
    txtCostValue1->text.clear();
    txtCostValue2->text = kWorldQuests.Has(data->id_lut_black_box)
                              ? TimeLeftText(WWWServer::instance()->GetWorldQuestTime())
                              : TimeAgoText(data->dt);
    ShowNewMark(data->is_check_notice == 0);
}

void ScrollViewItem::SetBattleLog(Ref<Object> obj, const Shared<BattleLog>& data, Action callback) {
    ShowLogbookLines(true);
    SetLogBookRewardBtn(false, false);
    Enter(obj, std::move(callback));
    // Has to run before the names are translated below, while the key can still be found. When the
    // same log is shown again its names are already translated, and then the comparison with
    // Localized(key) finds them.
    const bool calypso = std::ranges::any_of(kCalypsoNames, [&data](const char* key) {
        return Mentions(data->user_2_name, key) || data->user_2_name == Localized(key);
    });
    // Called for other opponents too, since it also sets the size of the picture; the next line
    // then replaces just the sprite.
    ShowFace(kCalypsoFace);
    if (!calypso) imgSlider->sprite = ResManager::instance()->GetFaceOfCaptain(data->id_you_user);
    // The shared record itself is changed, so whoever reads this log later gets the translated
    // names.
    data->user_1_name = TranslatedShipName(data->user_1_name);
    data->user_2_name = TranslatedShipName(data->user_2_name);

    // my_order 1 means that the player is user 1. That side's name is overwritten with the
    // player's present one, and the level, name and tier shown below are taken from the opposite
    // side.
    const bool attacked = data->my_order == 1;
    (attacked ? data->user_1_name : data->user_2_name) = WWWServer::instance()->GetUserName();
    txtCostValue3->text = Format("<size=20>Lv.{0}</size>\n{1}", attacked ? data->level_user_2 : data->level_user_1,
                                 Label::Escape(attacked ? data->user_2_name : data->user_1_name));
    ShowLeague(attacked ? data->tier_user_2 : data->tier_user_1);
    // The outcome picks the whole pattern, green for a win and red for anything else; the words
    // come from OutcomeKey.
    txtPercentage->text =
        Format(data->is_win == 1 ? "{0}\n<color=#2bf09b>{1}</color>" : "{0}\n<color=#f7365c>{1}</color>",
               Localized(data->is_colony_battle == 1 ? "STRKEY#COLONY" : "STRKEY#SHIP"), Localized(OutcomeKey(*data)));
    txtCostValue2->text = TimeAgoText(data->dt);
    ShowNewMark(data->is_confirm == 0);
}

void ScrollViewItem::ShowLeague(int tier) {
    const Ref<ResManager> resources = ResManager::instance();
    int grade = 0, gradeLevel = 0;
    // Fills grade and gradeLevel by reference. The badge's level counts from 1, so level 1 takes
    // picture 0; for tier 0 the badge is switched off and the emblem stands alone.
    PublicFunc::instance()->GetGradeAndGradeLv(tier, grade, gradeLevel);
    stIcon->object->SetActive(true);
    stIcon->sprite = PictureAt(resources->spriteEmblem, grade);
    ndIcon->object->SetActive(tier != 0);
    ndIcon->sprite = PictureAt(resources->spriteEmblemBadge, gradeLevel - 1);
}

void ScrollViewItem::SetMailBox(Ref<Object> obj, const Shared<Mail>& mail, Action callback) {
    ShowLogbookLines(false);
    // dt_del_scheduled is the time left, not a date. A permanent mail does not expire, whatever
    // its value.
    const bool collected = mail->is_get != 0, expired = mail->is_permanent != 1 && mail->dt_del_scheduled <= 0;
    // Uncollected mail still in time gets the green reward mark, collected mail the grey finished
    // one. Expired mail gets no mark here and is greyed by ShowMailTime, which therefore has to
    // come later, or this call would paint over the grey.
    SetLogBookRewardBtn(collected || !expired, collected);
    Enter(obj, std::move(callback));
    ShowFace(FaceOfMail(mail->msg));
    txtName->text = TextOrKey(mail->title);
    txtDescription->text = MailText(mail->msg);
    txtCostValue1->text.clear();
    ShowMailTime(*mail);
    ShowNewMark(mail->is_confirm != 1);
}

// Writes to the mail as well as to the row. Mail that is collected, or permanent and still
// waiting, shows no time and has its counter set to 0.
void ScrollViewItem::ShowMailTime(Mail& mail) {
    if (mail.is_get == 1 || (mail.is_get == 0 && mail.is_permanent == 1)) {
        mail.dt_del_scheduled = 0;
        txtCostValue2->text.clear();
    } else if (mail.dt_del_scheduled >= 0 || mail.is_get != 0 || mail.is_permanent != 0) {
        txtCostValue2->text = TimeLeftText(mail.dt_del_scheduled);
    } else {
        // However far past its time the mail is, the record settles at -1: a value of -500 becomes
        // -1 and is found expired again at the next filling.
        mail.dt_del_scheduled = -1;
        txtCostValue2->text = Localized("STRKEY#EXPIRED");
        SetExpired();
    }
}

// Three looks: unfinished is plain, finished with a reward waiting is green, and finished with the
// reward taken is grey throughout. getreward has no effect unless complete is set. Battles pass
// false twice, which clears the colours and icon of the row shown before.
void ScrollViewItem::SetLogBookRewardBtn(bool complete, bool getreward) {
    imgIcon->object->SetActive(complete);
    txtSub->text = complete ? Localized(getreward ? "STRKEY#COMPLETE" : "STRKEY#WANTED#REWARD") : "";
    if (complete && getreward) ColourLogbookRow(kDoneGrey, kDoneGrey);
    else ColourLogbookRow(complete ? kRewardGreen : PublicVar::colorDefaultWhite, Colour::White);
}

void ScrollViewItem::SetExpired() { ColourLogbookRow(kDoneGrey, kDoneGrey); }

// reward colours the mark with its text and imgIcon2, lines the four text lines. The labels used
// by battles alone are not touched.
void ScrollViewItem::ColourLogbookRow(Colour reward, Colour lines) {
    imgIcon->colour = imgIcon2->colour = txtSub->colour = reward;
    for (const Ref<Label>& line : {txtName, txtDescription, txtCostValue1, txtCostValue2}) line->colour = lines;
}
