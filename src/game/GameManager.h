// The game screen: its panels and what lies open, what the server says about the player's home, and the home view with
// its ships. Its sources are named after these topics.
#pragma once

#include "core/Action.h"
#include "core/HeldFlag.h"
#include "core/MonoSingleton.h"
#include "shared/Records.h"
#include "ship/ChangesAhead.h"

class BlackMarketShipMoveEvent;
class BlackBoxManager;
class CBMoveToPlace;
class Canvas;
class CanvasGroup;
class CargoAD;
class ColonyPdShip;
class ConstructRobot;
class ConstructToolParent;
class ConstructionShipController;
class EventManager;
class Image;
class KivAD;
class LoadingAnimation;
class ModalPopScrollView;
class ParticleSystem;
class PartsController;
class PartsJoyStick;
class PartsManager;
class PartsMoveAndSelect;
class PopupManager;
class ResManager;
class SectorManager;
class ShipData;
class SkyBoxMovement;
class UIAnimationController;
class UIBlackMarketPanel;
class UIBlueprintPickGame;
class UICargoPanel;
class UICollector;
class UIColonyPanel;
class UIConstructionPanel;
class UICredits;
class UIEquipPanel;
class UIFormationSide;
class UIGuild;
class UIInterceptorPanel;
class UIInventory;
class UIKivPannel;
class UILocalizingText;
class UILogBook;
class UIMainPanel;
class UIMainSideBtn;
class UIOption;
class UIPartsDetailPanel;
class UIPartsMenu;
class UIPartsSideInfo;
class UIPopTitlePanel;
class UIRanking;
class UIResouceInfoPanel;
class UISector;
class UISellPanel;
class UIUniverse;
class UIUpgradePanel;
class UIUpgradeSptPanel;
class UIWormhole;
class WWWServer;
enum class EBlackMenu;
enum class EBlackTap;
enum class EConstructPage;
enum class EConstructTap;
enum class EErrorMessage;
enum class EGuildUIPage;
enum class EInventoryPage;
enum class EInventoryTap;
enum class EOptionTap;
struct BaseOutputWithMyItem;
struct BaseOutputWithPartsID;
struct BaseOutputWithRes;
struct BrokenParts;
struct ConstructOutput;
struct DoBuyBlueprintOutput;
struct DoBuyResOutput;
struct DoGetAdRwdOutput;
struct DoItemMixOutput;
struct DoItemSellOutput;
struct DoPartsRepairOutput;
struct DoPartsUpgradeComeleteOutput;
struct DoPartsUpgradeFinishOutput;
struct DoPvPRevengeOutput;
struct DoRepairFinishOutput;
struct DoSellBlueprintOutput;
struct GeneralLUTParts;
struct LegendPartsConstructOutput;
struct NxHomeData;
struct PackageShopItem;
struct PvpResult;
struct ReqBpShopOutput;
struct ReqColonyOutput;
struct ReqEventOutput;
struct ReqHomeOneOutput;
struct ReqMonsterOutput;
struct ReqMyColonyOutput;
struct ReqNPCOutput;
struct ReqPartsRedesignOutput;
struct ReqPvPDummyOutput;
struct ReqPvPOutput;
struct ReqSectorNewOutput;
struct ReqSubHomeOutput;
struct ReqUniverseOutput;

class GameManager : public MonoSingleton<GameManager> {
public:
    // The screen and its start
    Ref<ResManager> rm;
    Ref<SectorManager> sm;
    Ref<WWWServer> WWWS();
    Ref<SectorManager> SM();
    Ref<PartsManager> PM();

