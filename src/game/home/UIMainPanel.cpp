/*
 * Runs the lower part of the home screen: a menu that slides open and shut, gauges whose numbers
 * count towards their targets, and the buttons that open the larger panels. Init binds the buttons
 * and reads from the home data which entries are unlocked. ShowMenu and HideMenu then start one of
 * two sliding routines, and each stops the other because both drive the same width. ShowGageInfo
 * and its sibling store targets, towards which OnLateFrame moves the shown numbers. A newly
 * unlocked entry borrows the opening routine: SetShowAnimationButton raises the blocker and sets
 * an index other than 0, and the end of the routine clears both and calls the stored callback.
 */
#include "game/home/UIMainPanel.h"

#include "base/construction/UIConstructionPanel.h"
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/ShowIfThere.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/widgets/UIButton.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "engine/widgets/Layout.h"
#include "game/GameManager.h"
#include "map/UISector.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UIInventory.h"
#include "net/WWWServer.h"
#include "partsui/FadingGroup.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "social/PlayerText.h"
#include "social/guild/UIGuild.h"

template struct Registered<UIMainPanel>;

namespace {

constexpr float kFolded = 10.5f;  // width of the menu
// Share of the remaining way covered in one fixed step. With 100 to go, the first step adds 30 and
// the next 21, so the slide starts fast and slows down towards its end.
constexpr float kMenuSlideSharePerStep = 0.3f;
constexpr float kEndGap = 3;
// One fade between 0 and 1 takes about 20 steps of 0.05, with a wait after each.
constexpr float kBlinkStep = 0.05f, kBlinkWait = 0.01f;
constexpr float kCountPause = 0.2f;
constexpr float kBottomFadeSeconds = 0.15f;

// The entries that can introduce themselves, from 1 on.
struct Entry {
    // Pointers to members, not to objects, so one constant table serves whatever home data and
    // panel are there when an entry is looked up.
    int NxHomeData::*unlocked;
    Ref<Button> UIMainPanel::*button;
};
// The order is the numbering. Indices count from 1, so each lookup subtracts 1, and moving a row
// would change which button an index introduces. The guild has no row, as ReadEntries shows its
// button in every case.
constexpr Entry kEntries[] = {
    {&NxHomeData::is_menu_black, &UIMainPanel::m_btn_blackmarket},
    {&NxHomeData::is_menu_construction, &UIMainPanel::m_btn_construction},
    {&NxHomeData::is_menu_interceptor, &UIMainPanel::m_btn_itct},
    {&NxHomeData::is_menu_cargo, &UIMainPanel::m_btn_cargo},
    {&NxHomeData::is_menu_collection, &UIMainPanel::m_btn_inventory},
    {&NxHomeData::is_menu_equip, &UIMainPanel::m_btn_equip},
};
// MainSliderOpen treats this entry apart: its introduction does not unfold the menu.
constexpr int kBlackMarket = 1;

Ref<CanvasGroup> GroupOf(const Ref<Button>& button) { return button->object->Get<CanvasGroup>(); }

// A total beside its maximum.
void Write(int total, int max, Label& label) {
    label.text = total == 0 ? Format("<size=20>0/</size><size=18>{0:n0}</size>", max)
                            : Format("<size=20>{0:n0}/</size><size=18>{1:n0}</size>", total, max);
}

// The bar compares them.
void Count(int& total, int lastTotal, int& max, int lastMax, Label& label, Image& bar) {
    // Both steps are taken before the test. Joined in one condition, the second would be skipped
    // whenever the first had decided the result, and the maximum would lag behind.
    const bool totalMoved = Utills::ChangeValue(total, lastTotal), maxMoved = Utills::ChangeValue(max, lastMax);
    if (!totalMoved && !maxMoved) return;
    Write(total, max, label);
    // The bar follows the counting values, not their targets: 150 of 600 on the way fills a
    // quarter. A maximum of 0 gives an empty bar instead of a division by zero.
    bar.fill = max == 0 ? 0 : static_cast<float>(total) / static_cast<float>(max);
}

// The reference is taken by value, so the routine holds its own copy while it is suspended.
Routine Fade(Ref<CanvasGroup> button, float from, float to) {
    button->alpha = from;
    // The loop ends on an exact comparison, so it relies on MoveTowards landing on the target in
    // its last step and not passing it.
    while (button->alpha != to) {
        button->alpha = MoveTowards(button->alpha, to, kBlinkStep);
        co_await Seconds{kBlinkWait};
    }
}

}  // namespace

