// The map's set-up, its pool of icons, and the ways to other screens.
#include "map/UISector.h"

#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/widgets/TextGrid.h"
#include "core/widgets/UIButton.h"
#include "core/widgets/UICursor.h"
#include "engine/drawing/Camera.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "game/home/UIMainSideBtn.h"
#include "game/home/UIPopTitlePanel.h"
#include "map/MapSpace.h"
#include "map/PortalEffectObject.h"
#include "map/SectorManager.h"
#include "map/SubUISectorSideInfoLeft.h"
#include "map/SubUISectorSideInfoRight.h"
#include "map/UISectorDummyIcon.h"
#include "map/UISectorIcon.h"
#include "map/universe/UIUniverse.h"
#include "market/UIBlackMarketPanel.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "social/guild/UIGuild.h"

template struct Registered<UISector>;

namespace {

constexpr const char* kMyShipIconTag = "MyShipIcon";
// Passed as the layer size when the object list is empty, so that AssignIcon is never handed a
// divisor of 0.
constexpr int kIconsPerLayerOfEmptyMap = 80;
constexpr float kNameAlphaPerZoom = 4;
constexpr float kReturnSeconds = 0.5f;
constexpr float kBlinkAlphaStep = 0.05f, kBlinkStepSeconds = 0.01f;

// The tutorial has its own monster, which no list of the server holds.
constexpr int kTutorialMonsterId = 801;
constexpr glm::ivec2 kTutorialMonsterPlace{1640, 2000};

// A guild id of 0 or less counts as having no guild and gets a notice instead of the page. The
// selected wave is cleared before the page opens, so none carries over from an earlier visit.
void OpenRaidPage() {
    const Ref<GuildManager> guild = GuildManager::instance();
    if (guild->id_guild <= 0) return PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#DONOTTRYRAID"), false);
    guild->selectRaidWave = nullptr;
    GameManager::instance()->OpenGuild(EGuildUIPage::battle);
}

}  // namespace

UISector::UISector() = default;

// May run again on the same screen: the icon pool and the dots are made once and kept, while the
// waiting pan, the food cost and detail mode start afresh. The zoom is applied again as it was
// left.
void UISector::Init() {
    imgBlockSectorTouch->SetActive(false);
    rectContents->size = {PublicVar::mapSizeW, PublicVar::mapSizeH};
    canvas = GM()->canvasMain->Get<Canvas>();
    rectCanvas = canvas->object->rect;
    BindButtons();
    if (arrSectorIcon.empty()) MakePools();
    scrollPosX = scrollPosY = 0;
    ScaleContents(currentScale);
    MakeGrid();
    object->Get<CanvasGroup>()->alpha = 0;
    needBattleFood = 0;
    CloseDetailAtOnce();
}

void UISector::BindButtons() {
    Utills::AddButtonEvent(btnUniverse, [this] { OnUniverse(); });
    Utills::AddButtonEvent(btnShip, [this] { OnShip(); });
    Utills::AddButtonEvent(btnBack, [this] { GM()->OnBack(); });
    Utills::AddButtonEvent(btnBlackMarket->GetBtn(),
                           [this] { GM()->OpenBlackMarket(EBlackMenu::eNone, EBlackTap::ePack); });
    Utills::AddButtonEvent(btnShort2, [this] { ShowEquipItem(); });
    Utills::AddButtonEvent(btnWormhole, OpenRaidPage);
    btnBackground->SetHandler([this] { LeaveDetailByTap(); });
}

void UISector::MakePools() {
    for (int i = 0; i < decorationCount; ++i)
        arrSectorDummyIcon.push_back(Instantiate(decorationPattern, decorationPattern->object->Parent()));
    for (int i = 0; i < iconCount; ++i) {
        arrSectorIcon.push_back(Instantiate(iconPattern, iconPattern->object->Parent()));
        // The name tags move to one common parent, so they are no longer children of their icons
        // and have to be placed separately.
        arrSectorIcon.back()->uiSector = this;
        arrSectorIcon.back()->nameTag->object->SetParent(objTags, false);
    }
    // AssignIcon knows the ship by this tag, not by its index. With 128 icons the ship is index
    // 127, which leaves 0 to 126 for objects. The pool must therefore hold at least one icon.
    arrSectorIcon.back()->object->tag = kMyShipIconTag;
}