    // Laid out in the screen
    OptionalRef<Object> canvasMain;         // switched off while a video fills the screen
    OptionalRef<Object> objCantTouchImage;  // catches all touches
    OptionalRef<PartsMoveAndSelect> m_cameramoveandzoom;
    OptionalRef<Image> imgBlackSprite;
    OptionalRef<Object> uiPanel;            // holds all panels
    OptionalRef<Object> uiPartsBachedGrid;  // how far parts may be placed
    OptionalRef<ModalPopScrollView> modalPopScrollView;
    OptionalRef<UILocalizingText> uILocalizingText;
    OptionalRef<BlackMarketShipMoveEvent> blackMarketShipMoveEvent;
    OptionalRef<ParticleSystem> effRaidParticle;

    // Panels, found by their names when the screen starts
    Ref<UIMainPanel> uiMain;
    Ref<UIResouceInfoPanel> uiResouce;
    Ref<UIUniverse> uiUniverse;
    Ref<UISector> uiSector;
    Ref<UIWormhole> uiWormhole;
    Ref<UIConstructionPanel> uiConstruction;
    Ref<UIUpgradePanel> uiUpgrade;
    Ref<UIUpgradeSptPanel> uiUpgradeSpt;
    Ref<UIPartsDetailPanel> uiPartsDetail;
    Ref<UIBlackMarketPanel> uiBlackMarket;
    Ref<UIInterceptorPanel> uiInterceptor;
    Ref<UICargoPanel> uiCargo;
    Ref<UIEquipPanel> uiEquip;
    Ref<UIPopTitlePanel> uiPoptitle;
    Ref<UIPartsMenu> uiPartsBottomMenu;
    Ref<UIPartsSideInfo> uiPartsSideInfo;
    Ref<UIColonyPanel> uiColony;
    Ref<UIBlueprintPickGame> uiBlueprintPickGame;
    Ref<UISellPanel> uiSell;
    Ref<LoadingAnimation> uiLoading;
    Ref<UILogBook> uiLogBook;
    Ref<UIKivPannel> uiKiv;
    Ref<UICollector> uiCollector;
    Ref<UIRanking> uiRanking;
    Ref<UIGuild> uiGuild;
    Ref<CanvasGroup> uiTouchPops;  // the bubbles over parts
    Ref<UIOption> uiOption;
    Ref<UICredits> uiCredits;
    Ref<UIInventory> uiInventory;
    Ref<UIMainSideBtn> uiMainSideBtn;
    Ref<UIFormationSide> uiFormationSideBtn;
    Ref<ConstructionShipController> constructionShip;
    Ref<UIAnimationController> uianimation;
    Ref<CBMoveToPlace> cbMoveToPlace;

    void InitManager();
    void InitVariable();
    // Once the home data are there.
    void InitAllPopUp();
    int GetCCLevel();
    // What the ship's parts take of its population, and a further part.
    int GetPopulation(Ref<PartsController> extra = {});
    bool HasPowerFor(const GeneralLUTParts& part);  // besides the parts that the ship has
    bool CheckResFull(int pdType);                  // 1 food, 2 iron

    // Home data
    Shared<NxHomeData> home;
    Shared<HomeNotice> homeNotice;
    Ref<SkyBoxMovement> skyBox;
    List<Ref<ColonyPdShip>> listColonyPDShip;
    Ref<Object> objZZoneEff;               // an effect of battles
    bool bEndBattleAndOpenSector = false;  // a battle ends with a look at the sector map
    void ReceivedHome(ReqHomeOneOutput& reply);
    void ShowHome(ReqHomeOneOutput& reply);
    void SetHomeData(Shared<NxHomeData> data);
    void ReceivedSubHome(ReqSubHomeOutput& reply);
    void ReceivedSectorNew(ReqSectorNewOutput& reply);
    // After a battle. A failure is reported, and the screen loaded anew.
    void InitGameScene();
    void ReceibedHomeOne(ReqHomeOneOutput& reply);
    void ReceibedSubHome2(ReqSubHomeOutput& reply);

