// Chapter 2: the player drags two parts to where they have power. Chapter 3: she builds a second gun.
#include "base/construction/UIConstructionPanel.h"
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/PublicVar.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsSideInfo.h"
#include "popups/PopupManager.h"
#include "shared/PartKinds.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/PartsMoveAndSelect.h"

namespace {

constexpr int kStepMoveGun = 32, kStepMoveIronWorks = 34;
// Where the two parts drift, in cells from the command centre. The guides are drawn for these places.
constexpr glm::ivec2 kDriftingGun{-13, -11}, kDriftingIronWorks{-12, -3};
constexpr Vec2 kViewOfDriftingParts{-3, -5.2f};  // shows them and the ship between the buttons
constexpr float kSecondsToLookAway = 0.6f;
constexpr float kShareOfViewForHand = 0.5f;
constexpr float kSamePlace = 0.5f, kCloseToGoal = 3;  // cells

template <class Wanted>
Ref<PartsController> FindOwnPart(int kind, const Wanted& wanted) {
    for (PartsController& part : PartsManager::instance()->myShip->AllParts())
        if (part.kind_parts == kind && wanted(part)) return &part;
    return {};
}

Ref<PartsController> FindWithoutPower(int kind) {
    return FindOwnPart(kind, [](const PartsController& part) { return !part.bOnPower; });
}

bool HasRoomAt(PartsController& part, Vec3 way) {
    const Ref<PartsManager> ships = PartsManager::instance();
    const Box before = part.bounds;
    part.bounds.centre += way;
    const EPartsBatchState there = ships->CheckPartsOnBatchedGrid(*ships->myShip, part);
    part.bounds = before;
    return there == EPartsBatchState::edge;
}

// None for a part that has been moved since, or whose goal has been taken by another.
Ref<Object> ShowDragGuide(const char* guide, PartsController& part, glm::ivec2 drawnFor) {
    const Ref<PartsController> centre = PartsManager::instance()->GetMyCCPartsController();
    if (!centre) return {};
    const Parts &from = *centre->dataParts, &to = *part.dataParts;
    if (glm::ivec2(to.x - from.x, to.y - from.y) != drawnFor) return {};
    const Ref<Object> made = Instantiate(guide, PartsManager::instance()->objMyShip);
    made->SetLocalPosition(part.object->LocalPosition());
    const Vec3 way = made->FindByName("GuideGoal")->LocalPosition() - made->FindByName("GuideStart")->LocalPosition();
    if (HasRoomAt(part, way)) return made;
    made->DestroyNow();
    return {};
}

// A part that she lets go of beside its place goes there by itself. There is no room left for an arrow.
void LeadToGoal(Object& guide, const PartsController& part) {
    const Vec2 start = part.object->LocalPosition() + part.GetOddOffset() - guide.LocalPosition();
    const Vec2 way = Vec2(guide.FindByName("GuideGoal")->LocalPosition()) - start;
    PartsMoveAndReOder& mover = *part.m_partsmoveandreoder;
    if (glm::length(way) <= kCloseToGoal)
        return mover.MoveTheObject(part.object->Position() + Vec3(way, 0) + mover.m_vdiffmousegaandmeobject);
    const Ref<Object> arrows = guide.FindByName("GuideStart");
    arrows->SetLocalPosition(Vec3(start, 0));
    arrows->SetLocalAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))});
    for (const Ref<Object>& arrow : arrows->Children()) arrow->SetActive(arrow->LocalPosition().x < glm::length(way));
}

}  // namespace

void TutorialManager::PointAtDriftingPart(Ref<PartsController> part, Step next) {
    GM().MoveCamera(CoKeepInSight(part->object));
    PointInWorld(part->object, part->GetOddOffset(), next);
    tutorialTouchEffectPopup->objTouchImgAndtxt->SetActive(true);
}

// She may have left it anywhere, have looked away, or give the window another shape; a hand outside the screen could
// never be tapped.
Routine TutorialManager::CoKeepInSight(Ref<Object> target) {
    while (target) {
        Camera& camera = *Camera::Main();
        const Vec3 view = camera.object->Position();
        const Vec2 place = target->Position(), reach = Vec2(camera.Aspect(), 1) * camera.size * kShareOfViewForHand;
        camera.object->SetPosition({glm::clamp(Vec2(view), place - reach, place + reach), view.z});
        co_await FixedStep{};
    }
}