// The dots cover the screen only; those that a pan pushes out at one side come back at the other.
void UISector::MakeGrid() {
    const Vec2 gap(diffdotx, diffdoty), screen(PublicVar::originMapW, PublicVar::originMapH);
    // Dividing by minScale covers the widest view. With a gap of 120, minScale 1 and a screen 1280
    // wide, 640 / 120 floors to 5, so the reach is 5.5 * 120 = 660: twelve columns, symmetric
    // about the centre. Together with one more gap they span 1440, more than the screen, which
    // leaves room for a dot to change sides.
    const Vec2 reach = (glm::floor(screen / minScale * 0.5f / gap) + 0.5f) * gap;
    dotStartPosX = kMapCentre.x - reach.x;
    dotEndPosX = kMapCentre.x + reach.x;
    dotStartPosY = kMapCentre.y - reach.y;
    dotEndPosY = kMapCentre.y + reach.y;
    // The bounds are worked out on each call, but dots that exist already are kept.
    if (!listRectDot.empty()) return;
    for (float x = dotStartPosX; x <= dotEndPosX; x += diffdotx) {
        for (float y = dotStartPosY; y <= dotEndPosY; y += diffdoty) {
            const Ref<Image> dot = Instantiate(rectDotImg, rectDotImg->object->Parent());
            listRectDot.push_back(dot);
            // The number joins both coordinates: x 1200 and y 900 give 12000900.
            dot->object->name = Concat("dot #", listRectDot.size(), " / ", ToInt(x) * 10000 + ToInt(y));
            dot->object->rect->at = {x, y};
            dot->object->SetActive(true);
        }
    }
}

// Deals the current object list out to the icon pool again. What the icons held before is compared
// with the new list first, because AssignIcon overwrites it; colonies and quest cursors are
// cleared first, because the loop over the icons fills them again.
void UISector::InitSectorIcon(bool keepsTarget) {
    if (arrSectorIcon.empty()) return;  // The home data have not come yet.
    // While the button blinks, its visibility is left to the blinking.
    if (!bUniverseBtnCo) btnUniverse->object->SetActive(GM()->home->is_able_universe_enter > 0);
    btnWormhole->object->SetActive(true);
    if (!keepsTarget) EndDetailMode(false);
    ListMyColonyIcon.clear();
    InitDummyObject();

    myShipCursor->SetName("STRKEY#SECTOR#NAME#MYSHIP ");
    for (const Ref<UICursor>& cursor : listQuestCursor) {
        cursor->SetUISectorIcon({}, PublicVar::colorDefaultWhite);
        cursor->SetAlpha(0);
        cursor->object->SetActive(false);
    }

    // While the player watches, whoever leaves the sector or joins it passes through a portal.
    const SectorManager::Objects& objects = STM()->listSectorObj;
    // The exchange comes first in the condition, so iconsSector is updated even when the map is
    // hidden. After a change of sector the two values differ, and the whole new population appears
    // without portals.
    const bool watched = std::exchange(iconsSector, STM()->mySectorID) == STM()->mySectorID && Shown() && !bDetailMode;
    std::set<int> stayed;
    for (const Ref<UISectorIcon>& icon : arrSectorIcon) {
        // The ship and the tutorial monster are not in the server's list and would otherwise look
        // as if they had left.
        if (!watched || !icon->sectorObject || icon == mySectorIcon || icon == sectorIconTutorialMonster) continue;
        const int key = icon->sectorObject->id_sector_object;
        // Objects are matched by id, not by pointer or by icon: the same object may sit at another
        // index in the new list.
        if (std::ranges::any_of(objects, [key](const auto& obj) { return obj->id_sector_object == key; }))
            stayed.insert(key);
        else if (icon->sectorObject != STM()->battleObject) SendThroughPortal(*icon);
    }

    // Rounds up, so that the layers can take all objects. 45 objects in 2 layers give 23 per
    // layer: indices 0 to 22 go to layer 1, and 23 to 44 to layer 2.
    const int perLayer = (objects.Count() + totalLayerCount - 1) / totalLayerCount;
    for (int index = 0; index < arrSectorIcon.Count(); ++index) {
        const Ref<UISectorIcon> icon = arrSectorIcon[index];
        AssignIcon(index, perLayer > 0 ? perLayer : kIconsPerLayerOfEmptyMap);
        AddQuestCursor(icon);
        const int key = icon->sectorObject ? icon->sectorObject->id_sector_object : 0;
        // An arrival needs at least one object that stayed, or a full replacement of the list
        // would open a portal for each icon. Keys of 0 or less, such as the tutorial monster's -1,
        // never count as arrivals.
        if (stayed.empty() || key <= 0 || stayed.contains(key) || !icon->IsInSight()) continue;
        if (const Ref<PortalEffectObject> portal = MakePortal(ResManager::portalShowEffectObject))
            portal->ShowSectorIconEffect(icon, {});
    }
    // Has to follow the loop, since the target may now be drawn by another icon.
    FindTargetAgain();
    // A refresh during an attack must not lose the id that RealAttack has stored.
    if (!GM()->bAttackOnItsWay) PublicVar::nBattleObjectid = 0;
    MoveObject();
}