// Five fades: in, then out and in twice, so the button ends fully visible. Only alpha is touched
// here; the callers switch the object on and look after the blocker.
Routine UIMainPanel::Blink(Ref<CanvasGroup> button) {
    co_await Fade(button, 0, 1);
    for (int again = 0; again < 2; ++again) {
        co_await Fade(button, 1, 0);
        co_await Fade(button, 0, 1);
    }
}

void UIMainPanel::Init() {
    // Shown numbers and targets both start at 0, so nothing counts until a ship is shown, and then
    // the numbers run up from 0.
    totalhp = totalsp = totaldp = maxhp = maxsp = maxdp = 0;
    lasttotalhp = lasttotalsp = lasttotaldp = lastmaxhp = lastmaxsp = lastmaxdp = 0;
    Utills::AddButtonEvent(
        m_btn_adventure, [this] { OnAdventure(); }, [] { SoundManager::instance()->PlaySoundAdbenture(); });
    Utills::AddButtonEvent(m_btn_cargo, [this] { OnCargo(false); });
    Utills::AddButtonEvent(m_btn_itct, [this] { OnInterceptor(); });
    Utills::AddButtonEvent(m_btn_construction, [this] { OnConstruction(); });
    Utills::AddButtonEvent(m_btn_blackmarket, [this] { OnBlackMarket(); });
    Utills::AddButtonEvent(m_btn_inventory, [this] { OnInventory(); });
    Utills::AddButtonEvent(m_btn_equip, [this] { OnEquip(); });
    Utills::AddButtonEvent(m_btn_guild, [this] { OnGuild(); });
    RefreshStatus();
    for (const Ref<Button>& back : {btnShip, btnLegendShipBack}) {
        Utills::AddButtonEvent(back, [this] { GM()->OnBack(); });
        back->object->SetActive(false);
    }
    SetProfileName("");
    // ReadEntries sets the flags that ResizeMenu hands to the buttons, so this order counts.
    // changeMenu stays true afterwards, and the first ShowMenu lays the entries out once more.
    ReadEntries();
    ResizeMenu();
    WidenMenu(kFolded);
    BindMenuButton(false);
}

// The menu button stays at the right end of the entries.
void UIMainPanel::WidenMenu(float width) {
    m_rect_buttonsbox->size.x = width;
    // With the box at 20 and folded to 10.5, the end piece lands at 20 + 10.5 + 3 = 33.5.
    imgEndMenu->at.x = m_rect_buttonsbox->at.x + width + kEndGap;
}

// Empties the bars but leaves the numbers. Each bar is filled again by Count as soon as its total
// or maximum moves.
void UIMainPanel::RefreshStatus() { m_img_hp->fill = m_img_sp->fill = m_img_ap->fill = 0; }

void UIMainPanel::ReadEntries() {
    const NxHomeData& home = *GM()->home;
    SetMenu(home.is_menu_black > 0, home.is_menu_construction > 0, home.is_menu_interceptor > 0, home.is_menu_cargo > 0,
            home.is_menu_collection > 0, home.is_menu_equip > 0, true);
    // The hold has a second button outside the menu. It is only switched on here, and just for the
    // value 1, whereas the menu entry takes any value above 0.
    if (home.is_menu_cargo == 1) GM()->uiFormationSideBtn->object->SetActive(true);
}

// Only notes the flags. The buttons themselves change when ResizeMenu runs, which changeMenu
// brings about at the next ShowMenu.
void UIMainPanel::SetMenu(bool black, bool construntion, bool interceptor, bool cargo, bool inventory, bool equip,
                          bool guild) {
    bshowBlackmarket = black;
    bshowConstruction = construntion;
    bshowInterceptor = interceptor;
    bshowCargo = cargo;
    bshowInventory = inventory;
    bshowEquip = equip;
    bshowGuild = guild;
    changeMenu = true;
}

void UIMainPanel::ResizeMenu() {
    m_btn_blackmarket->object->SetActive(bshowBlackmarket);
    // The black market also has a button on the map, which must follow the same flag. It is the
    // one button here that is tested for being there.
    if (const Ref<UIButton> onMap = GM()->uiSector->btnBlackMarket) onMap->object->SetActive(bshowBlackmarket);
    m_btn_construction->object->SetActive(bshowConstruction);
    m_btn_itct->object->SetActive(bshowInterceptor);
    m_btn_cargo->object->SetActive(bshowCargo);
    m_btn_inventory->object->SetActive(bshowInventory);
    m_btn_equip->object->SetActive(bshowEquip);
    m_btn_guild->object->SetActive(bshowGuild);
}

