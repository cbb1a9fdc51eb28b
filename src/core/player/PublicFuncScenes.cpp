// Moves between screens. A battle lies on top of the game screen, which keeps quiet until it returns.
#include "base/robots/ConstructToolParent.h"
#include "base/robots/ConstructionShipController.h"
#include "battle/BattleManager.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/ShowIfThere.h"
#include "core/player/PublicFunc.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Screens.h"
#include "game/GameManager.h"
#include "game/home/CargoAD.h"
#include "game/home/KivAD.h"
#include "map/SectorManager.h"
#include "map/colonies/ColonyPdShip.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/SectorObject.h"
#include "ship/HomeZoom.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"
#include "ship/ShipData.h"
#include "ship/UITouchPop.h"
#include "weapons/DmgHudTextManager.h"
#include "weapons/EffectPoolManager.h"
#include "weapons/MissilePoolManager.h"
#include "weapons/SkyBoxMovement.h"

namespace {

constexpr const char *kBattle = "BattleScene", *kBridge = "LoadingScene";
constexpr float kHomeCameraSize = 24;
// Colony ships are moved here during a battle instead of being destroyed.
constexpr Vec3 kOutOfSight{5000, 5000, 0};

// How the fingers move the camera.
struct Reach {
    float slowestScroll, mostZoom;
};
constexpr Reach kBattleReach{100, 5};
constexpr float kHomeSlowestScroll = 5;

void SetReach(const Reach& reach) {
    const Ref<PartsMoveAndSelect> camera = GameManager::instance()->m_cameramoveandzoom;
    camera->minimumscrollvelocity = reach.slowestScroll;
    camera->maxZoomRate = reach.mostZoom;
    camera->SetMinMaxOrtherSize();
}

// Clears the home screen of what would show through or react under a battle; AddScene calls it
// before loading starts.
void ClearHomeView() {
    const Ref<PartsManager> ships = PartsManager::instance();
    ships->DestroyLegnedShip();
    ships->ReSetMyShip();
    ships->OnDestroyEnemyShip();  // of a battle that was left a moment ago
    // The list is emptied before the walk, so whatever touches listTouchPop while a bubble is
    // destroyed does not alter the list being walked.
    for (const Ref<UITouchPop>& bubble : std::exchange(ships->listTouchPop, {}))
        if (bubble) bubble->object->DestroyNow();
    const Ref<GameManager> game = GameManager::instance();
    for (const Ref<ConstructToolParent>& tools : std::exchange(game->listConstructToolParent, {}))
        if (tools) tools->DestroyNow();
    ShowIfThere(game->kivAD, false);
    ShowIfThere(game->constructionShip, false);
    ShowIfThere(game->cargoAD, false);
}

// Must run while the battle screen is still loaded; UnloadScene calls it first for that reason.
// Either ship may be missing.
void ClearBattle() {
    MissilePoolManager::instance()->RemoveAllMissile();
    EffectPoolManager::instance()->RemoveAllEffect();
    const Ref<PartsManager> ships = PartsManager::instance();
    for (const Shared<ShipData>& ship : {ships->myShip, ships->enemyShip})
        if (ship) ship->RemoveAllItct();
    DmgHudTextManager::instance()->RemoveAllHudText();
    for (const Ref<UITouchPop>& bubble : std::exchange(ships->listTouchPop, {}))
        if (bubble) bubble->object->Destroy();
}

// False when the ships could not be put back; the player then logs in again.
bool RestoreShips() {
    try {
        const Ref<PartsManager> ships = PartsManager::instance();
        ships->ReSetMyShip();
        ships->OnDestroyEnemyShip();
        ships->ReSetReqPartsMyShip();
        // The panel hidden by UnloadScene comes back only after the ships have been restored; on a
        // failure it is not shown by this path.
        GameManager::instance()->uiPanel->SetActive(true);
        return true;
    } catch (const std::exception& failure) {
        // The failure goes to the server's log before the new login begins.
        WWWServer::instance()->DoLogging(0, Concat("AFTER BATTLE ERROR SECTION3 : ", failure.what()));
        WWWServer::instance()->ReLogin();
        return false;
    }
}

// Runs as the callback of the loading popup that UnloadScene opens. If the ships fail, the rest is
// skipped, because a new login is already on its way.
void AfterBattle() {
    if (!RestoreShips()) return;
    const Ref<GameManager> game = GameManager::instance();
    game->InitGameScene();
    Camera::Main()->size = kHomeCameraSize;
    const Shared<SectorObject> target = SectorManager::instance()->battleObject;
    // Raids are left out, and so is a return without a target.
    if (target && target->object_type != OBJ_raid) BlackBoxManager::instance()->BattleEnter();
    // Stands last: a change missed during the battle is made good by logging in again.
    if (WWWServer::instance()->bMissedChange) WWWServer::instance()->ReLogin();
}

}  // namespace

