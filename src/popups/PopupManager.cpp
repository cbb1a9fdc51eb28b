/*
 * Works out which popup is in front, passes the back key on and makes popups from their templates.
 * Two tables drive this, kRanks for the front and kBackKeys for the key; both are searched from
 * the top and the first open entry wins, so the order of their lines is the priority. Whether a
 * popup is open is read from its slot and its object each time, so there is no separate record to
 * keep in step. OnEnable and OnDisable start and stop the routine for the operators' messages.
 */
#include "popups/PopupManager.h"

#include "battle/screens/BattleEndCheckPopup.h"
#include "boot/login/UIJoinPop.h"
#include "boot/settings/PopAccountConnect.h"
#include "boot/settings/PopAccountConnectSecond.h"
#include "engine/objects/Rect.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Input.h"
#include "game/home/AttackedAlarmPopup.h"
#include "game/home/ResBuyPopup.h"
#include "market/PopBM.h"
#include "market/adverts/ADAbleRwdPopup.h"
#include "market/adverts/ADShowPopup.h"
#include "market/adverts/ShowAdPopupSelect.h"
#include "market/picks/PickGamePopup.h"
#include "market/picks/UIPopBluePrintPick.h"
#include "missions/logbook/LogbookNoticePopup.h"
#include "partsui/PartsSellPopup.h"
#include "partsui/crafting/ItemCraftEffect.h"
#include "partsui/crafting/SubUICraftEquipAddRes.h"
#include "partsui/crafting/SubUICraftEquipSelectMat.h"
#include "popups/BasePopup.h"
#include "popups/BasePopupSelect.h"
#include "popups/BasePopupSelectRes.h"
#include "popups/EffectLoadingPopup.h"
#include "popups/UrlImagePopup.h"
#include "popups/VideoPlayerPopup.h"
#include "popups/celebrations/ItemRwdEffect.h"
#include "popups/celebrations/LevelupEffect.h"
#include "popups/celebrations/TierUpDownEffect.h"
#include "popups/story/DialogPopup.h"
#include "popups/story/PhonePopup.h"
#include "popups/story/TypoPopup.h"
#include "weapons/skills/SkillReloadPopup.h"

template struct Registered<PopupManager>;

namespace {

using Is = PopupManager;

// Turns a slot into a plain function, so that slots of different popup types fit into one table.
template <auto Slot>
bool Open(const PopupManager& popups) {
    return PopupManager::IsOpenPop(popups.*Slot);
}

// The number is a label for callers, not a priority: uiPopBluePrintPick (33) is tested before
// uiPopbm (27). Two kinds share 6 and two share 15, so these don't tell which one is open. The
// loading sign, the bubble, uiInputPop, notices and operators' messages have no line and don't
// count as in front.
struct Rank {
    bool (*open)(const PopupManager&);
    int number;
};
// Which one counts as the one in front
constexpr Rank kRanks[] = {{Open<&Is::dialogPopup>, Is::POP_dialog},
                           {Open<&Is::basePopup>, 3},
                           {Open<&Is::basePopupSelect>, 4},
                           {Open<&Is::basePopupSelectRes>, 5},
                           {Open<&Is::partsSellPopup>, 6},
                           {Open<&Is::phonePopup>, 6},
                           {Open<&Is::battleEndCheckPopup>, 7},
                           {Open<&Is::skillReloadPopup>, 8},
                           {Open<&Is::effectLoadingPopup>, Is::POP_loading},
                           {Open<&Is::typoPopup>, 10},
                           {Open<&Is::uiJoinPopup>, 11},
                           {Open<&Is::logbookNoticePopup>, 12},
                           {Open<&Is::pickGamePopup>, 13},
                           {Open<&Is::videoPlayerPopup>, Is::POP_video},
                           {Open<&Is::adShowPopup>, 15},
                           {Open<&Is::attakedAlarmPopup>, 16},
                           {Open<&Is::resBuyPopup>, 17},
                           {Open<&Is::levelupEffect>, Is::POP_levelup},
                           {Open<&Is::itemCraftEffect>, Is::POP_craft},
                           {Open<&Is::tierUpDownEffect>, Is::POP_tier},
                           {Open<&Is::subUICraftEquipAddRes>, 23},
                           {Open<&Is::subUICraftEquipSelectMat>, 24},
                           {Open<&Is::adAbleRwdPopup>, 15},
                           {Open<&Is::urlImagePopup>, 25},
                           {Open<&Is::baseLargePopup>, 26},
                           {Open<&Is::uiPopBluePrintPick>, 33},
                           {Open<&Is::uiPopbm>, 27},
                           {Open<&Is::showAdPopupSelect>, 28},
                           {Open<&Is::itemRwdEffect>, 29},
                           {Open<&Is::popAcctounconnect>, 30},
                           {Open<&Is::popAcctounconnectsecond>, 31},
                           {Open<&Is::popDeleteGuild>, 32}};

// press goes through the slot without a check, so it may be called only after open has returned
// true.
struct BackKey {
    bool (*open)(const PopupManager&);
    void (*press)(const PopupManager&);
};
// A lambda without captures becomes a plain function pointer, which lets the table be constexpr.
// Taking the address of a popup's method needs its whole class, hence the many includes.
template <auto Slot, auto Answer>
constexpr BackKey kBack{Open<Slot>, [](const PopupManager& popups) { ((*(popups.*Slot)).*Answer)(); }};

// Which one the back key reaches, and as what. The change of screens, a chapter's heading and the lottery don't heed
// it.
constexpr BackKey kBackKeys[] = {kBack<&Is::basePopup, &BasePopup::ClickOk>,
                                 kBack<&Is::attakedAlarmPopup, &AttackedAlarmPopup::ClickOk>,
                                 kBack<&Is::basePopupSelect, &BasePopupSelect::ClickExit>,
                                 kBack<&Is::basePopupSelectRes, &BasePopupSelectRes::ClickExit>,
                                 kBack<&Is::dialogPopup, &DialogPopup::ClickNext>,
                                 kBack<&Is::partsSellPopup, &PartsSellPopup::ClickExit>,
                                 kBack<&Is::adShowPopup, &ADShowPopup::ClickExit>,
                                 kBack<&Is::phonePopup, &PhonePopup::ClickExit>,
                                 kBack<&Is::resBuyPopup, &ResBuyPopup::ClickExit>,
                                 kBack<&Is::battleEndCheckPopup, &BattleEndCheckPopup::ClickOkBtn>,
                                 kBack<&Is::skillReloadPopup, &SkillReloadPopup::ClickNo>,
                                 kBack<&Is::uiJoinPopup, &UIJoinPop::OnOkNickName>,
                                 kBack<&Is::logbookNoticePopup, &LogbookNoticePopup::ClickBg>,
                                 kBack<&Is::videoPlayerPopup, &VideoPlayerPopup::ExitVideoClip>,
                                 kBack<&Is::levelupEffect, &LevelupEffect::OnClickBG>,
                                 kBack<&Is::itemCraftEffect, &ItemCraftEffect::OnClickBG>,
                                 kBack<&Is::tierUpDownEffect, &TierUpDownEffect::OnClickBG>,
                                 kBack<&Is::subUICraftEquipAddRes, &SubUICraftEquipAddRes::OnClickBG>,
                                 kBack<&Is::subUICraftEquipSelectMat, &SubUICraftEquipSelectMat::OnClickBG>,
                                 kBack<&Is::adAbleRwdPopup, &ADAbleRwdPopup::ClickExit>,
                                 kBack<&Is::urlImagePopup, &UrlImagePopup::ClickExit>,
                                 kBack<&Is::baseLargePopup, &BasePopup::ClickOk>,
                                 kBack<&Is::uiPopBluePrintPick, &UIPopBluePrintPick::ClickExit>,
                                 kBack<&Is::uiPopbm, &PopBM::ClickOk>,
                                 kBack<&Is::showAdPopupSelect, &ShowAdPopupSelect::ClickExit>,
                                 kBack<&Is::itemRwdEffect, &ItemRwdEffect::OnClickBG>,
                                 kBack<&Is::popAcctounconnect, &PopAccountConnect::ClickExit>,
                                 kBack<&Is::popAcctounconnectsecond, &PopAccountConnectSecond::ClickExit>,
                                 kBack<&Is::popDeleteGuild, &PopAccountConnectSecond::ClickExit>};

}  // namespace

