// Detail mode: the map centres on the tapped object, and a frame with its ship and a menu of what can be done opens.
#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/animation/Fades.h"
#include "core/widgets/UIButton.h"
#include "engine/storage/Preferences.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "game/home/UIMainSideBtn.h"
#include "map/MapSpace.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/story/DialogLine.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/FitPicture.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"

namespace {

constexpr float kMenuHiddenY = -180, kMenuIsUpAbove = -0.2f, kMenuIsDownBelow = -178.8f;
constexpr float kCentringPerStep = 0.1f;  // The share of the way that is left.
constexpr float kZoomIsBackWithin = 0.01f;
constexpr float kDimmedDots = 0.3f, kDimmedSideButtons = 0.5f;
constexpr int kColonyGuideLines = 8, kColonyGuidePack = 100'001, kColonyGuideSpeaker = 100;

}  // namespace

void UISector::SendReqShipData() { targetComes = GM()->bChangeUIAnimation.Hold(); }

// First half of the opening: it sets the mode and starts centring, and ShowDetailMode opens the
// frame later. Until bDetailModeAnimationIng is cleared, by ShowDetailMode, ShowPartsMenu or
// CancelTarget, EndDetailMode returns without doing anything.
void UISector::ShowDetailModePreLoading() {
    if (bDetailMode || bDetailModeAnimationIng) return;
    rectShipContents->object->SetLocalScale(1);
    rectShipContents->size = rectShipContents->at = Vec2(0);
    bDetailMode = true;
    UIMainSideBtn& side = *GM()->uiMainSideBtn;
    side.CloseMainSidepop();  // The notice drawer closes with it.
    side.SectorDetailMode(true);
    side.canvasgroup->alpha = kDimmedSideButtons;
    ShowRaider(true);
    StopDetailRoutines();
    bDetailModeAnimationIng = true;
    StartRoutine(&UISector::SelectedSectorIcon);
}

// The opening and closing routines write the same zoom, menu position and cursor alpha, so both
// sides are stopped before either starts. ShowRaiderCor isn't in the list: ShowRaider restarts it,
// and CloseDetailAtOnce stops it.
void UISector::StopDetailRoutines() {
    for (const auto routine : {&UISector::SelectedSectorIcon, &UISector::UnSelectedSectorIcon, &UISector::ShowPartsMenu,
                               &UISector::HidePartsMenu})
        StopRoutine(routine);
}

// The radar fades through a routine, while the dots change at once.
void UISector::ShowRaider(bool show) {
    RestartRoutine(&UISector::ShowRaiderCor, show);
    for (const Ref<Image>& dot : listRectDot) dot->colour.a = show ? kDimmedDots : 1;
}

Routine UISector::ShowRaiderCor(bool show) {
    return CoTween(show ? 0 : 1, show ? 1 : 0, 1, [this](float alpha) { SetRadarAlpha(alpha); });
}

void UISector::SetRadarAlpha(float alpha) {
    for (const Ref<Image>& image : arrRadar) image->colour.a = alpha;
}

// It doesn't end once the target is centred, so it follows an object that drifts on. Each step
// covers a tenth of the way left: from 200 units off, 20, then 18. It ends when selectSectorRect
// is null or its icon has lost its object.
Routine UISector::SelectedSectorIcon() {
    while (const Ref<UISectorIcon> icon = STM()->selectSectorRect) {
        if (!icon->sectorObject) break;
        Pan((kMapCentre - icon->rectTransform->at) * kCentringPerStep);
        icon->SetAlpha(std::max(0.0f, icon->GetAlpha() - FixedStep::kLength / showDetailShipTime));
        // Within 0.01 the zoom is left alone, as ever smaller tenths would never reach lastScale
        // exactly.
        if (std::abs(lastScale - currentScale) > kZoomIsBackWithin)
            OverZoom((lastScale - currentScale) * kCentringPerStep);
        co_await FixedStep{};
    }
}

// Only the zoom goes back to lastScale. The map stays where it was panned to.
Routine UISector::UnSelectedSectorIcon() {
    while (std::abs(lastScale - currentScale) >= kZoomIsBackWithin) {
        OverZoom((lastScale - currentScale) * kCentringPerStep);
        co_await FixedStep{};
    }
}