    // Time
    bool sendReqEvent = false;  // the events were asked for
    int dayOfEvents = 0;        // the UTC day for which they were asked for
    int64_t hideTime = 0;       // when the app last left or came back, in Unix seconds
    Routine CheckTimer();       // a pass each second
    void CheckServerMaintenance();
    bool CheckChangeTier();
    Routine CoCheckMonthRwd();
    Routine CheckSystemMsg();

    // Marks and notices
    bool bUseSkillPartsBtn = false, bUseCSUpgradeBtn = false;  // unlocked by missions
    void CheckNewMark();
    bool ShowEquipCraftNewMark();
    Routine CheckBlackBoxComplete(bool completed, List<Shared<struct ServerModal>> notices);
    bool PVPPhoneDialogCheck();
    void EquipMenuAppearCheck();
    void CheckSocialConnect();
    void SetShowPVPMenuButton(int, int);
    void SetShowEquipMenuButton(int, int);
    void PvpNotiShow(Shared<PvpResult> result);

    // Repairs
    List<Shared<BrokenParts>> listAllBroken;  // empty: not fetched yet
    int repairListsAwaited = 0;               // Until they have come, nobody knows what it costs to repair all.
    void FetchRepairs();  // also due when parts have come on board: the server's list leaves out those in the hold
    void ReceivedSptRepair(const List<Shared<BrokenParts>>& parts);
    void ResetRepairList();
    // Answers to what was ordered on the repair page or in a part's menu.
    void ReceivedDoPartsRepair(DoPartsRepairOutput& reply);
    void ReceivedDoPartsRepairCancel(DoPartsRepairOutput& reply);
    void ReceivedDoPartsRepairAll(DoPartsRepairOutput& reply);
    void ReceivedRepairFinish(DoRepairFinishOutput& reply);
    void ReceivedRepairOneFinish(DoRepairFinishOutput& reply, int id_parts);

    // Legends and the Collector
    bool bPlayLegendPartsCreateAnimation = false;  // a legend's part is due to be placed
    int collector_sector = 0;                      // 1 to 7; -1 without a world quest
    int collector_time = 0;                        // when it was drawn, in Unix seconds
    // Whether a dialogue tells of a rank that was won or lost.
    bool CheckChangePvpFlag();
    void OfferLegendParts();  // puts the part that is due on the ship, for the player to place
    void OnLegendShipOk();
    void ReveivedLegendPartsConstruct(LegendPartsConstructOutput& reply);
    bool CheckChangeCollectorTime();
    void SetCollectorSector();

    // The panel stack
    List<Ref<Object>> m_uistack;      // open panels, the last on top; none: the home view
    List<Ref<Object>> m_uistackSide;  // windows at the sides; the back key closes the last one first
    HeldFlag bChangeUIAnimation;      // panels are on their way; nothing else may open or close
    bool bCloseAllUI = false;         // each panel that has closed closes the next one
    float m_fuispeed = 0.125f;
    void ShowPanel(Ref<Object> panel);
    // Lays out everything around the panel on top, or the home view.
    void SettingUI();
    // The animation queue tells that the top panel has opened, or has closed.
    void ContinuePanel();
    void ClosePanel();
    void CloseAllUI();
    // At once, without any animation.
    void CloseAllPopUp();
    void OpenDetailMode();
    void CloseDetailMode();
    Routine CoroutineNextOnBack();
    Routine CoOnBack();  // home from the map, once nothing moves
    bool IsMain() const { return m_uistack.empty(); }
    bool IsOnTop(const Ref<Component>& panel) const;
    bool IsOpen(const Ref<Component>& panel) const;  // on top or below others
    // She looks at the home view or at the map, and has chosen nothing there.
    bool IsLookingAround() const;
    void RefreshMainPanel();
    void EndSetShowAnimationButton();

    // The back key. The player means what lies in front, which may be a popup; whatever else ends a panel means that
    // panel, also under a popup that has come meanwhile.
    void OnBack();
    void LeavePanel();
    bool MayGoBack();  // false while panels move, or have yet to finish what they show
    bool CheckStackSide();

