/*
 * Wires the buttons of the construction panel and switches between its chooser, its pages and the
 * shop's tabs. Init has to come first; after that SetPageAndTap only stores a choice, which
 * ResetConstruction turns into the chooser, the bare scenario view or a page. A page is entered
 * through OnRadioButtonPage, which fills the shop by way of OnRadioButtonTap, and lastIndex
 * carries the tab from one visit to the next. OpenPopAnimation picks its clip by the same stored
 * page, and a stored tab of sptupgrade leads on to the level-up panel once the opening has ended.
 */
#include "base/construction/UIConstructionPanel.h"

#include "base/construction/Repairs.h"
#include "base/construction/SubUIConstructionDetail.h"
#include "base/hold/UICargoPanel.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "cells/ScrollViewItem.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/GageListChildObject.h"
#include "core/widgets/TabRow.h"
#include "core/widgets/TextGrid.h"
#include "core/widgets/UIButton.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "game/home/UIResouceInfoPanel.h"
#include "missions/EventManager.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "partsui/SkillPartsDetail.h"
#include "partsui/paint/SubUIPainting.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"

template struct Registered<UIConstructionPanel>;

namespace {

// The heights of the chooser's entries: building, repairs and paint.
constexpr std::array kEntriesWithPaint = {125.0f, -34.8f, -195.5f};
// With the painting entry hidden the other two sit lower. The third height is still needed, as
// SetMeneScene writes all three.
constexpr std::array kEntriesWithoutPaint = {44.0f, -116.0f, -195.5f};
constexpr float kSecondsBeforeLevelUpPanel = 0.5f;

// OpenPopAnimation queues the clip whose page equals eConstructPage; a page without an entry here
// would open without a clip of its own.
constexpr std::pair<EConstructPage, EUiAnimation> kClipsOfPages[] = {
    {EConstructPage::construct, EUiAnimation::construction_show_construction},
    {EConstructPage::repair, EUiAnimation::construction_show_repair},
    {EConstructPage::painting, EUiAnimation::construction_show_painting},
    {EConstructPage::scenario, EUiAnimation::construction_show_bg},
    {EConstructPage::none, EUiAnimation::construction_show_depth}};

void ShowRedDot(const Ref<Button>& button, bool shown) { button->object->Get<UIButton>()->newMark->SetActive(shown); }

}  // namespace

UIConstructionPanel::UIConstructionPanel() = default;

void UIConstructionPanel::Init() {
    Utills::AddButtonEvent(btnConstruction, [this] { OnConstructionPop(); });
    Utills::AddButtonEvent(btnRepair, [this] { OnRepairPop(); });
    Utills::AddButtonEvent(btnPainting, [this] { OnPainting(); });
    Utills::AddButtonEvent(m_panel_back, [this] { GM()->OnBack(); });
    objTopBtns->SetActive(false);
    // The position in arrBtnPage becomes the page's value, so the buttons must stand in the order
    // construct, repair, painting.
    for (int page = 0; const Ref<Button>& button : arrBtnPage)
        Utills::AddButtonEvent(button, [this, page = static_cast<EConstructPage>(page++)] { OnRadioButtonPage(page); });
    // Emptied so that a repeated Init does not append the labels again; arrTxtTap has to match
    // arrBtnTap index by index.
    arrTxtTap.clear();
    for (int tab = 0; const Ref<Button>& button : arrBtnTap) {
        arrTxtTap.push_back(button->object->GetInChildren<Label>(Hidden::Include));
        Utills::AddButtonEvent(
            button, [this, tab = static_cast<EConstructTap>(tab++)] { OnRadioButtonTap(tab); },
            [] { SoundManager::instance()->PlaySoundTabBtn(); });
    }
    InitRepairPage();
    ResetShopList();
    InitDetailView();
    SetPageAndTap(EConstructPage::construct, EConstructTap::functional);
    object->Get<CanvasGroup>()->alpha = 0;
}

void UIConstructionPanel::SetPageAndTap(EConstructPage page, EConstructTap tab) {
    eConstructPage = page;
    eConstructTap = tab;
}