// Decides what one icon draws: the ship first, then a listed object, then the tutorial monster,
// otherwise nothing. Since the ship is tested first, a long object list can't take its icon.
void UISector::AssignIcon(int index, int objectsPerLayer) {
    const Ref<UISectorIcon> icon = arrSectorIcon[index];
    const SectorManager::Objects& objects = STM()->listSectorObj;
    // The badge belongs to the icon's previous object, so it goes before the icon gets a new role.
    if (icon->uiNpcIcon) icon->uiNpcIcon->object->DestroyNow();
    if (icon->object->tag == kMyShipIconTag) {
        mySectorIcon = icon;
        icon->SetMyShip();
        icon->SetAlpha(1);
    } else if (index < objects.Count() && objects[index]->id_sector_object != 0) {
        const Shared<SectorObject>& obj = objects[index];
        if (obj->object_type == OBJ_colony && obj->id_have_user == WWWS()->id_user) ListMyColonyIcon.push_back(icon);
        // An object with id 0 never gets here and is treated as an empty slot. The minimum keeps
        // the layer within totalLayerCount.
        icon->SetSectorObejct(obj, std::min(totalLayerCount, index / objectsPerLayer + 1));
    } else if (PublicVar::tutoIdx >= TutorialManager::kOpensMap && PublicVar::tutoIdx <= TutorialManager::kFights &&
               index == arrSectorIcon.Count() - 2) {
        // The monster takes the last icon before the ship's, and only if no listed object has
        // claimed it.
        ShowTutorialMonster(*icon);
    } else {
        icon->SetGone();
    }
}

void UISector::ShowTutorialMonster(UISectorIcon& icon) {
    const auto monster = Make<SectorObject>();
    // A negative id keeps it out of the portal logic, which skips keys of 0 or less.
    monster->id_sector_object = -1;
    monster->id_object = kTutorialMonsterId;
    monster->object_type = OBJ_monster;
    monster->object_name = Localized("STRKEY#MONSTERNAME");
    monster->object_level = monster->sub_type = 1;
    monster->first_x = kTutorialMonsterPlace.x;
    monster->first_y = kTutorialMonsterPlace.y;
    // In the top layer ParallaxOf gives 1, so the monster follows the whole pan; with the default
    // rate, layer 1 follows only 0.7 of it.
    icon.SetSectorObejct(monster, totalLayerCount);
    sectorIconTutorialMonster = &icon;
    // At the later steps a new layout brings the monster back without calling this again.
    if (PublicVar::tutoIdx == TutorialManager::kOpensMap) TutorialManager::instance()->Tutorial54();
}

// Returns null when nothing could be instantiated, so callers test the result. Portals that were
// made are also kept in listPortal.
Ref<PortalEffectObject> UISector::MakePortal(const char* path) {
    const Ref<PortalEffectObject> portal = Instantiate<PortalEffectObject>(path, rectContents->object);
    if (portal) listPortal.push_back(portal);
    return portal;
}

// The effect is given the icon before SetGone takes it off the map. Out of sight the icon goes
// without one.
void UISector::SendThroughPortal(UISectorIcon& icon) {
    if (icon.IsInSight())
        if (const Ref<PortalEffectObject> portal = MakePortal(ResManager::portalHideEffectObject))
            portal->HideSectorIconEffect(&icon, {});
    icon.SetGone();
}

void UISector::InitDummyObject() {
    const int sector = WWWS()->nx_basic->id_sector;
    // The decorations depend on the sector alone, so a refresh within the same sector leaves them
    // as they are.
    if (std::exchange(lastDummySector, sector) == sector) return;
    List<ESectorDummyKind> kinds;
    // Counts become a flat list of kinds: 2, 0, 3 yields kinds 0, 0, 2, 2, 2 for the first five
    // decorations. A sector without an entry hides them all, and kinds beyond the pool are
    // dropped. A count must not be negative, because it is cast to an unsigned size.
    if (const std::array<int, 6>* counts = PublicVar::dicSectorDummy().Find(sector))
        for (size_t kind = 0; kind < counts->size(); ++kind)
            kinds.insert(kinds.end(), static_cast<size_t>((*counts)[kind]), static_cast<ESectorDummyKind>(kind));
    for (size_t i = 0; i < arrSectorDummyIcon.size(); ++i) {
        if (i < kinds.size()) arrSectorDummyIcon[i]->SettingDummyObject(kinds[i]);
        arrSectorDummyIcon[i]->object->SetActive(i < kinds.size());
    }
}

