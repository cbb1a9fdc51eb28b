/*
 * Fills one entry of the logbook as a mission, a mail or a battle, each through its own Set
 * method. Missions and mails share the reward row and ShowReward, which must come after the row is
 * filled. A battle is kept in battleLog, from which the comments, their times and the revenge
 * button work later. Collecting is left to the action that the caller hands in.
 */
#include "missions/logbook/UIListLogBook.h"

#include "battle/parts/PartsController.h"
#include "battle/screens/UIComment.h"
#include "core/PublicVar.h"
#include "core/TimeTexts.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/UIGoalText.h"
#include "game/GameManager.h"
#include "game/Revenge.h"
#include "missions/BlackBoxManager.h"
#include "missions/MailText.h"
#include "missions/logbook/BlackBoxRwdUI.h"
#include "missions/logbook/SubUIBattleLog.h"
#include "missions/logbook/UILogBook.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/PlainText.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/SectorReplies.h"
#include "shared/replies/SocialReplies.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"

template struct Registered<UIListLogBook>;

namespace {

// A place in ResManager::spriteNpcSmall.
constexpr int kFirstMatePicture = 1;
constexpr int kPlayerAsNpc = 1000;
constexpr const char* kCommentIcon = "icon-chat";

bool TextHas(const std::string& text, const char* word) { return text.find(word) != std::string::npos; }

// The texts hold a line break as a backslash followed by an n; here the two characters become a
// real one.
std::string WithLineBreaks(std::string text) {
    Replace(text, "\\n", "\n");
    return text;
}

std::string TitleOfBattle(const BattleLog& log) {
    const bool attacked = log.my_order == 1;
    const std::string opponent = Label::Escape(attacked ? log.user_2_name : log.user_1_name);
    // An id_revenge of 1 or more marks a battle that was itself a revenge. A negative one is what
    // lets SetBattleLog offer revenge, and 0 does neither.
    if (log.is_colony_battle != 1)
        return Format(Localized(log.id_revenge < 1 ? "STRKEY#LOGBOOK#BATTLE#ANOTHER#USER"
                                                   : "STRKEY#LOGBOOK#REVENGE#ANOTHER#USER"),
                      opponent);
    if (attacked) return Format(Localized("STRKEY#LOGBOOK#TRY#COLONY#BATTLE"), opponent);
    const std::string words = Format(Localized("STRKEY#LOGBOOK#ATTACKED#COLONY#BATTLE"), opponent);
    return log.is_win != 1 && log.id_revenge > 0 ? words + Localized("STRKEY#REVENGEBATTLE") : words;
}

}  // namespace

void UIListLogBook::SetBlackBox(const Shared<BlackBox>& box, Action collect) {
    const WWWServer& tables = *WWWServer::instance();
    const Shared<LUTBlackBox>* found = tables.dicLUTBlackBox.Find(box->id_lut_black_box);
    // Without its table row there is nothing to show, so the whole entry is hidden.
    if (!found) return object->SetActive(false);
    const LUTBlackBox& lut = **found;
    // Npcs count from 1 and pictures from 0, so npc 3 takes picture 2. Number 1000 is the
    // exception and takes picture 1.
    imgPic->sprite =
        PictureAt(ResManager::instance()->spriteNpcSmall, lut.npc == kPlayerAsNpc ? kFirstMatePicture : lut.npc - 1);
    title->text = Localized(lut.title);
    txtDescript->text = WithLineBreaks(Localized(lut.comment));

    int done = 0, needed = 0;
    for (size_t line = 0; line < uiGoalText.size(); ++line) {
        const Shared<BlackBoxGoal> goal =
            line < box->arr_black_box_goal.size() ? box->arr_black_box_goal[line] : nullptr;
        const Shared<LUTBlackBoxGoal>* row =
            goal ? tables.dicLUTBlackBoxGoal.Find(goal->id_lut_black_box_goal) : nullptr;
        uiGoalText[line]->SetActive(row != nullptr);
        // Lines without a goal, or with one the table lacks, are hidden and count for nothing in
        // the totals.
        if (!row) continue;
        uiGoalText[line]->SetScript(BlackBoxManager::TextOf(**row, (*row)->goal_txt),
                                    Format("({0}/{1})", goal->have_value, (*row)->need_value));
        // Capped for each goal, so a surplus in one can't make up for another: 8 of 5 and 1 of 5
        // give 6/10, not 9/10. The line itself still shows (8/5).
        done += std::min(goal->have_value, (*row)->need_value);
        needed += (*row)->need_value;
    }
    txtProgress2->text = Format("{0}/{1}", done, needed);
    // With nothing done the division is skipped, which also covers a mission without goals, where
    // it would be 0 by 0.
    imgProgress->fill = done < 1 ? 0 : static_cast<float>(done) / static_cast<float>(needed);

    blackBoxRwdUI->SetBlackBoxRwdUI(lut);
    ShowReward(box->is_get_rwd == 1 ? Reward::Collected : box->is_complete == 1 ? Reward::Ready : Reward::NotYet);
    // The state is read again at the tap. The box is shared, so once it is marked as collected a
    // further tap does nothing, even if the entry was not redrawn.
    Utills::AddButtonEvent(btnCollect, [box, collect] {
        if (box->is_complete == 1 && box->is_get_rwd == 0) collect();
    });
}

