// The controller itself: how the screen starts, and what its panels are.
#include "game/GameManager.h"

#include "base/construction/UIConstructionPanel.h"
#include "base/construction/UIUpgradePanel.h"
#include "base/construction/UIUpgradeSptPanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "base/hold/UICargoPanel.h"
#include "base/hold/UIFormationSide.h"
#include "base/robots/ConstructionShipController.h"
#include "battle/parts/PartsController.h"
#include "boot/LoadingAnimation.h"
#include "boot/settings/UICredits.h"
#include "boot/settings/UIOption.h"
#include "boot/sound/SoundManager.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/PublicFunc.h"
#include "engine/app/Device.h"
#include "engine/drawing/Particles.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Input.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "game/home/UIPopTitlePanel.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/colonies/UIColonyPanel.h"
#include "map/universe/UIUniverse.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UICollector.h"
#include "market/inventory/UIInventory.h"
#include "market/inventory/UISellPanel.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "missions/BlackMarketShipMoveEvent.h"
#include "missions/CBMoveToPlace.h"
#include "missions/events/UIKivPannel.h"
#include "missions/logbook/UILogBook.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsDetailPanel.h"
#include "partsui/UIPartsMenu.h"
#include "partsui/UIPartsSideInfo.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "resources/ResManager.h"
#include "resources/UILocalizingText.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsJoyStick.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"
#include "social/guild/UIGuild.h"
#include "social/raid/UIWormhole.h"
#include "social/ranking/UIRanking.h"

template struct Registered<GameManager>;

namespace {

// The kinds of stock that CheckResFull can be asked about.
constexpr int kFood = 1, kIron = 2;
constexpr float kLeastDrag = 15, kDragDpi = 160;  // pixels, on a screen of so many dots to the inch

// Keeps a reference that is already set and otherwise looks the object up by path, hidden ones
// included. A missing object and one without the wanted component both end in the same log entry;
// the field then stays empty and the start goes on.
template <class T>
void FindIfEmpty(Ref<T>& field, const char* path) {
    if (field) return;
    const Ref<Object> found = Object::FindAnywhere(path, Hidden::Include);
    if (found) field = found->Get<T>();
    if (!field) Log::Error("The game screen has no ", path);
}

// Works through the panels in the order given. Each reference must be set, as there is no check
// for null here or in Prepare.
template <class... Panels>
void Activate(const Ref<Panels>&... panels) {
    (panels->object->SetActive(true), ...);
}

template <class... Panels>
void Prepare(const Ref<Panels>&... panels) {
    (panels->Init(), ...);
}

}  // namespace

GameManager::GameManager() = default;

// Looked up at the first use and kept; as long as none was found, the next call asks again. SM and
// PM work the same way.
Ref<WWWServer> GameManager::WWWS() {
    if (!www) www = WWWServer::instance();
    return www;
}

Ref<SectorManager> GameManager::SM() {
    if (!sm) sm = SectorManager::instance();
    return sm;
}

Ref<PartsManager> GameManager::PM() {
    if (!pm) pm = PartsManager::instance();
    return pm;
}

// Starts the screen in a fixed order: managers first, then the references to the panels, then the
// loading popup, and only then the requests. The battle result is loaded before the home data,
// whose answer arrives in ReceivedHome.
void GameManager::OnCreate() {
    MonoSingleton::OnCreate();
    if (!canvasMain) return;  // made where there is no game screen
    InitManager();
    PM()->BeginHomeScreen();
    InitVariable();
    PopupManager::instance()->OpenEffectLoadingPopup(false, false, 0);
    // The answers come later, when this object may be gone, so both the outer and the inner
    // callback are bound to it through IfAlive.
    const Action askHome = IfAlive(this, [this] { WWWS()->ReqHomeOne(IfAlive(this, &GameManager::ReceivedHome)); });
    // The same action is given for both callbacks, so the home data is asked for whichever of them
    // is called.
    PublicFunc::instance()->LoadBaatleResult(askHome, askHome);
}

void GameManager::InitManager() {
    rm = ResManager::instance();
    sm = SectorManager::instance();
}

