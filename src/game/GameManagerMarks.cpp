// The red marks that say where something new waits, and what is introduced when the home view comes back.
#include "core/PublicVar.h"
#include "core/ShowIfThere.h"
#include "core/player/PublicFunc.h"
#include "core/player/StoredKeys.h"
#include "core/widgets/UIButton.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "map/UISector.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UIInventory.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "missions/logbook/UILogBook.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "social/guild/GuildManager.h"

namespace {

// The levels at which the two introductions may begin, compared with GetCCLevel(). At level 5 the
// PVP call can come, while the equipment dialogue still waits for 6.
constexpr int kPvpLevel = 4, kEquipLevel = 6;  // of the command centre
constexpr int kPvpCall = 117, kEquipDialogue = 126;
constexpr int kEquipButton = 6;
constexpr float kLongestReveal = 10;  // seconds
constexpr int kNameEvent = 402, kAccountMission = 145;
constexpr int kCraftPage = 1;

// A missing button, or one without a mark of its own, is passed over, so callers may hand in
// entries that a screen lacks.
void SetMark(const Ref<UIButton>& button, bool shown) {
    if (button && button->newMark) button->newMark->SetActive(shown);
}

// Finds the UIButton on the same object. A null button becomes an empty Ref, which the first
// overload ignores.
void SetMark(const Ref<Button>& button, bool shown) {
    SetMark(button ? button->object->Get<UIButton>() : Ref<UIButton>(), shown);
}

// An index past the end is ignored: in a menu of two entries a call for index 2 does nothing.
void SetMark(const List<Ref<UIButton>>& buttons, size_t index, bool shown) {
    if (index < buttons.size()) SetMark(buttons[index], shown);
}

// The black market's owner speaks as soon as he has arrived. A talk that began meanwhile would take his place.
bool IsSomebodySpeaking() {
    const Ref<PopupManager> popups = PopupManager::instance();
    return popups->IsShowPop() > 0 || popups->IsShowBlackMarket();
}

}  // namespace

// Works out the marks anew from the last notice, PublicFunc's checks and the guild button, and
// clears as well as sets, so it can be called whenever one of these has changed. A button that
// leads to several places gets its mark if one of them has news.
void GameManager::CheckNewMark() {
    if (!uiMain) return;  // before the screen has started
    // Until a notice has arrived, a default one stands in, so the tests below need no null check.
    const HomeNotice notice = homeNotice ? *homeNotice : HomeNotice();
    const bool missions = notice.is_black_box_notice > 0, battles = notice.is_battle_log_notice > 0,
               mail = notice.is_mail_notice > 0;
    SetMark(uiMainSideBtn->btnLogBook, missions || battles || mail);
    SetMark(uiLogBook->btnsRadioTap, 0, missions);
    SetMark(uiLogBook->btnsRadioTap, 1, battles);
    SetMark(uiLogBook->btnsRadioTap, 2, mail);

    const Ref<PublicFunc> marks = PublicFunc::instance();
    // This must come before the inventory button is marked below. It writes that button with
    // crafts alone, and run later it would wipe a mark that stands for items.
    const bool crafts = ShowEquipCraftNewMark();
    // What is new behind an entry that the menu doesn't have yet would mark the menu for nothing.
    const auto hasEntry = [this](int NxHomeData::*entry) { return home && (*home).*entry > 0; };
    const bool parts = marks->CheckPartsNewMark(0),
               interceptors = hasEntry(&NxHomeData::is_menu_interceptor) && marks->CheckITCTNewMark(0);
    const bool trades = MarketTrades();  // Until then its entries refuse her, and news of them would lead nowhere.
    const bool rumour = trades && notice.is_rumor_notice > 0,
               wanted = trades && hasEntry(&NxHomeData::is_menu_wanted) &&
                        marks->CheckArrestNewMark(notice.is_arrest_notice);
    // These three keep their plain result, because their small marks inside the market are shown
    // even before it trades. MarketTrades counts only where they are joined into offers.
    const bool special = marks->CheckSpecialNewMark(),
               pick = UIBlackMarketPanel::SellsBlueprints() && marks->CheckBPPickNewMark(),
               rich = marks->CheckRichNewMark();
    const bool items = uiInventory->CheckInventoryNewMark() && hasEntry(&NxHomeData::is_menu_collection);
    // The guild's news is read back from the mark on its own button. That mark has to be up to
    // date before this method runs, or the menu shows the old state.
    const Ref<UIButton> guild = GuildManager::instance()->GetBtnMainGuild();
    const bool guildNews = guild && guild->newMark && guild->newMark->Active();

    SetMark(uiMain->m_btn_menu, parts || interceptors || crafts || items || guildNews);
    SetMark(uiMain->m_btn_construction, parts);
    SetMark(uiMain->m_btn_itct, interceptors);
    SetMark(uiMain->m_btn_inventory, crafts || items);  // CheckInventoryNewMark knows only of items.
    const bool offers = trades && (special || pick || rich);
    // With trading open and a rumour as the one piece of news, both market buttons and both rumour
    // entries light up, and the offers stay dark. Before trading opens all three terms are false,
    // and so is the market's mark.
    const bool market = wanted || rumour || offers;
    SetMark(uiMain->m_btn_blackmarket, market);
    SetMark(Ref<UIButton>(uiSector->btnBlackMarket), market);
    SetMark(uiBlackMarket->btnRumor, rumour);
    SetMark(uiBlackMarket->btnWanted, wanted);
    SetMark(uiBlackMarket->btnBlack, offers);
    SetMark(uiBlackMarket->btnsMenuRadio, 0, offers);
    SetMark(uiBlackMarket->btnsMenuRadio, 1, rumour);
    SetMark(uiBlackMarket->btnsMenuRadio, 2, wanted);
    ShowIfThere(uiBlackMarket->objSpecialNewMark, special);
    ShowIfThere(uiBlackMarket->objBppickNewMark, pick);
    ShowIfThere(uiBlackMarket->objRichNewMark, rich);
    EventManager::instance()->GetCheckKIVDialog();
}