void UISector::StartMoveSectorObject() {
    for (const Ref<UISectorIcon>& icon : arrSectorIcon)
        if (icon->bUsed) icon->SectorIconTimerStartCoroutine();
}

void UISector::StartSectorObjCoroutine() {
    AddPanToObjects({scrollPosX, scrollPosY});
    if (mySectorIcon) mySectorIcon->SectorIconTimerStartCoroutine();
}

// The way home zooms out the map alone, and the back key leaves it as it is.
void UISector::SetCameraDefaultSize() { currentScale = rectContents->object->LocalScale().x; }

void UISector::ShowSectorName() {
    if (GM()->IsOnTop(this)) GM()->uiPoptitle->SetTitle(RESM()->GetSectorName(WWWS()->nx_basic->id_sector));
}

float UISector::AlphaByZoom() const {
    // With the threshold at 1.5, a zoom of 1.6 gives 4 * 0.1 = 0.4, and from 1.75 on names are
    // fully visible.
    return showSectorNameZoom == 0 ? 1 : Clamp01(kNameAlphaPerZoom * (currentScale - showSectorNameZoom));
}

void UISector::ForcedSectorIcon(int pvp_flag) {
    // The icons are searched after the delay, so a layout made in the meantime counts. The first
    // match is selected; without one nothing happens.
    CallLater(0.2f, [this, pvp_flag] {
        for (const Ref<UISectorIcon>& icon : arrSectorIcon)
            if (icon->bUsed && icon->sectorObject->pvp_flag == pvp_flag) return icon->OnSelectObject();
    });
}

void UISector::AncientArchivesHide() {
    for (const Ref<UISectorIcon>& icon : arrSectorIcon) {
        if (!icon->sectorObject || icon->sectorObject->pvp_flag != NAMED_archives) continue;
        STM()->RemoveSectorObject(icon->sectorObject);  // or they would come back when the map is laid out again
        return icon->object->SetActive(false);
    }
}

void UISector::OpenPopAnimation(Action action) {
    UIBase::OpenPopAnimation(std::move(action));
    const auto opened = [this] { StartRoutine(&UISector::CoAfterOpening); };
    // Reading the flag also clears it, so a single opening after a battle gets the short
    // animation. That path leaves the pan alone.
    if (std::exchange(GM()->bEndBattleAndOpenSector, false))
        return PlayOpening({EUiAnimation::sector_show_short}, opened);
    // She may have left it while her ship was out of sight. The sky, which is seen from home, stays as it is.
    if (mySectorIcon) AddPanToObjects(kMapCentre - mySectorIcon->rectTransform->at);
    PlayOpening({EUiAnimation::main_hide_sector, EUiAnimation::sector_show}, opened);
}

// Carries out one pending wish by rank: an object to select, then colony management, then the
// universe. Each flag is cleared as it is read, while a wish outranked this time stays set for a
// later opening.
Routine UISector::CoAfterOpening() {
    co_await Seconds{0.1f};
    if (showObjectId >= 1) {
        const int wanted = std::exchange(showObjectId, -1);
        for (const Ref<UISectorIcon>& icon : arrSectorIcon)
            if (icon->object->Active() && icon->sectorObject && icon->sectorObject->id_sector_object == wanted)
                icon->OnSelectObject();
    } else if (std::exchange(bShowColonyManageMent, false)) {
        GM()->uiMainSideBtn->OnColony();
    } else if (std::exchange(bShowUniverse, false) || GM()->uiUniverse->showSectorId > 0) {
        OnUniverse();
    }
    co_await Seconds{0.2f};
    // Touches are let through only after the wish has been handled, 0.3 seconds after the start.
    imgBlockSectorTouch->SetActive(false);
}

void UISector::ClosePopAnimation(Action action) {
    UIBase::ClosePopAnimation(std::move(action));
    GM()->EndSectorScaleMyShip(1, {});
    PlayClosing({EUiAnimation::sector_hide, EUiAnimation::main_show_sector});
}