void UIConstructionPanel::SetMeneScene(bool busepaint) {
    buserpaint = busepaint;
    // Both ways to the painting page go together: the chooser's entry here and the page button
    // below.
    btnPainting->object->SetActive(buserpaint);
    arrBtnPage[static_cast<size_t>(EConstructPage::painting)]->object->SetActive(buserpaint);
    const auto& heights = buserpaint ? kEntriesWithPaint : kEntriesWithoutPaint;
    for (size_t entry = 0; const Ref<Button>& button : {btnConstruction, btnRepair, btnPainting})
        button->object->rect->at = {0, heights[entry++]};
}

void UIConstructionPanel::ResetConstruction() {
    SortShopList();
    ShowNewMarks();
    const bool chooser = eConstructPage == EConstructPage::none, scenario = eConstructPage == EConstructPage::scenario;
    // There are three cases: none shows the chooser, scenario shows neither chooser nor pages and
    // also hides the back button and the resource bar, and any other value is a page to enter.
    objTopBtns->SetActive(!chooser && !scenario);
    m_panel_firstpop->SetActive(chooser);
    ShowPage(EConstructPage::none);
    m_panel_back->object->SetActive(!scenario);
    GM()->uiResouce->object->SetActive(!scenario);
    if (!chooser && !scenario) {
        // The tab comes first, so that the shop fills only once: each filling uses up the marks of what is new.
        if (eConstructTap >= EConstructTap::functional && eConstructTap <= EConstructTap::skill)
            lastIndex = static_cast<int>(eConstructTap);
        // The tab sptupgrade is 4 and misses the range 0 to 3 above, so the shop then opens at the
        // tab that was shown last.
        OnRadioButtonPage(eConstructPage);
    }
    ShowConstructionInfo();
    const Row centre = PM()->GetMyCCParts();
    // If GetMyCCParts returns nothing the maximum reads 0, as in "12/0".
    txtAllPower->text = Concat(GM()->GetPopulation(), "/", centre ? centre->max_population_parts : 0);
}

void UIConstructionPanel::ShowNewMarks() {
    const auto isNew = [](const Row& part) { return PublicFunc::instance()->CheckPartsNewMark(part->kind_parts); };
    ShowRedDot(btnConstruction, PublicFunc::instance()->CheckPartsNewMark(0));
    // One index serves both lists, so arrBtnTap needs at least the four buttons that listShop has
    // tabs.
    for (size_t tab = 0; tab < listShop.size(); ++tab)
        ShowRedDot(arrBtnTap[tab], std::ranges::any_of(listShop[tab], isNew));
}

void UIConstructionPanel::LeaveChooser(EConstructPage page) {
    objTopBtns->SetActive(true);
    m_panel_firstpop->SetActive(false);
    // This leaves eConstructPage at none, so the next ResetConstruction shows the chooser again
    // unless a page has been set by then.
    OnRadioButtonPage(page);
}

void UIConstructionPanel::HidePreView() { m_panel_painting->HidePreView(); }

void UIConstructionPanel::ShowPage(EConstructPage page) {
    // The values none and scenario match no panel and so hide all three.
    m_panelpop->SetActive(page == EConstructPage::construct);
    m_panel_repairpop->SetActive(page == EConstructPage::repair);
    m_panel_painting->object->SetActive(page == EConstructPage::painting);
    // The painting page needs that corner. The button itself is shown and hidden by the missions.
    btnConstructionUpgrade->object->Parent()->SetActive(page != EConstructPage::painting);
}

void UIConstructionPanel::OnRadioButtonPage(EConstructPage idx) {
    // The button of the current page is locked, so pressing it again cannot rebuild the page.
    for (int page = 0; const Ref<Button>& button : arrBtnPage) button->interactable = page++ != static_cast<int>(idx);
    ShowPage(idx);
    DropSelection();
    if (idx == EConstructPage::construct) {
        // lastIndex is the tab shown last, or the one that ResetConstruction has just put there.
        OnRadioButtonTap(static_cast<EConstructTap>(lastIndex));
    } else if (idx == EConstructPage::repair) {
        GM()->FetchRepairs();
        RefreshRepairScrollview();
    } else if (idx == EConstructPage::painting) {
        EventManager::instance()->CEnterPlace(EPLACE::ConstructShip_painting);
        m_panel_painting->InitPainting();
    }
}

