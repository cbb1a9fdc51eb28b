/*
 * Fills the rows of the wanted list: the bounty for the number of arrests, the outlaw who is next,
 * and any other outlaw. SetItem1st and SetItem2nd work on the shared reply of the server, and
 * their buttons send a request whose answer changes that same reply and draws the row again.
 * ShowReward serves all three kinds of row. A hunt that the server accepts goes on in BeginHunt,
 * outside the row.
 */
#include "market/ScrollViewWanted.h"

#include "boot/sound/SoundManager.h"
#include "core/Caption.h"
#include "core/Utills.h"
#include "game/GameManager.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "resources/ResManager.h"
#include "shared/replies/EventReplies.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"

template struct Registered<ScrollViewWanted>;

namespace {
constexpr float kWantedShipMargin = 5;

// The outlaw becomes a mission of the logbook, and the broker has something to say.
void BeginHunt(int id_lut_arrest) {
    const Ref<WWWServer> tables = WWWServer::instance();
    const auto* found = tables->dicLUTArrest.Find(id_lut_arrest);
    // An outlaw that the table lacks starts nothing.
    if (!found) return;
    const LUTArrest& outlaw = **found;
    // An outlaw without a dialogue has an id of 0 or less, and then the broker stays silent.
    if (const auto* lines = tables->dicLUTDialog.Find(outlaw.id_lut_dialog); lines && outlaw.id_lut_dialog > 0)
        PopupManager::instance()->OpenDialogPopup(*lines, {}, false);
    BlackBoxManager::instance()->AddBlackBox(outlaw.id_lut_black_box);
    const Ref<GameManager> game = GameManager::instance();
    game->modalPopScrollView->SetModalPopScrollViewQuestOnly();
    if (game->IsOpen(game->uiSector)) game->SM()->ReqSectorRefreshQuest();  // where the outlaw may be
}
}  // namespace

void ScrollViewWanted::SetItem1st(Shared<ReqArrestListOutput> list) {
    const auto& bounties = WWWServer::instance()->dicLUTArrestAccRwd;
    // id_lut_arrest_acc_rwd is the last bounty collected, so the next is one higher. After the
    // last bounty there is no next row, and the last one is shown so that the progress still has a
    // target.
    const auto* next = bounties.Find(list->id_lut_arrest_acc_rwd + 1);
    const auto* shown = next ? next : bounties.Find(list->id_lut_arrest_acc_rwd);
    const int count = list->arrest_num, target = shown ? (*shown)->acc_num : 0;

    txtTotlaCount->text = Localized("STRKEY#WANTED#TOTALCOUNT");
    txtReward->text = Caption("STRKEY#WANTED#REWARD");
    txtCollectReward->text = Localized("STRKEY#WANTED#COLLECTREWARD");
    txtCount->text = Concat(count);
    txtProgressCount->text = Concat(count, "/", target);
    // With 12 arrests and a target of 20 the bar is filled to 0.6. Without a target it is full,
    // which also avoids a division by zero.
    imgProgress->fill = target > 0 ? Clamp01(static_cast<float>(count) / static_cast<float>(target)) : 1;
    // Needs a next bounty as well as enough arrests, so the button stays off once the last has
    // been collected.
    SetBtnUse(next && count >= target);
    Utills::AddButtonEvent(btnFuncion, [this, list] { OnCollect(list); });

    // With no bounty left, a blank row goes to ShowReward.
    const LUTArrestAccRwd bounty = next ? **next : LUTArrestAccRwd();
    ShowReward(bounty.rwd_id_lut_item, bounty.rwd_item_num,
               {bounty.rwd_food_num, bounty.rwd_iron_num, bounty.rwd_core_num, bounty.rwd_uranium_num});
}

void ScrollViewWanted::SetItem2nd(Shared<ReqArrestListOutput> list) {
    // Outlaws are hunted in the order of their ids: after 4 arrests the fifth is next.
    const LUTArrest& outlaw = *WWWServer::instance()->dicLUTArrest.At(list->arrest_num + 1);
    // Comes first, because it switches off the button that ShowHuntButton switches on again at the
    // end.
    SetItem3rd(outlaw);
    ShowShip(*list);
    txtNpcName->text = Localized(outlaw.str_name);
    txtSectorName->text = ResManager::instance()->GetSectorName(outlaw.id_lut_sector);
    ShowHuntButton(list);
}

void ScrollViewWanted::SetItem3rd(const LUTArrest& outlaw) {
    txtAKA->text = Caption("STRKEY#WANTED#AKA");
    txtReward->text = Caption("STRKEY#WANTED#REWARD");
    btnFuncion->object->SetActive(false);
    // The reward of an outlaw stands in the table of missions, not in his own row. If the mission
    // is not found, a blank one is used.
    const auto* found = WWWServer::instance()->dicLUTBlackBox.Find(outlaw.id_lut_black_box);
    const LUTBlackBox mission = found ? **found : LUTBlackBox();
    ShowReward(mission.rwd_item_id, mission.rwd_item_num,
               {mission.rwd_food_num, mission.rwd_iron_num, mission.rwd_core_num, mission.rwd_uranium_num});
}