void UIListLogBook::SetMailBox(const Shared<Mail>& mail, MailBoxDel collect) {
    selectMail = mail;
    selectDel = std::move(collect);
    // A title with a key in it is translated; other titles are shown as they came.
    title->text = TextHas(mail->title, "STRKEY") ? Localized(mail->title) : std::string(mail->title);
    txtDescript->text = WithLineBreaks(MailText(mail->msg));
    imgPic->sprite = PictureAt(ResManager::instance()->spriteNpcSmall, FaceOfMail(mail->msg));
    blackBoxRwdUI->SetMailBoxRwdUI(*mail);
    // Expiry is tested first, so a mail with a negative dt_del_scheduled shows as expired even if
    // its reward was collected.
    ShowReward(mail->dt_del_scheduled < 0 ? Reward::Expired : mail->is_get == 1 ? Reward::Collected : Reward::Ready);
    Utills::AddButtonEvent(btnCollect, [this] { OnClickMailRwd({}); });
}

// Needs SetMailBox to have run, which stores the action. `collected` is handed on to it; the
// button itself passes an empty one.
void UIListLogBook::OnClickMailRwd(Action collected) { selectDel(std::move(collected)); }

void UIListLogBook::ShowReward(Reward state) {
    objAcquiredSet->SetActive(state == Reward::Collected);
    btnCollect->object->SetActive(state != Reward::Collected);
    btnCollect->interactable = state == Reward::Ready;
    txtCollectReward->text = Localized(state == Reward::Expired ? "STRKEY#EXPIRED" : "STRKEY#WANTED#COLLECTREWARD");
    // Set in both directions, so an entry that is used again loses the grey of its last content.
    for (const Ref<Image>& image : blackBoxRwdUI->object->GetAllInChildren<Image>(Hidden::Include))
        image->grey = state == Reward::Collected || state == Reward::Expired;
}

void UIListLogBook::SetBattleLog(const Shared<BattleLog>& log) {
    battleLog = log;
    title->text = TitleOfBattle(*log);
    txtScript->text = TimeAgoText(log->dt);
    const bool colony = log->is_colony_battle != 0;
    subUIColonybattle->object->SetActive(colony);
    subUICommonbattle->object->SetActive(!colony);
    if (colony) subUIColonybattle->SetItem(*log);
    else subUICommonbattle->SetItem(log);

    const bool lostDefence = log->is_win != 1 && log->is_colony_battle != 1 && log->my_order != 1;
    // Revenge is offered for a lost defence of the ship, not of a colony, as long as id_revenge is
    // negative and the battle is no older than the limit from the server. A super user sees the
    // button on each battle.
    btnRevenge->object->SetActive(
        PublicVar::bSuperUser ||
        (lostDefence && log->id_revenge < 0 && log->dt <= WWWServer::instance()->nx_basic->hide_revenge_time));
    Utills::AddButtonEvent(btnRevenge, [this] { OnRevenge(); });
    SetComment();
}

void UIListLogBook::SetComment() {
    // All boxes are emptied and hidden first, since the ones in use are taken from the front and
    // their number changes with the battle.
    for (const OptionalRef<UIComment>& box : uiComment) {
        box->object->SetActive(false);
        box->inputTxt->Set("", false);
        box->InitLocal();
    }
    size_t slot = 0;
    const auto show = [&](bool written) -> UIComment& {
        UIComment& box = *uiComment[slot++];
        box.object->SetActive(true);
        box.SetVisibleComment(written, battleLog);
        return box;
    };
    const BattleLog& log = *battleLog;
    if (!log.user_1_comment.empty()) show(true).SetBattleLog(kCommentIcon, log.user_1_name, log.user_1_comment);
    if (!log.user_2_comment.empty()) show(true).SetBattleLog(kCommentIcon, log.user_2_name, log.user_2_comment);
    // A box to write in appears only while the player's own side has no comment. With the written
    // ones that makes two boxes at most.
    if ((log.my_order == 1 ? log.user_1_comment : log.user_2_comment).empty()) show(false);
    SetCommentTime();
}

// Can be called again by itself to bring the times up to date; without a battle it does nothing.
// The slots must be counted as in SetComment: if user 1 wrote nothing, the comment of user 2 is in
// slot 0.
void UIListLogBook::SetCommentTime() {
    if (!battleLog) return;
    size_t slot = 0;
    if (!battleLog->user_1_comment.empty()) uiComment[slot++]->txtDate->text = TimeAgoText(battleLog->dt_user_1_com);
    if (!battleLog->user_2_comment.empty()) uiComment[slot]->txtDate->text = TimeAgoText(battleLog->dt_user_2_com);
}

void UIListLogBook::OnRevenge() {
    const Ref<GameManager> game = GameManager::instance();
    // Taps are ignored while screens change or an attack is already on its way, so a second
    // request is not sent then.
    if (game->bChangeUIAnimation || game->bAttackOnItsWay) return;
    // Copied for the answer, as the entry may show another battle when it arrives.
    const int opponent = battleLog->id_you_user;
    PublicFunc::instance()->revenge_id = battleLog->id_pvp_result;
    PublicFunc::instance()->revenge_user = opponent;
    const auto attack = [opponent](ReqPvPOutput& target) {
        TakeRevengeOn(target, opponent, Localized("STRKEY#NOEXIST#ATTACK#PARTS"));
    };
    WWWServer::instance()->ReqPvPRevenge(opponent, IfAlive(this, attack));
}
