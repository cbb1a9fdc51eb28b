// A selected sector of the universe, the flight there, and the guide through the first one.
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/universe/UIUniverse.h"
#include "map/universe/UIUniverseMiniMapIcon.h"
#include "map/universe/UIUniverseSectorIcon.h"
#include "map/universe/UniverseTag.h"
#include "missions/BlackBoxManager.h"
#include "missions/ClientEventManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/SectorReplies.h"
#include "social/chat/ChatScrollView.h"

namespace {

constexpr int kGuidedSector = 2;
constexpr Vec2 kGuidedViewCentre{-204, -20};  // All sectors are in sight.
constexpr float kGuidedViewZoom = 1.4f;
// Where the guide points at the entrance button, measured from the right bottom corner.
constexpr Vec2 kEntranceFromCorner{-159, 64};

}  // namespace

// Enters detail mode for one sector. While a sector is selected further taps do nothing, so the
// player has to go back before she can choose another; ids beyond the open sectors only bring up a
// notice.
void UIUniverse::SelectSector(int id) {
    if (id > kOpenSectors) return POPM()->OpenNoticePopup(Localized("STRKEY#COMING#SOON"), false);
    if (bDetailMode || id < 1) return;
    selectSector = id;
    bDetailMode = true;
    for (const Ref<UIUniverseSectorIcon>& icon : sector) {
        if (icon->sectorId == id) icon->SetSelect();
        else icon->SetNoneSelect();
    }
    // Needs the new bDetailMode and selectSector, by which it hides the names of the other
    // sectors.
    SetObejctScale();
    txtSelectedName->text = RESM()->GetSectorName(id);
    txtDescription->text = RESM()->GetSectorDescription(id);
    ShowCost(*sector[id - 1]);

    rectDetailView->object->SetActive(true);
    // Makes everything transparent at once, so that the next call has something to fade in from.
    // That call also lets the view take touches again.
    SetChildImgeCrossAlpha(*rectDetailView->object, 0, 0);
    SetChildImgeCrossAlpha(*rectDetailView->object, 1, animationTime);
    for (int i = 0; i < uiMiniIcons.Count(); ++i) {
        if (i == id - 1) uiMiniIcons[i]->SetSelectIcon();
        else uiMiniIcons[i]->SetUnSelectIcon();
    }
    FadeAllButSector(id, 0);
    // The places of the tags are kept, so OnDetailModeOff can show them again without a new reply.
    ShowTags(false);
    ChangeButtonForDetail(true);
    RestartRoutine(&UIUniverse::MoveAndZoom, id - 1);
}

// Prices that came at command centre level 4 no longer count at level 5. The -1 set on arrival
// makes them unknown until SetUniverseInfo stores a level again.
bool UIUniverse::PricesAreKnown() const { return levelOfPrices == GM()->GetCCLevel(); }

// A sector that the server left out costs nothing.
void UIUniverse::ShowCost(const UIUniverseSectorIcon& icon) {
    resTextList.Init();
    imgCostIcon->object->SetActive(icon.sectorMoveRes != nullptr);
    const bool costsNothing = bUniverseEventEnter || icon.sectorId == STM()->mySectorID;
    if (!costsNothing && PricesAreKnown() && icon.sectorMoveRes)
        return resTextList.Add(imgCostIcon, txtCostValue, EResType::food, icon.sectorMoveRes->need_food_num);
    // A dash stands for a price that hasn't come yet; SetUniverseInfo calls ShowCost again when it
    // does.
    txtCostValue->text = costsNothing || PricesAreKnown() ? "0" : "-";
    txtCostValue->colour = PublicVar::colorDefaultWhite;
}

// An alpha of 0 leaves only the kept sector in sight, and 1 brings everything back. Lines and
// decorations belong to no sector, so they fade in both cases.
void UIUniverse::FadeAllButSector(int keptId, float alpha) {
    for (const Ref<UIUniverseSectorIcon>& icon : sector)
        icon->SetAlpha(icon->sectorId == keptId ? 1 : alpha, animationTime);
    for (const auto* images : {&imglines, &imgDecos})
        for (const Ref<Image>& image : *images) image->FadeTo(alpha, animationTime);
}