// Second half of the opening. With the bottom menu, ShowPartsMenu clears the animation flag and
// calls OpenDetailMode when the menu is up; without it there is nothing to wait for, and both
// happen here.
void UISector::ShowDetailMode(bool bActiveBottomMenu, bool bColonyClick) {
    // The button starts out showing the slots. ShowEquipItem and HideEquipItem then each hand it
    // the opposite action.
    Utills::AddButtonEvent(btnShort2, [this] { ShowEquipItem(); });
    btnWithdraw->object->SetActive(false);
    ShowDetailFrame(true);
    ShowMapButtons(false);
    if (bActiveBottomMenu) {
        RestartRoutine(&UISector::ShowPartsMenu);
    } else {
        bDetailModeAnimationIng = false;
        GM()->OpenDetailMode();
    }

    // The key holds the user's id, so each account gets the guide once on a device. A missing key
    // reads as 1, which means not seen yet.
    const std::string firstVisit = Concat("PRE_COLONY_FIRST_", WWWS()->id_user);
    if (!bColonyClick || Preferences::GetInt(firstVisit, 1) != 1) return;
    // Saved before the first line opens, so a guide that is broken off doesn't start again at the
    // next visit.
    Preferences::SetInt(firstVisit, 0);
    Preferences::Save();
    lutColonyDetailEventDialog.clear();
    for (int line = 1; line <= kColonyGuideLines; ++line)
        lutColonyDetailEventDialog.push_back(SetTutorialDialogData(Localized(Concat("STRKEY#COLONYTUTORIAL", line)),
                                                                   kColonyGuideSpeaker, kColonyGuidePack, 0));
    ShowColonyDetailEventNoticeText(-1);
}

Shared<LUTDialog> UISector::SetTutorialDialogData(const std::string& text, int npc, int pack, int location) {
    return MakeDialogLine(pack, npc, location, text);
}

// It passes itself on as the popup's callback, and so goes through the list line by line. With 8
// lines, index 7 gives next = 8, and the chain ends.
void UISector::ShowColonyDetailEventNoticeText(int shownIndex) {
    const int next = shownIndex + 1;
    if (next >= lutColonyDetailEventDialog.Count()) return;
    POPM()->OpenLogbookNoticePopup(next, Localized(lutColonyDetailEventDialog[next]->dialog_text), Vec2(0),
                                   IfAlive(this, &UISector::ShowColonyDetailEventNoticeText));
}

void UISector::ShowDetailFrame(bool show) {
    for (const Ref<Rect>& part : {rectIcon, rectDetailFrame, rectSideInfo}) part->object->SetActive(show);
}

// The black market and the universe also need their flag in the home data, so ending detail mode
// doesn't reveal a button that the player has not been granted.
void UISector::ShowMapButtons(bool show) {
    const NxHomeData& home = *GM()->home;
    btnBlackMarket->object->SetActive(show && home.is_menu_black == 1);
    btnUniverse->object->SetActive(show && home.is_able_universe_enter == 1);
    btnWormhole->object->SetActive(show);
    btnShip->object->SetActive(show);
    GM()->uiMainSideBtn->object->SetActive(show);
}

void UISector::SetBottomMenuInteractable(bool on) {
    // Inactive buttons are included; otherwise one that is shown later would still have its old
    // state.
    for (const Ref<Button>& button : rectBottomMenu->object->GetAllInChildren<Button>(Hidden::Include))
        button->interactable = on;
}

Routine UISector::ShowPartsMenu() {
    // The height of the menu ends the loop, not the alpha. If the menu is up already, the loop is
    // skipped and the mode opens at once.
    for (float alpha = 1; rectBottomMenu->at.y <= kMenuIsUpAbove;) {
        SetAlphaNameTag(alpha = MoveTowards(alpha, 0.0f, FixedStep::kLength));
        rectBottomMenu->at = Lerp(rectBottomMenu->at, Vec2(0), GM()->m_fuispeed);
        co_await FixedStep{};
    }
    // The buttons react only from here on, when the menu has stopped moving.
    SetBottomMenuInteractable(true);
    bDetailModeAnimationIng = false;
    GM()->OpenDetailMode();
}

Routine UISector::HidePartsMenu() {
    float alpha = 0;
    do {
        // UpdateCursors comes first because it sets the alpha of each cursor it shows to 1. The
        // next line then overwrites that with the fading value; the other way round, the cursors
        // would appear at full strength.
        UpdateCursors();
        SetAlphaNameTag(alpha = MoveTowards(alpha, 1.0f, FixedStep::kLength));
        co_await FixedStep{};
        rectBottomMenu->at = Lerp(rectBottomMenu->at, Vec2(0, kMenuHiddenY), GM()->m_fuispeed);
    } while (rectBottomMenu->at.y >= kMenuIsDownBelow);
    SetBottomMenuInteractable(false);
    bDetailModeAnimationIng = false;
    GM()->CloseDetailMode();
}