// The home screen itself sees to it that she can touch nothing else.
void TutorialManager::LetPlayerDrag(Ref<PartsController> part) {
    SetBlocker(false);
    DestroyEffectPopup();
    GM().DropSelection();
    GM().SelectParts(part, false);
    GM().CancelCameraMove();  // Its goal has to stay in sight too.
    GM().m_cameramoveandzoom->PowerSelectParts(part);
}

void TutorialManager::Tutorial31() {
    Enter(31);
    GM().MoveCamera(CoLookAt(kViewOfDriftingParts));
    OpenDialogPopup(4, listLutDialog4);
}

Routine TutorialManager::CoLookAt(Vec2 place) {
    Object& camera = *Camera::Main()->object;
    const Vec3 from = camera.Position(), to(place, from.z);
    for (float time = 0; time < kSecondsToLookAway; time += FixedStep::kLength) {
        camera.SetPosition(Lerp(from, to, time / kSecondsToLookAway));
        co_await FixedStep{};
    }
}

int TutorialManager::KindToMove() {
    return PublicVar::tutoIdx == kStepMoveGun         ? ATK_large_vulcan
           : PublicVar::tutoIdx == kStepMoveIronWorks ? PD_iron
                                                      : 0;
}

// She may let go of it too early. The hand only shows the way from where the part was, the arrows from anywhere.
void TutorialManager::PartReleased(const PartsController& part) {
    if (part.kind_parts != KindToMove()) return;
    for (const Ref<Object>& guide : {instance()->objTutorialGreenParts, instance()->objTutorialGreenParts2}) {
        if (!guide) continue;
        const bool isThere = glm::distance(guide->LocalPosition(), part.object->LocalPosition()) <= kSamePlace;
        guide->FindByName("Hand")->SetActive(isThere);
        LeadToGoal(*guide, part);
    }
}

// While the iron works are moved no other part can be, so one that lies without power doesn't hold her up.
void TutorialManager::PartDropped(const PartsController& part, bool allPowered) {
    if (part.kind_parts != KindToMove()) return;
    if (!part.bOnPower) return PopupManager::instance()->OpenNoticePopup("STRKEY#ERR#MORE#POWER", false, {}, true);
    if (allPowered || PublicVar::tutoIdx == kStepMoveIronWorks) instance()->Tutorial38();
    else instance()->Tutorial34();
}

void TutorialManager::Tutorial32() {
    Enter(kStepMoveGun);
    SetBlocker(false);
    GM().PM()->CheckPartsPower(*GM().PM()->myShip);
    pcVulcan = FindWithoutPower(ATK_large_vulcan);
    if (pcVulcan) PointAtDriftingPart(pcVulcan, &TutorialManager::Tutorial33);
    else Tutorial34();
}

void TutorialManager::Tutorial33() {
    LetPlayerDrag(pcVulcan);
    GM().WWWS()->SendEventSingular("Vulcan Move");
    if (!objTutorialGreenParts)
        objTutorialGreenParts = ShowDragGuide("Prefabs/TutorialGreenParts", *pcVulcan, kDriftingGun);
}

void TutorialManager::Tutorial34() {
    Enter(kStepMoveIronWorks);
    if (objTutorialGreenParts) objTutorialGreenParts->Destroy();
    pcVulcan = nullptr;
    GM().UnSelectParts();
    pcIron = FindWithoutPower(PD_iron);
    if (pcIron) PointAtDriftingPart(pcIron, &TutorialManager::Tutorial35);
    else Tutorial38();
}

void TutorialManager::Tutorial35() {
    if (!pcIron) return BeginChapterAgain();  // The ship was built anew, since the gun's move was refused.
    LetPlayerDrag(pcIron);
    if (!objTutorialGreenParts2)
        objTutorialGreenParts2 = ShowDragGuide("Prefabs/TutorialGreenParts2", *pcIron, kDriftingIronWorks);
}