    // Openers: each prepares a panel and shows it, or says why not. Nothing opens before a part has been placed: in
    // some steps of the tutorial, and once one was bought.
    bool PlacingPart();
    void OpenBlackMarket(EBlackMenu menu, EBlackTap tab);
    bool MarketTrades();        // with her, since she has done its owner the first favour
    void OpenLogbook(int tab);  // 0 missions, 1 battles, 2 mail
    void OpenSector(int id_object, bool colonyManagement, bool universe, int universeSector);
    void OpenSectorAndOpenUniverse(int id_sector) { OpenSector(-1, false, true, id_sector); }
    void OpenSectorColonyManageMent() { OpenSector(-1, true, false, -1); }
    void OpenSectorDetail(int id_object) { OpenSector(id_object, false, false, -1); }
    void OpenKiv();
    void OpenWormhole();
    void OpenUniverse();
    void OpenCargo(Action entered);
    void OpenInterceptor(bool scenario);
    void ShowPdItct();
    void ReceivedItctConstruct(const List<Shared<PdItct>>& running, const List<Shared<PdItct>>& queued,
                               Shared<StrgItct> stored);
    void OpenConstruction(EConstructPage page, EConstructTap tab);
    void OpenSellPanel();
    void OpenCollection();
    void OpenInventory(EInventoryPage page, EInventoryTap tab);
    void OpenEquip(Ref<PartsController> parts, int slot);
    void OpenUICollector();
    void OpenRanking(int tab);  // one of UIRanking::ETab
    void OpenGuild(EGuildUIPage page);
    void OpenOption(EOptionTap tab);
    void OpenMyColony();
    void OpenNickName();
    void OpenHasteAd(bool bforced);
    void ShowPartsInfo();
    void ShowPartsUpgrade();
    void ShowSptUpgrade();

    // What is seen around the panels
    Ref<CargoAD> cargoAD;
    Ref<KivAD> kivAD;
    void ShowUIInfo(Shared<ShipData> ship, bool show);
    void TutorialShowUIAll();
    void GoneUIAll();
    void SetVisibleUITouchPop(bool show);
    void SetVisibleMainResouceInfo(bool show);
    void SetVisibleMainBottom(bool show);
    void HideSystemMenu();
    void ShowSystemMenu();
    void HideBottomMenu();
    void HideUI();  // while a part is dragged
    void ShowUI();
    void ShowConstructionShip(bool bVisible);
    void SetCargoADAndKivADVisible(bool bVisible);
    void SetColonyPdShipVisible(bool bVisible);
    void ShowKivAd(int id_lut_dialog);
    void ShowCargoAD();
    // The player's stocks: new totals, or a difference. Before the home data came nothing changes.
    void ShowResUpdate(int64_t food, int64_t iron, int64_t core, int64_t uranium);
    void AddResUpdate(int64_t food, int64_t iron, int64_t core, int64_t uranium);
    // The totals of a good reply. While later changes are on their way they wait for the last reply.
    void TakeStocks(const BaseOutputWithRes& reply);
    void RefreshStocksAndGauges();

    // Why something can't be done to a part
    void MaxLevelNotice(int level);
    void DontPushInvenNotice();
    void DontSellNotice();
    void NeedUpgradeCompleteNotice();
    void NowBrokenPartsNotice();
    void DontSellFoodIronParts();

    // The part that is selected on the home screen
    Ref<PartsController> selectParts;
    Ref<PartsJoyStick> partsjoystick;
    List<Ref<ConstructRobot>> listConstructRobot, listRepairRobot;
    void SelectParts(Ref<PartsController> parts, bool fromUI);
    void DropSelection();  // through the touch control, which lets go of the part and puts a misplaced one back
    void UnSelectParts();  // only forgets it
    void HideSelectPartsInfoAndMenu();
    void DragParts();
    void EndDragParts();
    void HideDragMarks();
    void ReceivedRedesignParts(BaseOutput& reply);
    // Builds the ship anew from the player's records and her formation, as after a change that the server refused.
    void RebuildHomeShip();
    // A free robot of the pool, or a new one: for building, else for repairs.
    Ref<ConstructRobot> GetRobot(bool bConstructRobot);