int PopupManager::IsShowPop() {
    // With a dialogue and a message both open this gives 2, as the dialogue stands first in the
    // table.
    for (const Rank& rank : kRanks)
        if (rank.open(*this)) return rank.number;
    return 0;
}

bool PopupManager::IsScreenTaken() {
    const int front = IsShowPop();
    // The range takes in 18, 19 and 20, so these three must stay next to each other in EKindPopup.
    // ItemRwdEffect has 29 and is outside it.
    return front == POP_dialog || (front >= POP_levelup && front <= POP_tier);
}

// The order is not that of IsShowPop: with a message and a dialogue open, the key presses the
// message's OK although the dialogue counts as in front. An open kind without a line is passed
// over, and the key reaches the next open one in the table.
void PopupManager::OnBackPopUp() {
    // The return ends the search, so one press answers one popup.
    for (const BackKey& key : kBackKeys)
        if (key.open(*this)) return key.press(*this);
}

// Asks the slot itself, since IsShowPop would give 3 while a message is open as well.
bool PopupManager::IsShowJoinPop() const { return IsOpenPop(uiJoinPopup); }

void PopupManager::SetEffectLoadingPopupLastDepth() {
    // The last sibling is drawn over the others. Until the popup has been made there is nothing to
    // move.
    if (effectLoadingPopup) effectLoadingPopup->object->SetAsLastSibling();
}

// Gives an empty Ref when the layer or the template is missing. Obtain then leaves its slot empty
// and returns false, so a later call tries again.
Ref<Object> PopupManager::MakePopup(const char* name, Place place) {
    const std::string path = Concat("Prefabs/Pop/", name);
    const Ref<Object> layer = Object::FindTagged("PopupParent");
    if (!layer || !Templates::Exists(path)) {
        // If both are missing, the layer is the one named.
        Log::Warn("can't show ", path, layer ? ": there is no such template" : ": no screen has a layer for popups");
        return {};
    }
    const Ref<Object> made = Instantiate(path, layer);
    // This moves the layer that the popups share, not the new popup; Place::Keep leaves it where
    // it is.
    if (place == Place::Reset && layer->rect) layer->rect->at = Vec2(0);
    return made;
}

void PopupManager::OnEnable() {
    // Input is given the function, not its present answer, so that it can ask anew.
    Input::RestWhile(&PopupManager::HoldsScreen);
    bShowingNotice = false;  // the banner's clip has ended with the layer
    // Started afresh, so that enabling again doesn't leave two of them running.
    RestartRoutine(&PopupManager::CoSystemMsg);
}

void PopupManager::OnDisable() { StopRoutine(&PopupManager::CoSystemMsg); }