// Leaves the mode either with an animation or at once. The state is reset in both cases, while the
// animation flag stays set until HidePartsMenu is done, which keeps ShowDetailModePreLoading from
// opening the mode in between.
void UISector::EndDetailMode(bool bEndAnimationPlay) {
    if (!bDetailMode || bDetailModeAnimationIng) return;
    HideEquipItem();
    bDetailMode = false;
    GM()->uiMainSideBtn->canvasgroup->alpha = 1;
    GM()->uiMainSideBtn->SectorDetailMode(false);
    StopDetailRoutines();
    if (bEndAnimationPlay && Shown()) {
        bDetailModeAnimationIng = true;
        ShowRaider(false);
        StartRoutine(&UISector::UnSelectedSectorIcon);
        StartRoutine(&UISector::HidePartsMenu);
    } else {
        CloseDetailAtOnce();
    }

    ShowDetailFrame(false);
    ShowSectorName();
    ShowMapButtons(true);
    bSelectShip = false;
    // Speed left from an earlier drag would otherwise carry the map on after closing.
    scrollvelocity = 0;
    STM()->selectSectorObj = nullptr;
    // The exchange clears the flag while reading it, so a target is sent through the portal only
    // once.
    if (std::exchange(bHideObject, false) && objWillHide) SendThroughPortal(*objWillHide);
}

// Sets the values at which the closing routines would arrive.
void UISector::CloseDetailAtOnce() {
    bDetailModeAnimationIng = false;
    // A radar fade that is still running would overwrite the zero set next.
    StopRoutine(&UISector::ShowRaiderCor);
    SetRadarAlpha(0);
    for (const Ref<Image>& dot : listRectDot) dot->colour.a = 1;
    rectBottomMenu->at = {0, kMenuHiddenY};
}

// The map was refreshed while the target was in view or coming up, so another icon may draw it now, or none.
void UISector::FindTargetAgain() {
    // This is a reference to the manager's field, not a copy: it changes when EndDetailMode clears
    // the field or the new object is stored below. The search has to come before both.
    const Shared<SectorObject>& target = STM()->selectSectorObj;
    if (!bDetailMode) return;
    if (!target) return EndDetailMode(false);
    const auto found = std::ranges::find_if(arrSectorIcon, [&](const Ref<UISectorIcon>& icon) {
        // Objects are compared by id, as a refresh may bring a new instance of the same one. bUsed
        // is tested first because SetGone leaves an icon without an object.
        return icon->bUsed && icon->sectorObject->id_sector_object == target->id_sector_object;
    });
    // Without a match all three become null, which also ends the loop of SelectedSectorIcon.
    selectSectorIcon = objWillHide = STM()->selectSectorRect = found == arrSectorIcon.end() ? nullptr : *found;
    ShowMapButtons(false);
    if (!selectSectorIcon) return EndDetailMode(false);
    STM()->selectSectorObj = selectSectorIcon->sectorObject;
    // In another layer it stands elsewhere. The picture in the frame would fly there and back.
    const Vec2 way = (kMapCentre - selectSectorIcon->rectTransform->at) / ParallaxOf(selectSectorIcon->movelayerID);
    // AddStartPos multiplies by the parallax, so way was divided by it. At 300 units right of the
    // centre and a parallax of 0.5, way is -600 and the icon moves by -300, onto the centre.
    selectSectorIcon->AddStartPos(way.x, way.y);
    // Applies the offset now, not at the next step of the icon's own routine.
    selectSectorIcon->SectorObjectMove();
}

void UISector::CancelTarget() {
    DelayTouchTime();
    // Cleared first, or EndDetailMode would return early while the target is still coming up.
    bDetailModeAnimationIng = false;
    EndDetailMode(false);
    // Repeated here, since EndDetailMode returns before its own reset when the mode wasn't open.
    bSelectShip = false;
}

void UISector::ShowEquipItem() {
    ShowEquipSlots(true);
    Utills::AddButtonEvent(btnShort2, [this] { HideEquipItem(); });
}

void UISector::HideEquipItem() {
    ShowEquipSlots(false);
    Utills::AddButtonEvent(btnShort2, [this] { ShowEquipItem(); });
}

void UISector::ShowEquipSlots(bool show) {
    for (const Ref<PartsController2DIcon>& part : listPartsController) {
        if (!part) continue;
        if (show) part->ShowEquipSlot(false);
        else part->HideEquipSlot();
    }
}

// The spinner appears first, since a large ship takes a while to draw.
Routine UISector::CoCreate2DShipAndResizeSideRect(List<Shared<Parts>> arrParts, bool myship, int painting,
                                                  int is_influencer) {
    imgLoading->object->SetActive(true);
    imgLandmark->object->SetActive(false);
    rectShipContents->object->SetActive(false);
    // The waits let the spinner reach the screen before the drawing, which runs without a pause.
    co_await FixedStep{};
    co_await FixedStep{};

    // arrParts is taken by value, so the routine's own copy outlasts the waits above.
    DrawShipInFrame(arrParts, *rectShipContents, *rectDetail, listPartsController, myship, painting, is_influencer);
    // Parts that gave no controllers are shown as a single picture instead, chosen by the kind and
    // level of the first part.
    if (listPartsController.empty() && !arrParts.empty())
        ShowPicture(*imgLandmark, RESM()->GetPartsIcon(arrParts[0]->kind_parts, arrParts[0]->level));
    imgLoading->object->SetActive(false);
}