void TutorialManager::Tutorial38() {
    Enter(38);
    for (const Ref<Object>& guide : {objTutorialGreenParts, objTutorialGreenParts2})
        if (guide) guide->Destroy();
    pcVulcan = pcIron = nullptr;
    ClickBlock();
    EndChapter([this](DoTutorialStepOutput&) { Tutorial39(); });
}

void TutorialManager::Tutorial39() {
    GM().DropSelection();
    GM().MoveCamera(CoLookAt(GM().HomeViewPlace(Camera::Main()->size)));  // No part drifts any more.
    After(1, &TutorialManager::CheckStep);
}

void TutorialManager::Tutorial41() {
    Enter(41);
    OpenDialogPopup(5, listLutDialog5);
}

void TutorialManager::Tutorial42() {
    Enter(42);
    ClickBlock();
    // An earlier run has bought the gun. There may be neither room nor stocks for one more.
    const auto isBeingBuilt = [](const PartsController& gun) { return gun.dataParts->level == 0; };
    if (const Ref<PartsController> gun = FindOwnPart(ATK_large_vulcan, isBeingBuilt)) return Tutorial413(gun);
    if (GM().PM()->GetCountOfBuildedParts(ATK_large_vulcan) > 1) return Tutorial416();
    GM().uiMain->ShowMenu();
    After(0.5f, &TutorialManager::Tutorial42Half);
}

void TutorialManager::Tutorial42Half() { PointAt(GM().uiMain->m_btn_construction, &TutorialManager::Tutorial43); }

void TutorialManager::Tutorial43() {
    Enter(43);
    GM().OpenConstruction(EConstructPage::none, EConstructTap::none);
    GM().WWWS()->SendEventSingular("Menu Construction");
    After(1, &TutorialManager::Tutorial44);
}

void TutorialManager::Tutorial44() { PointAt(GM().uiConstruction->btnConstruction, &TutorialManager::Tutorial45); }

void TutorialManager::Tutorial45() {
    GM().uiConstruction->OnConstructionPop();
    After(0.5f, &TutorialManager::Tutorial46);
}

void TutorialManager::Tutorial46() {
    PointAt(GM().uiConstruction->arrBtnTap[static_cast<int>(EConstructTap::attak)], &TutorialManager::Tutorial47);
}

void TutorialManager::Tutorial47() {
    GM().uiConstruction->OnRadioButtonTap(EConstructTap::attak);
    After(0.5f, &TutorialManager::Tutorial48);
}

void TutorialManager::Tutorial48() { PointAt(GM().uiConstruction->listItemShop.at(0), &TutorialManager::Tutorial49); }

void TutorialManager::Tutorial49() {
    GM().uiConstruction->TutorialLargeVulcanSelect();
    After(0.5f, &TutorialManager::Tutorial410);
}

void TutorialManager::Tutorial410() { PointAt(GM().uiConstruction->m_btn_detail_buy, &TutorialManager::Tutorial411); }

void TutorialManager::Tutorial411() {
    Enter(411);
    GM().uiConstruction->OnConstructionBuy();
    PointAt(GM().uiPartsSideInfo->btnOk, &TutorialManager::Tutorial412);
}

void TutorialManager::Tutorial412() {
    Enter(kBuysPart);
    GM().OnBuyParts();
    GM().WWWS()->SendEventSingular("Vulcan Install");
    GM().WWWS()->SendEventSingular("Vulcan made");
}

void TutorialManager::Tutorial413(Ref<PartsController> tempPc) {
    Enter(413);
    buyPcID = tempPc->dataParts->id_parts;
    GM().SelectParts(tempPc, false);
    After(0.8f, &TutorialManager::Tutorial414);
}

void TutorialManager::Tutorial414() { PointAtPartsMenu(&TutorialManager::Tutorial415); }

void TutorialManager::Tutorial415() {
    Enter(kFinishesPart);
    GM().FinishPartsNow(buyPcID, 0);
}

void TutorialManager::Tutorial416() {
    Enter(416);
    ClickBlock();
    EndChapter([this](DoTutorialStepOutput&) { Tutorial417(); });
}

void TutorialManager::Tutorial417() { After(0.1f, &TutorialManager::CheckStep); }