// One button both opens and folds the menu, so its handler and sound change with the state.
// menuOpen changes in the same call, because OnDisable reads it to decide whether the width must
// be set to folded.
void UIMainPanel::BindMenuButton(bool open) {
    menuOpen = open;
    const Ref<SoundManager> sound = SoundManager::instance();
    if (open)
        Utills::AddButtonEvent(
            m_btn_menu, [this] { GM()->HideSystemMenu(); }, [sound] { sound->PlaySoundMenuSliderOff(); });
    else
        Utills::AddButtonEvent(
            m_btn_menu, [this] { GM()->ShowSystemMenu(); }, [sound] { sound->PlaySoundMenuSliderOn(); });
}

void UIMainPanel::ShowMenu() {
    // The exchange clears the flag while reading it, so the entries are laid out once for each
    // change and not at every opening.
    if (std::exchange(changeMenu, false)) ResizeMenu();
    // The slide runs only on a visible panel. On a hidden one a pending introduction ends at once,
    // so its caller is still told and the blocker does not stay up.
    if (object->Shown()) {
        StopRoutine(&UIMainPanel::MainSliderClose);
        RestartRoutine(&UIMainPanel::MainSliderOpen);
    } else {
        EndShowAnimationButton();
    }
    BindMenuButton(true);
}

void UIMainPanel::HideMenu() {
    if (showAnimationButtonIdx != 0) return;  // It folds by itself once the new button has been introduced.
    StopRoutine(&UIMainPanel::MainSliderOpen);
    RestartRoutine(&UIMainPanel::MainSliderClose);
    BindMenuButton(false);
}

// A panel that hides this one cuts the folding short.
void UIMainPanel::OnDisable() {
    // menuOpen is already false while the menu folds, so this sets the width that the interrupted
    // slide was heading for.
    if (!menuOpen && m_rect_buttonsbox && imgEndMenu) WidenMenu(kFolded);
    // The introduction of a button has ended with its routine. Whoever waits for it hears of it from the blocker.
    if (showAnimationButtonIdx != 0 && GameManager::IsCreate()) ShowIfThere(GM()->objCantTouchImage, false);
}

// Arrives when the width before the step was near enough.
Routine UIMainPanel::CoSlide(float width) {
    // The largest float makes the first pass certain. After that the distance before each step
    // decides: with 3 to go the passes see 3, 2.1, 1.47, 1.03 and 0.72, and the fifth is the last,
    // ending about 0.5 from the goal.
    for (float before = std::numeric_limits<float>::max(); std::abs(width - before) > 1;) {
        co_await FixedStep{};
        before = m_rect_buttonsbox->size.x;
        WidenMenu(before + (width - before) * kMenuSlideSharePerStep);
    }
}

Routine UIMainPanel::MainSliderOpen() {
    // Kept in a local for the whole routine. CheckCantTouchImage can set the member to 0 during a
    // wait, and the later lookup with index - 1 would then leave the table.
    const int introduced = showAnimationButtonIdx;
    if (introduced == 0) {
        // Alpha is set anew at each ordinary opening, so a button whose blinking was cut short
        // comes back whole.
        for (const Entry& entry : kEntries)
            GroupOf(this->*entry.button)->alpha = (*GM()->home).*entry.unlocked >= 1 ? 1 : 0;
    } else {
        GroupOf(this->*kEntries[introduced - 1].button)->alpha = 0.1f;
    }
    if (introduced != kBlackMarket) {
        // Entries may just have been switched on or off. The layout must be rebuilt before its
        // width is read as the goal of the slide.
        Layout::Rebuild(m_rect_buttons->object);
        co_await CoSlide(m_rect_buttons->Width());
    }
    if (introduced == 0) co_return;
    const Ref<CanvasGroup> button = GroupOf(this->*kEntries[introduced - 1].button);
    co_await Blink(button);
    // Awaited from here because HideMenu returns without folding as long as the index is set.
    co_await MainSliderClose();
    button->alpha = 1;
    BindMenuButton(false);
    // Comes last, since it calls the stored callback: by then the menu is folded and its button
    // opens it again.
    EndShowAnimationButton();
}

Routine UIMainPanel::MainSliderClose() { co_await CoSlide(kFolded); }