void UIConstructionPanel::OnRadioButtonTap(EConstructTap idx) {
    const auto chosen = static_cast<size_t>(idx);
    // As size_t the value none, -1, becomes the largest number, so this one test turns away both
    // it and a tab beyond the last button.
    if (chosen >= arrBtnTap.size()) return;
    TabRow::Choose(arrBtnTap, arrTxtTap, static_cast<int>(chosen));
    arrBtnTap[chosen]->object->SetAsLastSibling();
    lastIndex = static_cast<int>(idx);
    RefreshConstructionScrollview(lastIndex);
    ShowNewMarks();  // She sees now what was new here.
}

void UIConstructionPanel::ShowConstructionInfo() {
    const Shared<LUTSPT> robots = WWWS()->GetLUTSPT(WWWS()->nx_basic->spt_level);
    // Without a row for the level, or before there is a ship, both labels keep their former text.
    if (!robots || !PM()->myShip) return;
    txtConstruction->text = Concat(GM()->FreeBuildRobots(), "/", robots->max_build_num);
    // Counts free slots, not busy ones: with 3 slots and 1 part under repair it reads "2/3".
    txtRepair->text = Concat(Repairs::Slots() - PM()->listRepair.Count(), "/", Repairs::Slots());
}

void UIConstructionPanel::SetUpgradeBtn() {
    // The images are gathered only once; one that is added to the button later would not turn grey
    // with the rest.
    if (arrImgUpgradebtn.empty())
        arrImgUpgradebtn = btnConstructionUpgrade->object->GetAllInChildren<Image>(Hidden::Include);
    // The number of rows serves as the highest level: with 10 rows, level 9 can still grow and
    // level 10 cannot.
    const bool canGrow = std::cmp_less(WWWS()->nx_basic->spt_level, WWWS()->dicLUTSPT.Size());
    for (const Ref<Image>& image : arrImgUpgradebtn) image->grey = !canGrow;
    btnConstructionUpgrade->interactable = canGrow;
}

void UIConstructionPanel::ShowUnlockedButtons() {
    btnConstructionUpgrade->object->SetActive(GM()->bUseCSUpgradeBtn);
    arrBtnTap[static_cast<int>(EConstructTap::skill)]->object->SetActive(GM()->bUseSkillPartsBtn);
}

void UIConstructionPanel::UpgradeConstructionShip() { GM()->ShowSptUpgrade(); }

void UIConstructionPanel::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    // At the tutorial step kOpensRepairs no clip hides the view below.
    if (PublicVar::tutoIdx != TutorialManager::kOpensRepairs)
        Queue().AddAnimation(GM()->IsOpen(GM()->uiCargo) ? EUiAnimation::cargo_hide : EUiAnimation::main_hide);
    for (const auto& [page, clip] : kClipsOfPages)
        if (page == eConstructPage) Queue().AddAnimation(clip);
    // The list is empty because the clips are already in the queue.
    PlayOpening({}, [this] { EndOpenAnimation(); });
}

void UIConstructionPanel::EndOpenAnimation() {
    CallLater(kSecondsBeforeLevelUpPanel, [this] { CoroutineNextStep(); });
}

void UIConstructionPanel::CoroutineNextStep() {
    // Tested after the delay, not before it, since the panel may have been covered or closed
    // meanwhile; the level-up panel then stays away.
    if (eConstructTap == EConstructTap::sptupgrade && GM()->IsOnTop(this)) UpgradeConstructionShip();
}

void UIConstructionPanel::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    // This step goes first and queues no clip that brings back the cargo or the main view, even if
    // the cargo panel is open.
    if (PublicVar::tutoIdx == TutorialManager::kLeavesRepairs) PlayClosing({EUiAnimation::construction_hide_mainside});
    else if (GM()->IsOpen(GM()->uiCargo)) PlayClosing({EUiAnimation::construction_hide, EUiAnimation::cargo_show});
    else PlayClosing({EUiAnimation::construction_hide_mainside, EUiAnimation::main_show});
}

void UIConstructionPanel::RefreshPanel() {
    resTextList.Refresh();
    for (const Ref<ScrollViewItem>& cell : listItemShop) cell->resTextList.Refresh();
    // A higher level of the construction ship may just have brought more robots.
    ShowConstructionInfo();
    // With a repair queue the list is reset whichever page is shown; without one, only a visible
    // repair page is drawn again.
    if (!PM()->listRepairQueue.empty()) GM()->ResetRepairList();
    else if (m_panel_repairpop->Active()) RefreshRepairScrollview();
}