void UISector::RefreshPanel() {
    resTextList.Refresh();
    if (bDetailMode) ShowMapButtons(false);  // A panel that has closed above the target brought the side buttons back.
}

// When the universe hid the map while a target's view was coming up, that view's routines have stopped halfway.
void UISector::OnEnable() {
    if (bDetailMode && bDetailModeAnimationIng) CancelTarget();
}

// Routines end with the screen, so nothing may go on waiting for them.
void UISector::OnDisable() {
    // These flags are normally cleared by input or by a routine's last steps. Left set,
    // bMyShipMoving alone would make OnShip ignore its button.
    bTouchStart = bMoved = bTouchChat = bZoom = bMyShipMoving = false;
    // A blink cut off halfway would leave the button partly transparent.
    if (bUniverseBtnCo) btnUniverse->object->Get<CanvasGroup>()->alpha = 1;
    targetComes.reset();
    // Detail mode is kept, so that a view hidden by another screen can return; OnEnable deals with
    // one that was still coming up.
    if (!bDetailMode) CloseDetailAtOnce();
}

void UISector::ShowUniverseBtn() {
    // Set before anything else, because InitSectorIcon leaves the button alone while it is true.
    bUniverseBtnCo = true;
    btnUniverse->object->SetActive(true);
    RestartRoutine(&UISector::CoBlinkUniverseBtn);
    GM()->home->is_able_universe_enter = 1;
}

Routine UISector::CoBlinkUniverseBtn() {
    const Ref<CanvasGroup> button = btnUniverse->object->Get<CanvasGroup>();
    button->alpha = 0;
    // An odd number of fades ends visible: in, out, in, out, in. With steps of 0.05 every 0.01
    // seconds, each takes about 0.2 seconds.
    for (int fade = 0; fade < 5; ++fade) {
        const float goal = fade % 2 == 0 ? 1.0f : 0.0f;
        // The exact comparison relies on MoveTowards returning the goal itself once it is within
        // one step.
        while (button->alpha != goal) {
            co_await Seconds{kBlinkStepSeconds};
            button->alpha = MoveTowards(button->alpha, goal, kBlinkAlphaStep);
        }
    }
    bUniverseBtnCo = false;
}

void UISector::OnUniverse() {
    // Stopping the blink first keeps it from overwriting the alpha that is set next.
    StopRoutine(&UISector::CoBlinkUniverseBtn);
    btnUniverse->object->Get<CanvasGroup>()->alpha = 1;
    HideCursor();
    EndDetailMode(false);
    GM()->OpenUniverse();
}

// In detail mode the button only returns to the map; otherwise it starts the way home, and presses
// during that trip are ignored.
void UISector::OnShip() {
    if (bDetailMode) return EndDetailMode(true);
    if (bMyShipMoving) return;
    RestartRoutine(&UISector::MoveMyShipCenterPos);
    // Releases the flag after the length of the trip, even if the routine has not reached its end.
    CallLater(kReturnSeconds, [this] { InvokeMyShipMoving(); });
}

// Brings the ship to the centre and the zoom to 1 together, then leaves the map.
Routine UISector::MoveMyShipCenterPos() {
    bMyShipMoving = true;
    // Otherwise a glide still under way would pan against the return.
    scrollvelocity = 0;
    const Vec2 way = mySectorIcon ? kMapCentre - mySectorIcon->rectTransform->at : Vec2(0);
    const float firstScale = rectContents->object->LocalScale().x;
    // A ship less than one unit off on both axes counts as centred, and the animation is skipped.
    float done = std::abs(way.x) < 1 && std::abs(way.y) < 1 ? 1.0f : 0.0f;
    while (done < 1) {
        co_await FixedStep{};
        // Capping the last share makes the shares add up to 1, so the pans add up to the whole
        // way. A fixed step of 0.02 seconds would give shares of 0.04, or 25 steps.
        const float share = std::min(FixedStep::kLength / kReturnSeconds, 1 - done);
        done = MoveTowards(done, 1.0f, share);
        ScaleContents(Lerp(firstScale, 1.0f, done));
        Pan(way * share);
    }
    // Needed when the loop was skipped while the map was still zoomed; the next line removes
    // rounding left over from the many small pans.
    ScaleContents(1);
    if (mySectorIcon) mySectorIcon->rectTransform->at = kMapCentre;
    MoveObject();
    bMyShipMoving = false;
    HideCursor();
    Camera::Main()->object->SetPosition({PM()->fLastDiffX, PM()->fLastDiffY, -10});
    GM()->LeavePanel();
}