// Marks the craft page and tells the caller whether there is craft news. Without a notice, or
// without its craft list, it returns false and leaves the marks as they were.
bool GameManager::ShowEquipCraftNewMark() {
    if (!homeNotice || homeNotice->list_equip_craft_notice.Absent()) return false;
    const bool crafts = PublicFunc::instance()->CheckEquipCraftNewMark(homeNotice->list_equip_craft_notice);
    SetMark(uiMain->m_btn_inventory, crafts);
    SetMark(uiInventory->arrBtnPage, kCraftPage, crafts);
    // The tab needs the craft page to be the open one as well. On another page the mark at this
    // index is cleared, even when there is craft news.
    SetMark(uiInventory->arrBtnTap, kCraftPage, crafts && uiInventory->eInvenPage == EInventoryPage::craft);
    return crafts;
}

Routine GameManager::CheckBlackBoxComplete(bool completed, List<Shared<ServerModal>> notices) {
    if (completed) AnnounceCompletedMission(true);
    if (int id_event = 0; EventManager::instance()->IsEventIngCheck(kNameEvent, id_event))
        EventManager::instance()->EOpenChangeNicName(id_event);
    // The server's notices are given to the scroll view first, and the quests follow after the
    // pause of 0.2 seconds.
    modalPopScrollView->SetModalPopScrollViewServerOnly(notices);
    co_await Seconds{0.2f};
    modalPopScrollView->SetModalPopScrollViewQuestOnly();
}

// True means the introduction is done or has just begun, false that it has to wait. Both the value
// in home and the stored preference must say so, and if one is missing the call comes again. Home
// must have been received before this is called.
bool GameManager::PVPPhoneDialogCheck() {
    if (home->is_medal_pvp_able_me >= 1 && Preferences::GetInt(StoredKeys::kPvpIntroduced) == 1) return true;
    if (IsSomebodySpeaking() || GetCCLevel() < kPvpLevel) return false;
    // The flags are set and saved before the call opens, so a second check while it is still on
    // screen returns at the first line and opens no other.
    home->is_medal_pvp_able_me = PublicVar::is_medal_pvp_able_me = 1;
    Preferences::SetInt(StoredKeys::kPvpIntroduced, 1);
    Preferences::Save();
    PopupManager::instance()->OpenPhonePopup(0, 1, DialogLines(kPvpCall),
                                             IfAlive(this, &GameManager::SetShowPVPMenuButton));
    return true;
}

void GameManager::SetShowPVPMenuButton(int, int) { uiMainSideBtn->StartPVPBtnShowAnimation(); }

// Nothing is remembered here: while is_menu_equip stays 0, a later check can open the dialogue
// again. LayOutHome runs this right after the PVP check, which may just have opened a call, so it
// has to ask once more whether somebody speaks.
void GameManager::EquipMenuAppearCheck() {
    if (home->is_menu_equip > 0 || IsSomebodySpeaking() || GetCCLevel() < kEquipLevel) return;
    PopupManager::instance()->OpenDialogPopup(0, 1, DialogLines(kEquipDialogue),
                                              IfAlive(this, &GameManager::SetShowEquipMenuButton), true);
}

// The two numbers come from the popup and aren't needed. The timer below ends the reveal after 10
// seconds, whether or not the tutorial's callback has run by then.
void GameManager::SetShowEquipMenuButton(int, int) {
    uiMain->SetShowAnimationButton(0, kEquipButton,
                                   [](int id_event) { TutorialManager::instance()->EquipTutorial1(id_event); });
    CallLater(kLongestReveal, [this] { EndSetShowAnimationButton(); });
}

// The mission asks for an account that outlives the device.
void GameManager::CheckSocialConnect() {
    const Shared<BlackBox> mission = BlackBoxManager::instance()->GetBlackBox(kAccountMission);
    if (!mission || mission->is_complete == 1 || !WWWS()->dicLUTBlackBox.Contains(kAccountMission)) return;
    const bool linked = PublicFunc::instance()->GetPreLoginType() != static_cast<int>(ELoginType::guest);
    // Guests are passed over here. For a linked account ConnectSocial is called once per goal that
    // still stands at 0, so two such goals make two calls.
    for (const Shared<BlackBoxGoal>& goal : mission->arr_black_box_goal)
        if (linked && goal->have_value == 0) BlackBoxManager::instance()->ConnectSocial();
}

// The battle is reported as read from the popup's callback, not when the popup opens.
void GameManager::PvpNotiShow(Shared<PvpResult> result) {
    PopupManager::instance()->OpenAttackedAlarmPopup(std::move(result),
                                                     IfAlive(this, [this] { WWWS()->DoReadBattleNoti(); }));
}