    // Moves of the home camera; sizes are half the height that it sees. One move runs at a time: a new one replaces it,
    // and the player's finger ends it, unless a screen needs it in order to open or close.
    struct CameraView {
        Vec2 place{0};
        float size = 0;
    };
    void MoveCamera(Routine move);
    void CancelCameraMove();
    bool ScreenMovesCamera() const;
    float focusTime = 0.3f;                                // seconds
    float partsMoveMarginx = 400, partsMoveMarginy = 300;  // what a selected part keeps free at the sides, in units
    Box focusBounds;
    Action cbEndSectorScaleMyship;
    struct CEndSectorScaleObj {
        float rate = 1;
        Action callback;
    };
    void CameraMoveCenter(float rate);
    // Where a camera of this size shows the ship and its visitors clear of the buttons. One that is closer to the ship
    // looks at its middle.
    Vec2 HomeViewPlace(float cameraSize);
    Routine MainShipCenterSetting(float rate);
    void EndSectorScaleMyShip(float rate, Action callback);
    Routine CoEndSectorScaleMyShip(CEndSectorScaleObj obj);
    Routine FocusCamera(Ref<PartsController> up);
    Routine FocusCameraWhenEquip(Ref<PartsController> up);
    Routine MoveCameraToParts(Ref<PartsController> parts);
    // Whoever sees the whole ship goes on seeing it clear of the buttons: when she has zoomed out, when it has grown,
    // and when a panel or a part no longer leads the camera.
    void SettleHomeView();
    void ReturnToWholeShip();  // from wherever she was, and no further away than it takes
    void FitZoomLimits();      // The editor of formations needs a wider view than home.
    void FrameRebuiltShip();   // unless a move has begun that knows where to look
    // The equipment looks at its parts from close by. Afterwards the player has the view again that she left.
    void KeepView();
    void ReturnToKeptView();
    void ConstructionShipReposition();
    void MoveConstructionShipWhenTutorial(bool reverse);
    Routine CoMoveConstructionShipWhenTutorial();
    Routine ConstructionFadeIn();
    Routine ConstructionFadeOut();

    // Ships that come and go, and darkness
    bool bHideMyShipAndConstructionAndKiv = false;
    List<Ref<ConstructToolParent>> listConstructToolParent;  // of work that was cancelled, on their way back
    void ShowMyShip(bool bVisible);
    void HideMyShipAndConstructionAndKiv();
    void ShowMyShipAndConstructionAndKiv();
    void HideMyShip();
    void FadeMyShip(bool in);  // with the construction ship, while the map opens or closes
    void SetMyShipAndKivAndConstructionShipAlpha(float alpha);
    Routine CoHideMyShipAndConstructionAndKiv();
    Routine CoShowMyShipAndConstructionAndKiv();
    Routine CoHideMyShip();
    Routine CoFadeMyShip(bool in);
    Routine CoSetMyShipAndKivAndConstructionShipAlpha(float alpha);
    void FadeInBlackSprite(float sec);
    void FadeOutBlackSprite(float sec);
    Routine BlackFadeIn(float sec);
    Routine BlackFadeOut(float sec);
    void PlayRaidBgEffect();
    void StopRaidBgEffect();
    Routine CoPlayRaidBgEffect();
    Routine CoStopRaidBgEffect();

    // Ships of others in place of the player's
    float preorthographicSize = -1;                                     // the camera's size before; -1: none kept
    void ShowLegendShip(const List<Shared<Parts>>& legendParts);        // from the black market
    void ShowBattleLogShip(const List<Shared<Parts>>& battleLogParts);  // from the logbook
    void ShowLeagueShip(const List<Shared<Parts>>& legendParts);        // from the ranking
    void ShowLeagueShipGuild(const List<Shared<Parts>>& legendParts);   // from the guild
    Routine ResetLegendShipCamera();
    void ResetCameraWhenLegend();