void UIMainPanel::OnAdventure() {
    if (!GM()->PlacingPart()) GM()->OpenSector(-1, false, false, -1);
}

void UIMainPanel::OnCargo(bool) { GM()->OpenCargo({}); }

void UIMainPanel::OnInterceptor() {
    const Ref<PartsController> factory = PM()->GetMyItctPdParts(false);
    // The notice needs all three: a factory, durability below 1 and the destroyed state. Without a
    // factory the panel opens as usual.
    if (factory && factory->dataParts->durability < 1 && factory->eState == EPartsState::destroyed)
        return GM()->NowBrokenPartsNotice();
    GM()->OpenInterceptor(false);
}

void UIMainPanel::OnConstruction() { GM()->OpenConstruction(EConstructPage::none, EConstructTap::none); }
void UIMainPanel::OnBlackMarket() { GM()->OpenBlackMarket(EBlackMenu::eNone, EBlackTap::ePack); }
void UIMainPanel::OnInventory() { GM()->OpenInventory(EInventoryPage::inven, EInventoryTap::all); }
void UIMainPanel::OnEquip() { GM()->OpenEquip(GM()->selectParts, 0); }
void UIMainPanel::OnGuild() { GM()->OpenGuild(EGuildUIPage::info); }

// Sets targets only; CountOn moves the shown numbers there. The sp total and its maximum must add
// the same two parts, or the bar would compare unlike sums.
void UIMainPanel::CountTo(ShipData& ship) {
    lastmaxhp = ship.GetPartsMaxHp();
    lastmaxsp = ship.GetPartsMaxAllTypeSp() + ship.GetPartsMaxSectionSp();
    lastmaxdp = ship.GetPartsMaxDps();
    lasttotalhp = ship.GetPartsHp(false);
    lasttotalsp = ship.GetPartsAllTypeSp() + ship.GetPartsSectionSp();
    lasttotaldp = ship.GetPartsDps();
}

void UIMainPanel::ShowGageInfo(Shared<ShipData> ship) {
    // While PM()->legendShip is set, a refresh of the player's own ship must not overwrite the
    // gauges.
    if (!ship || PM()->legendShip) return;
    CountTo(*ship);
    const Shared<GeneralLUTParts> centre = PM()->GetMyCCParts();
    ShowPopulation(GM()->GetPopulation(), centre ? centre->max_population_parts : 0, true);
    ShowPlayer();
}

// The ship must not be null here; unlike ShowGageInfo, this does not test it.
void UIMainPanel::ShowGageInfoAnotherShip(Shared<ShipData> ship) {
    CountTo(*ship);
    int now = 0, max = 0;
    ship->GetPopuration(now, max);
    // The population is hidden where the parts take more than the maximum: 35 of 35 is shown, 40
    // of 35 is not.
    ShowPopulation(now, max, max >= now);
}

void UIMainPanel::ShowPopulation(int now, int max, bool shown) {
    txtAllPower->text = Format("<size=20>{0}/</size><size=18>{1}</size>", now, max);
    objAllPower->SetActive(shown);
    if (txtAllPowerCargo) txtAllPowerCargo->text = txtAllPower->text;
    if (objAllPowerCargo) objAllPowerCargo->SetActive(shown);
}

// Count skips numbers that have not moved, so a new number format reaches the labels only through
// these direct calls.
void UIMainPanel::InitLocal() {
    SetProfileName("");
    Write(totalhp, maxhp, *m_txt_hp);
    Write(totalsp, maxsp, *m_txt_sp);
    Write(totaldp, maxdp, *m_txt_dps);
}

void UIMainPanel::SetProfileName(const std::string& name) {
    constexpr size_t kMostLetters = 32;  // with the level before it
    constexpr float kOwnNameHeight = 30, kVisitedNameHeight = 58;
    mTxtName->text = PlayerText(name.empty() ? WWWS()->GetUserName() : name, kMostLetters);
    // Another captain's name also takes the row of the player's flag and level.
    mTxtName->wrap = !name.empty();
    mTxtName->object->rect->size.y = name.empty() ? kOwnNameHeight : kVisitedNameHeight;
    objPlayer->SetActive(name.empty());
    ShowPlayer();
}