// Only the direct way returns a load to wait for. By way of the bridge the result is null, so
// callers must test it.
Shared<ScreenLoad> PublicFunc::MoveScene(const std::string& sceneName, bool bLoadingScene) {
    if (!bLoadingScene) return Screens::Load(sceneName);
    // Set before the bridge loads, so that the name of the goal is in place when that screen
    // starts.
    PublicVar::NEXT_SCENE = sceneName;
    Screens::Load(kBridge);
    return {};
}

Shared<ScreenLoad> PublicFunc::ReLoadScene() {
    RTLOG::CLOGN("NOW SCENE ", Screens::Active());
    PopupManager::instance()->OpenEffectLoadingPopup(false, false, 0);
    return Screens::Load(Screens::Active());
}

// Lays a screen over the game without unloading it. The home view is cleared and the sky put
// straight first; CoAddScene then waits for the load and hides the rest.
Shared<ScreenLoad> PublicFunc::AddScene(const std::string& sceneName) {
    ClearHomeView();
    // Other screens can be laid on top too, so the flag goes by the name; UnloadScene takes it
    // back by the same test.
    if (sceneName == kBattle) bBattleIng = true;
    Object& sky = *GameManager::instance()->skyBox->object;
    sky.SetPosition(Vec3(0));
    sky.SetAngles(Vec3(0));
    const Shared<ScreenLoad> load = Screens::LoadOnTop(sceneName);
    StartRoutine(&PublicFunc::CoAddScene, load);
    return load;
}

// The load is taken by value, because the routine goes on after AddScene has returned and a
// reference could outlive its object.
Routine PublicFunc::CoAddScene(Shared<ScreenLoad> load) {
    SetReach(kBattleReach);
    while (!load->Done()) co_await FixedStep{};
    if (!GameManager::IsCreate()) co_return;  // A new login has come first.
    const Ref<GameManager> game = GameManager::instance();
    // The game screen stays visible until the load is done, and only then are its ships and panels
    // put out of the way.
    for (const Ref<ColonyPdShip>& ship : game->listColonyPDShip)
        if (ship) ship->SetColonyPos(kOutOfSight.x, kOutOfSight.y, kOutOfSight.z);
    ShowIfThere(game->objCantTouchImage, false);
    ShowIfThere(game->uiPanel, false);
    PopupManager::instance()->OpenEffectLoadingPopup(false, true, 0);
}

// Undoes AddScene: camera first, then the battle's objects, the flag and the canvases, and last
// the screen itself. The ships return in AfterBattle, behind the loading popup.
void PublicFunc::UnloadScene(const std::string& sceneName) {
    // The home zoom is asked for each time instead of standing as a constant like kBattleReach.
    SetReach({kHomeSlowestScroll, WidestHomeZoomRate()});
    ClearBattle();
    if (sceneName == kBattle) bBattleIng = false;
    // The battle manager may not exist, so the canvas is hidden only if there is one.
    if (const Ref<BattleManager> battle = BattleManager::instance()) ShowIfThere(battle->objCanvas, false);
    const Ref<GameManager> game = GameManager::instance();
    game->canvasMain->SetActive(true);
    // Stays hidden for now; RestoreShips shows it once the ships are back.
    ShowIfThere(game->uiPanel, false);
    PopupManager::instance()->OpenEffectLoadingPopup(true, false, 0, AfterBattle);
    Screens::Unload(sceneName);
}