void ScrollViewWanted::ShowReward(int id_lut_item, int count, const Amounts& resources) {
    const Ref<ResManager> pictures = ResManager::instance();
    // An item goes before resources, and of these just the first amount above 0 is shown. From 0,
    // 500, 0, 20 the row shows 500 iron and leaves out the uranium. With neither item nor amount
    // both parts are hidden.
    const auto first = std::ranges::find_if(resources, [](int64_t amount) { return amount > 0; });
    objItemReward->SetActive(id_lut_item > 0);
    objResReward->SetActive(id_lut_item <= 0 && first != resources.end());
    if (id_lut_item > 0) {
        imgItemIcon->sprite = pictures->GetItemIcon(id_lut_item);
        txtRewardItemCount->text = Format("x{0:N0}", count);
    } else if (first != resources.end()) {
        // Amounts must come as food, iron, core, uranium: place 1 plus 1 gives type 2, iron.
        imgResIcon->sprite = pictures->GetResIcon(static_cast<EResType>(first - resources.begin() + 1));
        txtRewardAmount->text = Utills::GetComma1000(*first);
    }
}

// Mirrored, so that it faces the player as it will in battle.
void ScrollViewWanted::ShowShip(const ReqArrestListOutput& list) {
    // Without parts the picture for an unknown ship stays as it was.
    if (list.arr_Parts.empty()) return;
    objUnknown->SetActive(false);
    // A row that is filled again still has the scale of its last ship, so it goes back to 1 before
    // the new one is built.
    rectShip->SetLocalScale(1);
    List<Ref<PartsController2DIcon>> parts;
    Vec2 size(0);
    PartsManager::instance()->Create2DShipParts(list.arr_Parts, rectShip, parts, size.x, size.y, false, 0, 0);
    // The size is a divisor below, so an empty one ends here.
    if (size.x <= 0 || size.y <= 0) return;
    const Vec2 fit = (rectShip->Parent()->rect->RealSize() - kWantedShipMargin) / size;
    // The smaller ratio fits both ways. In a frame of 205 by 105, less the margin of 5, a ship of
    // 400 by 100 gives 0.5 and 1, so it is drawn at half size.
    const float scale = std::min(fit.x, fit.y);
    rectShip->SetLocalScale({-scale, scale, scale});
}

void ScrollViewWanted::ShowHuntButton(Shared<ReqArrestListOutput> list) {
    const bool hunting = list->is_get_mission == 1;
    btnFuncion->object->SetActive(true);
    // While the hunt runs, the button stays in view with another caption but cannot be used.
    SetBtnUse(!hunting);
    txtCollectReward->text = Localized(hunting ? "STRKEY#WANTED#PROGRESSING" : "STRKEY#WANTED#HUNT");
    Utills::AddButtonEvent(btnFuncion, [this, list] { OnHunt(list); });
}

bool ScrollViewWanted::GetAbleHunt(const Shared<ReqArrestListOutput>& list) {
    // A missing list counts as no charge.
    return list && list->GetNowChargeCount() >= 1;
}

// The mission begins also when a newer list has taken the place of this row meanwhile.
void ScrollViewWanted::OnHunt(Shared<ReqArrestListOutput> list) {
    // Asked at the click and not when the row is drawn, since the number of charges may have
    // changed meanwhile.
    if (!GetAbleHunt(list)) return PopupManager::instance()->OpenBasePopup(Localized("STRKEY#WANTED#EMPTYCOUNT"));
    // The lambda shares the list, so the reply can still be written into it when the row is gone;
    // just the drawing depends on the row.
    const auto accepted = [self = Ref<ScrollViewWanted>(this), list](DoArrestGetMissionOutput& reply) {
        list->dt_remain_full_charge = reply.dt_remain_full_charge;
        // Set before the row is drawn, because ShowHuntButton reads it.
        list->is_get_mission = 1;
        if (self) self->ShowHuntButton(list);
        BeginHunt(list->id_lut_arrest);
    };
    // Tied to the life of the game and not of the row, because BeginHunt needs the game's panels.
    WWWServer::instance()->DoArrestGetMission(list->id_lut_arrest, IfAlive(GameManager::instance().Get(), accepted));
}

void ScrollViewWanted::OnCollect(Shared<ReqArrestListOutput> list) {
    const auto collected = [self = Ref<ScrollViewWanted>(this), list](BaseOutput&) {
        PopupManager::instance()->OpenBasePopup(Localized("STRKEY#WANTED#RECIVED#REWARD"));
        SoundManager::instance()->PlayEffSound(EAudioClip::Event_Thump);
        // Raised once the server has answered, so the next click asks for the following bounty.
        // SetItem1st then shows that one, or the finished state after the last.
        ++list->id_lut_arrest_acc_rwd;
        if (self) self->SetItem1st(list);
    };
    // Asks for the bounty after the last one collected: with 3 collected it asks for 4, and the
    // answer makes the list say 4.
    WWWServer::instance()->DoArrestGetAccRwd(list->id_lut_arrest_acc_rwd + 1, collected);
}