    // Attacks, and what the server tells of targets and of the map
    bool bAttackOnItsWay = false;      // From the request until the battle covers the screen. Nothing may come between.
    void EnterBattle();                // covers the screen, and then loads the battle
    void RealAttack(int id_you_user);  // a revenge
    void ReceivedDoPvpRevenge(DoPvPRevengeOutput& reply);
    void StartMyShipBattleEnterAnimation();
    Routine CoroutineMyShipBattleEnterAnimation();
    void ReceivedReqNpc(ReqNPCOutput& reply);
    void ReceivedReqMonster(ReqMonsterOutput& reply);
    void ReceivedReqPvp(ReqPvPOutput& reply);
    void ReceivedReqColony(ReqColonyOutput& reply);
    void ReceivedReqPvpDummy(ReqPvPDummyOutput& reply);
    void ReceivedReqUniverse(ReqUniverseOutput& reply);
    void ReceivedDoBattleComment(BaseOutput& reply);

    // Replies of the shops, of the inventory and of adverts
    void ReceivedBuyBpShop(DoBuyBlueprintOutput& reply, bool bBP);
    void ReceivedSellBlueprint(DoSellBlueprintOutput& reply);
    void ReceivedSellItem(DoSellBlueprintOutput& reply);
    void ReceivedSellItem(DoItemSellOutput& reply);
    void ReceivedMixedItem(DoItemMixOutput&) {}  // The panel that mixes takes care of it.
    void ReceivedBuyResShop(DoBuyResOutput& reply);
    void ReceivedBpShop(ReqBpShopOutput& reply);
    void ReceivedReqMyColonyItct(ReqMyColonyOutput& reply);
    void ReceivedDoGetAdRwd(DoGetAdRwdOutput& reply);
    // Whether so many more items fit. If not, more room is offered, and `callok` follows its purchase.
    bool CheckInventoryEmpty(int id_lut_item, Action callok = {}, int addcount = 1);
    void ShowBluePlrintPick(bool mail);
    void ShowItemPick(const List<int>& rewards, bool mail);
    Routine CheckOpenBMPop(Shared<PackageShopItem> package);  // offers it as soon as no popup is open

    // Buying a part: it is put on the ship, moved to its place, and confirmed or dropped
    // The first thing that stands in the way of buying. The two amounts are the row's, whatever the verdict.
    EErrorMessage CheckBuy(const GeneralLUTParts& gp, int& needcore, int& needura);
    void OpenBatchFromShop();  // places the row in tempShopLut
    void SelectShopParts();
    void OnBuyParts();
    void OnCancelParts();
    void ReceivedConstructParts(ConstructOutput& reply);
    bool IsConstructParts(int kind_parts);  // one of that kind stands finished on the ship
    // Offers what is missing of these costs for uranium; false when nothing is. `del` gets the price, which the server
    // takes.
    using ResBuyPopupDel = std::function<void(int uranium)>;
    bool ShowBuyResByUraniumPopup(int64_t needFood, int64_t needIron, ResBuyPopupDel del);

    // Upgrades
    ChangesAhead workAhead;  // work that was begun, ended or called off, and not answered yet
    // The strongest thing that stands in the way. An amount is set only where it is short.
    EErrorMessage CheckUpgrade(Ref<PartsController> parts, int& needcore, int& needura, int& needcclass, int& needpulse,
                               int& needjet);
    void OnUpgradeParts(Ref<PartsController> parts, EErrorMessage err, Action callback = {});
    void RealPartsUpgrade(Ref<PartsController> parts, Action callback, int isUraniumUpgrade);
    void OnUpgradeSpt();