void GameManager::InitVariable() {
    // This lookup has no fallback: the scene must have a Canvas object, or the start fails here.
    uianimation = Object::FindAnywhere("Canvas", Hidden::Include)->Get<UIAnimationController>();
    FindIfEmpty(constructionShip, "ConstructionShip");
    FindIfEmpty(uiMain, "Canvas/UIPanel/Main");
    FindIfEmpty(uiResouce, "Canvas/UIPanel/ResouceInfo");
    FindIfEmpty(uiUniverse, "Canvas/UIPanel/Universe");
    FindIfEmpty(uiSector, "Canvas/UIPanel/Sector");
    FindIfEmpty(uiWormhole, "Canvas/UIPanel/Wormhole");
    FindIfEmpty(uiConstruction, "Canvas/UIPanel/Construction");
    FindIfEmpty(uiUpgrade, "Canvas/UIPanel/Upgrade");
    FindIfEmpty(uiUpgradeSpt, "Canvas/UIPanel/UpgradeSpt");
    FindIfEmpty(uiPartsDetail, "Canvas/UIPanel/PartsDetail");
    FindIfEmpty(uiBlackMarket, "Canvas/UIPanel/BlackMarket");
    FindIfEmpty(uiInterceptor, "Canvas/UIPanel/Interceptor");
    FindIfEmpty(uiCargo, "Canvas/UIPanel/Cargo");
    FindIfEmpty(uiEquip, "Canvas/UIPanel/Equip");
    FindIfEmpty(uiPoptitle, "Canvas/UIPanel/Title");
    FindIfEmpty(uiPartsBottomMenu, "Canvas/UIPanel/PartsBottomMenu");
    FindIfEmpty(uiPartsSideInfo, "Canvas/UIPanel/PartsSideInfo");
    FindIfEmpty(uiColony, "Canvas/UIPanel/MyColony");
    FindIfEmpty(uiBlueprintPickGame, "Canvas/UIPanel/PickPop");
    FindIfEmpty(uiSell, "Canvas/UIPanel/SellPop");
    // Found by its type instead of a path, so it may stand anywhere in the scene.
    if (!uiLoading) uiLoading = Object::FindAnyOf<LoadingAnimation>(Hidden::Include);
    FindIfEmpty(uiLogBook, "Canvas/UIPanel/LogBook");
    FindIfEmpty(uiKiv, "Canvas/UIPanel/KIV");
    FindIfEmpty(uiCollector, "Canvas/UIPanel/Collector");
    FindIfEmpty(uiRanking, "Canvas/UIPanel/Rangking");
    FindIfEmpty(uiGuild, "Canvas/UIPanel/Guild");
    FindIfEmpty(uiTouchPops, "Canvas/UIPanel/TouchPops");
    FindIfEmpty(uiOption, "Canvas/UIPanel/Option");
    FindIfEmpty(uiCredits, "Canvas/CreditsPanel/credits");
    FindIfEmpty(uiInventory, "Canvas/UIPanel/Inventory");
    FindIfEmpty(uiMainSideBtn, "Canvas/UIPanel/MainSideBtn");
    // This one is expected on the manager's own object, not among the panels.
    if (!cbMoveToPlace) cbMoveToPlace = object->Get<CBMoveToPlace>();
    FindIfEmpty(uiFormationSideBtn, "Canvas/UIPanel/FormationSide");
    // Comes last, when the references above have been filled.
    CloseAllPopUp();
}

// Tied to enabling instead of OnStart, so the check is started anew each time the object is
// switched on again.
void GameManager::OnEnable() { RestartRoutine(&GameManager::CheckSystemMsg); }