Routine UIUniverse::MoveAndZoom(int index) {
    // The swoop sets the same zoom and position and would fight with this routine.
    StopRoutine(&UIUniverse::StartUniversAndMoveMySector);
    scrollRect->StopMovement();
    scrollRect->SetEnabled(false);
    // With the contents at minus the sector's place times maxScale, the sector is in the middle
    // once the zoom has reached maxScale.
    const Vec2 from = rectContents->at, to = -sector[index]->object->rect->at * maxScale;
    const float firstZoom = currentScale;
    for (float done = 0; done < 1;) {
        done = MoveTowards(done, 1.0f, FixedStep::kLength / animationTime);
        OverZoom2(Lerp(firstZoom, maxScale, done));
        rectContents->at = Lerp(from, to, done);
        co_await FixedStep{};
    }
    // Reached only when the movement has run to its end; going back earlier stops the routine
    // before this call.
    GM()->OpenDetailMode();
}

// Undoes SelectSector. The flag is cleared first because SetObejctScale reads it to bring back the
// names, and MoveAndZoom is stopped so that it can't go on moving the map. selectSector keeps its
// value.
void UIUniverse::OnDetailModeOff() {
    bDetailMode = false;
    StopRoutine(&UIUniverse::MoveAndZoom);
    SetChildImgeCrossAlpha(*rectDetailView->object, 0, animationTime);
    for (const Ref<UIUniverseSectorIcon>& icon : sector) icon->SetDeSelect();
    SetObejctScale();
    FadeAllButSector(selectSector, 1);
    ShowTags(true);
    for (const Ref<UniverseTag>& tag : listTag) tag->FadeIn(animationTime);
    ChangeButtonForDetail(false);
    scrollRect->SetEnabled(true);
    GM()->CloseDetailMode();
}

void UIUniverse::ChangeButtonForDetail(bool bshow) {
    for (const Ref<Button>& button : {btnPreSector, btnBack, btnEntrance}) {
        // Either the button out of the universe works or the two of the detail view do, never
        // both.
        button->interactable = button == btnPreSector ? !bshow : bshow;
        button->object->SetActive(button->interactable);
    }
    rectCostIcon->object->SetActive(bshow);
}

// What has faded out takes no touches either.
void UIUniverse::SetChildImgeCrossAlpha(Object& parent, float alpha, float seconds) {
    // Hidden children are included, or they would show up later with their old alpha. The parent
    // must have a CanvasGroup.
    for (const Ref<Graphic>& graphic : parent.GetAllInChildren<Graphic>(Hidden::Include))
        graphic->FadeTo(alpha, seconds);
    const Ref<CanvasGroup> group = parent.Get<CanvasGroup>();
    // Touches are cut off as soon as the fade begins, not when it ends.
    group->interactable = group->blocksTouches = alpha != 0;
}

// Flies to the selected sector. If she is there already, the map just closes and no move is
// requested. A guided flight is free and skips the price; any other needs known prices and may
// first offer to buy the missing food.
void UIUniverse::OnEntrance() {
    // The guide ends with this tap. Should the move fail, RealEntrance sets the flag again.
    const bool guided = std::exchange(bUniverseEventEnter, false);
    if (selectSector == WWWS()->nx_basic->id_sector) {
        Leave();
        return BBM()->MoveSector(selectSector);
    }
    if (guided) return RealEntrance(false, true);
    // The tap is spent on the question: once the prices are there she has to tap again.
    if (!PricesAreKnown()) return AskForPrices();  // Nobody flies without having seen the price.
    const Shared<SectorMoveRes>& cost = sector[selectSector - 1]->sectorMoveRes;
    const auto buyFood = IfAlive(this, [this](int) { RealEntrance(true, false); });
    // If no popup opens, the flight starts at once. Otherwise it waits for buyFood, which pays
    // with uranium.
    if (!GM()->ShowBuyResByUraniumPopup(cost ? cost->need_food_num : 0, 0, buyFood)) RealEntrance(false, false);
}

void UIUniverse::RealEntrance(bool uraniumMove, bool isFreeMove) {
    // The id is captured now, because selectSector may have changed when the reply comes. After a
    // failure only a free flight turns the guide back on; a paid one leaves the flag as it was.
    WWWS()->DoSectorMove(uraniumMove, selectSector, isFreeMove,
                         IfAlive(this, [this, id = selectSector](SectorMoveOutput& stocks) { ArriveIn(id, stocks); }),
                         IfAlive(this, [this, isFreeMove](const DefaultMsg&) { bUniverseEventEnter |= isFreeMove; }));
}