    // The end of work on a part. These two tell the server and show the result at once; a refusal takes it back.
    void CompleteParts(int id_parts, Action done = {});  // its time has run out; `done` follows a good reply
    void FinishPartsNow(int id_parts, int uranium);      // a construction or an upgrade, for that price
    // What follows from their replies
    void ReceivedConstructFinishNow(const BaseOutputWithPartsID& reply);
    void ReceivedUpgradeFinishNow(const DoPartsUpgradeFinishOutput& reply);
    void ReceivedUpgradeComplete(const DoPartsUpgradeComeleteOutput& reply);
    void ReceivedSkillChargeFinishNow(const BaseOutputWithPartsID& reply);

    // Busy robots, work that is called off, and parts that are sold
    int FreeBuildRobots();  // how many could build or upgrade one more part each
    // Offers to finish the work that ends first. `errDel` runs when there is none, or once it was completed in time.
    void AskConstructShipWorkDone(Action errDel = {});
    void CancelPartsConstruct(int idParts);  // each asks first
    void CancelPartsUpgrade(int idParts);
    void ReceivedConstructCancel(const BaseOutputWithMyItem& reply, int idParts);
    void ReceivedDelParts(const BaseOutputWithRes& reply, Ref<PartsController> parts);

    GameManager();
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    FIELDS(canvasMain, objCantTouchImage, m_cameramoveandzoom, imgBlackSprite, uiPanel, uiPartsBachedGrid,
           modalPopScrollView, uILocalizingText, blackMarketShipMoveEvent, effRaidParticle, focusTime, partsMoveMarginx,
           partsMoveMarginy)

    // Nothing calls these at present.
    void NeedRepairNotice();
    void NowRepairingNotice();
    void NowRepairingQueueNotice();
    // What the end of work on a part shows, without telling the server.
    void ReceivedConstructFinishNow(int uranium, int id_parts);
    void ReceivedUpgradeFinishNow(int needUranium, int id_parts);
    void ReceivedUpgradeComplete(int id_parts);
    void SetCloseAllUI(bool on) { bCloseAllUI = on; }
    bool GetCloseAllUI() const { return bCloseAllUI; }
    float GetUiAnimationSpeed() const { return m_fuispeed; }
    Routine StartOpenSector();
    void OnSetParts(const Parts&) {}  // Nothing follows from it.
    void HideLegendShip();
    void ReceivedReqPartsRedesign(ReqPartsRedesignOutput& reply);
    void ReceivedBuyUraniumShop(BaseOutputWithRes& reply);
    void ReceivedUpgradeItemShop(ReqBpShopOutput& reply);

private:
    Ref<PartsManager> pm;
    Ref<WWWServer> www;
    static bool PlacingInTutorial();
    Routine CoMoveCamera(Routine move);
    Routine CoFrameRebuiltShip();
    void ShowWholeShip();
    // Where the ship belongs: clear of the buttons at home, beside the list in the hold, between those of the editor.
    CameraView HomeView(float leastSize = 0);
    std::pair<float, float> FreeOfLists();
    CameraView ViewAtRate(float rate);  // in multiples of home's widest view
    void FitToWindow();                 // whose shape has changed: the whole ship is seen again, and can be
    float windowShape = 0;
    Area ShipAndVisitors();
    float HomeViewSize();  // of the camera that shows them all, clear of the buttons
    bool ShowsWholeShip(float cameraSize);
    bool ViewSettles();                   // at home and in the hold, but not while the player edits a formation
    Vec2 PreviewPlace(float cameraSize);  // of the camera that shows another player's ship
    float PreviewSize();
    CameraView keptView;
    bool sawWholeShip = false;  // before the part that is being placed
    void SettleHomeView(bool showWholeShip);
    Routine CoSettleHomeView();
    void StopShipFades();
    void PlaceShopParts(void (GameManager::*ok)(), bool mayCancel);
    Ref<PartsController> AdoptShopParts(const Parts& told);
    void EndPlacing();
};