void GameManager::OnStart() {
    if (!canvasMain) return;
    PM()->bShowMyShip = true;
    CheckChangeCollectorTime();
    // The threshold grows with the density of the screen, so a drag needs about the same way of
    // the finger everywhere: 320 dots to the inch give 30 pixels. At 96 the sum would be 9, and
    // the lower limit of 15 holds.
    Input::SetDragThreshold(std::max(kLeastDrag, std::floor(Device::Get().Dpi() * kLeastDrag / kDragDpi)));
    SoundManager::instance()->PlayBgmSoundFade("Chill");
    partsjoystick = Instantiate<PartsJoyStick>("Prefabs/PartsJoyStick");
    // The joystick is made ahead of its use and stays hidden until something switches it on.
    if (partsjoystick) partsjoystick->object->SetActive(false);
    if (uILocalizingText) uILocalizingText->IntLocalizing();
}

// Switches the panels on, lets each set itself up, and closes them again at the end. The two lists
// are not the same: uiUniverse is only activated, and uiRanking is only prepared. InitVariable
// must have run before, since the panels are used without a check.
void GameManager::InitAllPopUp() {
    Activate(uiUniverse, uiSector, uiWormhole, uiConstruction, uiUpgrade, uiUpgradeSpt, uiPartsDetail, uiBlackMarket,
             uiInterceptor, uiMain, uiResouce, uiCargo, uiEquip, uiPartsSideInfo, uiPoptitle, uiLogBook,
             uiPartsBottomMenu, uiColony, uiBlueprintPickGame, uiSell, uiGuild, uiOption, uiKiv, uiCollector, uiCredits,
             uiInventory);
    uiFormationSideBtn->object->SetActive(false);
    Prepare(uiMain, uiResouce, uiSector, uiWormhole, uiConstruction, uiUpgrade, uiUpgradeSpt, uiPartsDetail,
            uiInterceptor, uiBlackMarket, uiCargo, uiEquip, uiPoptitle, uiPartsBottomMenu, uiPartsSideInfo, uiLogBook,
            uiColony, uiBlueprintPickGame, uiSell, uiOption, uiCredits, uiInventory, uiCollector, uiKiv, uiRanking,
            uiGuild);
    // These two have set-up methods with other names than Init, so they cannot go through Prepare.
    uiMainSideBtn->InitMainSide();
    uiFormationSideBtn->InitFormationBtns();
    CloseAllPopUp();
}

int GameManager::GetCCLevel() {
    const Shared<GeneralLUTParts> centre = PM()->GetMyCCParts();
    // Level 0 stands for having no such part, so callers need no check of their own.
    return centre ? centre->level : 0;
}

// Sums what the parts on the ship need. The optional extra part is added on top, so a caller can
// ask for the sum with a part that is not on the ship yet.
int GameManager::GetPopulation(Ref<PartsController> extra) {
    int sum = extra ? extra->generalLutParts->population_parts : 0;
    // Before there is a ship, the sum is that of the extra part alone, or 0.
    if (!PM()->myShip) return sum;
    for (PartsController& part : PM()->myShip->AllParts()) {
        // Parts in the hold do not count. One that is still listed on the ship is logged and
        // passed over, so it does not raise the sum.
        if (part.dataParts->is_in_cargo == 1)
            Log::Error("A part in the hold is still on the ship: ", part.dataParts->id_parts);
        else sum += part.generalLutParts->population_parts;
    }
    return sum;
}

bool GameManager::HasPowerFor(const GeneralLUTParts& part) {
    const Shared<GeneralLUTParts> centre = PM()->GetMyCCParts();
    // Reaching the limit exactly is allowed: with 40 in use and a limit of 45, a part of 5 fits
    // and one of 6 does not. Without a centre the answer is no.
    return centre && GetPopulation() + part.population_parts <= centre->max_population_parts;
}

bool GameManager::CheckResFull(int pdType) {
    const Shared<GeneralLUTParts> centre = PM()->GetMyCCParts();
    const Shared<NxBasic>& stocks = WWWS()->nx_basic;
    // While the data is not there yet, nothing counts as full.
    if (!centre || !stocks) return false;
    if (pdType == kFood) return stocks->food_num >= centre->max_food_num;
    // Full means at or above the limit: with room for 500, 500 is full and 499 is not. Kinds other
    // than food and iron are never full.
    return pdType == kIron && stocks->iron_num >= centre->max_iron_num;
}