void UIUniverse::ArriveIn(int id_sector, const SectorMoveOutput& stocks) {
    levelOfPrices = -1;  // From there, all flights cost something else.
    if (GM()->home) {
        WWWS()->nx_basic->id_sector = id_sector;
        GM()->TakeStocks(stocks);
        GM()->SetHomeData(GM()->home);
    }
    BBM()->MoveSector(id_sector);
    if (const Ref<ChatScrollView> chat = Object::FindAnyOf<ChatScrollView>(Hidden::Include)) chat->EnterSectorChat();
    // The hold on the screen is captured so that it lives as long as the callback.
    const auto show = [this, hold = POPM()->HoldScreen()](ReqSectorNewOutput& objects) {
        GM()->ReceivedSectorNew(objects);
        GM()->uiSector->CentreOnMyShip();
        GM()->uiSector->InitSectorIcon();
        // The universe closes only here, after the new sector's objects have been taken over and
        // the view centred on her ship.
        Leave();
    };
    WWWS()->ReqSectorNew(IfAlive(this, show));  // If that is lost, the map asks again when she returns to it.
}

void UIUniverse::Leave() {
    GM()->uiSector->ShowSectorName();
    OnDetailModeOff();
    GM()->LeavePanel();
}

// Only sets up the flight. Init reads the flag to start the notices, and the swoop then goes to
// this centre and zoom instead of her own sector.
void UIUniverse::SetUniverseEventEnter() {
    bUniverseEventEnter = true;
    v2EventPos = kGuidedViewCentre;
    toEventZoom = kGuidedViewZoom;
}

// Each notice calls this again with its own index when done. With three lines the calls -1, 0 and
// 1 show notices 0, 1 and 2, and the call with 2 goes on to the zoom. Without lines the zoom comes
// at once.
void UIUniverse::ShowNoticeText(int shownIndex) {
    const int next = shownIndex + 1;
    if (next < lutUniverseEventDialog.Count()) {
        const Vec2 place =
            next < std::ssize(arrV2LogbookNotice) ? arrV2LogbookNotice[static_cast<size_t>(next)] : Vec2(0);
        return POPM()->OpenLogbookNoticePopup(next, Localized(lutUniverseEventDialog[next]->dialog_text), place,
                                              IfAlive(this, &UIUniverse::ShowNoticeText));
    }
    // Moves to the sector without selecting it yet; that happens in UniverseEvent1, after her tap.
    RestartRoutine(&UIUniverse::MoveAndZoom, kGuidedSector - 1);
    // The middle of the map view in this panel's coordinates, which is where the zoom brings the
    // sector.
    const Vec2 middle = object->ToLocal(scrollRect->object->Position());
    ClientEventManager::instance()->OpenTutorialTouchEffectPopup(E_ANCHOR::CENTER, middle,
                                                                 IfAlive(this, &UIUniverse::UniverseEvent1));
}

void UIUniverse::UniverseEvent1() {
    // Only hidden, since UniverseEvent2 opens the effect again for the entrance button.
    ClientEventManager::instance()->HideTutorialTouchEffectPopup();
    SelectSector(kGuidedSector);
    // She can go back or enter before this runs, so UniverseEvent2 checks both flags first.
    CallLater(1, [this] { UniverseEvent2(); });
}

void UIUniverse::UniverseEvent2() {
    if (!bDetailMode || !bUniverseEventEnter)  // The player has gone on without the guide.
        return ClientEventManager::instance()->GoneTutorialTouchEffectPopup();
    ClientEventManager::instance()->OpenTutorialTouchEffectPopup(E_ANCHOR::RIGHT_BOTTOM, kEntranceFromCorner,
                                                                 IfAlive(this, &UIUniverse::UniverseEvent3));
}

void UIUniverse::UniverseEvent3() {
    ClientEventManager::instance()->GoneTutorialTouchEffectPopup();
    // The guide's flag is still set here, so OnEntrance takes the free flight, unless she is in
    // that sector already.
    OnEntrance();
}