void UIMainPanel::ShowPlayer() {
    const Shared<NxBasic>& player = WWWS()->nx_basic;
    // Until the player's data is there, flag and level keep what they showed.
    if (!player) return;
    const int level = GM()->GetCCLevel();
    imgFlag->sprite = RESM()->GetFlag(player->national_flag);
    txtLevel->text = Concat(Localized("STRKEY#LEVEL"), ".", level);
    // Level 5 of 20 fills a quarter; a maximum of 0 leaves the bar empty.
    imgLevel->fill =
        player->cc_max_level == 0 ? 0 : static_cast<float>(level) / static_cast<float>(player->cc_max_level);
}

void UIMainPanel::OnLateFrame() {
    btnLegendShipBack->interactable = GM()->MayGoBack();  // Like the back key, it waits for the camera.
    // The clock gives the number of counting steps, so one drawn frame may take several.
    for (int frame = 0; frame < Clock::UsualFrames(); ++frame) CountOn();
}

void UIMainPanel::CountOn() {
    time += FixedStep::kLength;
    // One step is left out each time the sum passes 0.2 seconds. With steps of 0.06 seconds it
    // would be the fourth, at 0.24.
    if (time > kCountPause) {
        time = 0;
        return;
    }
    Count(totalhp, lasttotalhp, maxhp, lastmaxhp, *m_txt_hp, *m_img_hp);
    Count(totalsp, lasttotalsp, maxsp, lastmaxsp, *m_txt_sp, *m_img_sp);
    Count(totaldp, lasttotaldp, maxdp, lastmaxdp, *m_txt_dps, *m_img_ap);
}

void UIMainPanel::SetShowAnimationButton(int id_event, int idxBtn, ShowAnimationButtonDel del) {
    // Must come before the blocker is raised: no routine would follow for such an index to lower
    // it again. The callback is dropped without being called.
    if (idxBtn < 1 || idxBtn > static_cast<int>(std::size(kEntries))) return;
    GM()->objCantTouchImage->SetActive(true);
    (*GM()->home).*kEntries[idxBtn - 1].unlocked = 1;
    // Callback, index and event must be stored before ShowMenu, which either starts the routine
    // that reads the index or, on a hidden panel, ends the introduction at once.
    showAnimationButtonDel = std::move(del);
    showAnimationButtonIdx = idxBtn;
    idEventButtonShowAnimation = id_event;
    // Reads back the flag that was just set to 1, so that ShowMenu lays out the new entry.
    ReadEntries();
    GM()->CheckNewMark();  // Something new may have waited behind it.
    ShowMenu();
}

void UIMainPanel::CheckCantTouchImage() {
    // The callback is taken out before it is called. A second call, when the blocker is hidden
    // after EndShowAnimationButton, finds it empty, so the caller is told once.
    const ShowAnimationButtonDel tell = std::exchange(showAnimationButtonDel, {});
    showAnimationButtonIdx = 0;
    if (tell) tell(idEventButtonShowAnimation);
}

void UIMainPanel::EndShowAnimationButton() {
    CheckCantTouchImage();
    GM()->objCantTouchImage->SetActive(false);
}

void UIMainPanel::EndShowAnimationButton2() {
    showAnimationButtonDel = {};
    showAnimationButtonIdx = 0;
    GM()->objCantTouchImage->SetActive(false);
}

void UIMainPanel::SetVisibleLegendShip(bool show) {
    SetVisivleBottom(!show);
    btnLegendShipBack->object->SetActive(show);
    // Rankings, guilds and battle logs show ships too.
    btnLegendShipBack->label->text =
        GM()->IsOnTop(GM()->uiBlackMarket) ? "STRKEY#BLACK#TOPTAP#LEGENDSHIP" : "STRKEY#UNIVESE#DETAIL#BACK";
    // Done for both values of show, so a ship that should be seen has to be switched on after this
    // call.
    if (PM()->objLegendShip) PM()->objLegendShip->SetActive(false);
    GM()->ResetCameraWhenLegend();
}

void UIMainPanel::SetVisivleBottom(bool show) {
    // Without this return, a strip already in sight would drop to alpha 0 and fade in again.
    if (m_panel_bottom->Active() == show) return;
    m_panel_bottom->SetActive(show);
    if (!show) return;
    FadingGroup& group = *m_panel_bottom->Get<FadingGroup>();
    group.SetAlpha(0);
    group.FadeTo(1, kBottomFadeSeconds);
}

void UIMainPanel::CloseMain(Action end) { PlayClips({EUiAnimation::main_hide_sector}, std::move(end)); }

void UIMainPanel::ShowMain(Action end) { PlayClips({EUiAnimation::main_show_sector}, std::move(end)); }
