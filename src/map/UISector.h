// The map of the player's sector. A pool of icons draws the objects of SectorManager in two layers. The map itself
// never moves: a pan shifts everything on it, and a zoom scales it. A tap on an icon opens detail mode, which shows the
// target and offers the attack.
//
// Its sources are named after the topics below.
#pragma once

#include "core/HeldFlag.h"
#include "core/widgets/ResTextList.h"
#include "core/widgets/UIBase.h"
#include "map/TargetInfo.h"

class Button;
class Canvas;
class Image;
class Label;
class PartsController2DIcon;
class PortalEffectObject;
class SubUISectorSideInfoLeft;
class SubUISectorSideInfoRight;
class TextGrid;
class UIButton;
class UICursor;
class UISectorDummyIcon;
class UISectorIcon;
struct LUTDialog;
struct NewItctYou;
struct ReqColonyOutput;
struct ReqMonsterOutput;
struct ReqNPCOutput;
struct ReqPvPDummyOutput;
struct ReqPvPOutput;
struct SectorObject;
struct Touch;

class UISector : public UIBase {
public:
    // The map and its icons (UISector.cpp)
    Ref<Rect> rectContents;
    Ref<UISectorIcon> iconPattern;
    Ref<UISectorDummyIcon> decorationPattern;
    Ref<Image> rectDotImg;
    Ref<Button> btnUniverse, btnShip, btnWormhole, btnBackground, btnBack;
    Ref<Object> objGuildOnly, objTags;
    List<Ref<Rect>> rectNoTags;  // Where controls would cover a name tag.
    Ref<UIButton> btnBlackMarket;
    Ref<Object> imgBlockSectorTouch;  // While it is shown the map ignores all touches.
    Ref<Canvas> canvas;
    Ref<Rect> rectCanvas;
    int iconCount = 128, decorationCount = 35;
    List<Ref<UISectorIcon>> arrSectorIcon;  // Icon j draws object j. The last one is the player's ship.
    List<Ref<UISectorDummyIcon>> arrSectorDummyIcon;
    List<Ref<UISectorIcon>> ListMyColonyIcon;
    Ref<UISectorIcon> mySectorIcon, sectorIconTutorialMonster;
    List<Ref<PortalEffectObject>> listPortal;
    List<Ref<Image>> listRectDot;
    int totalLayerCount = 2;
    float layerSpeedRate = 0.3f, layerScaleRate = 0.2f;  // How much slower and smaller each lower layer is.
    float showSectorNameZoom = 1.5f;                     // Names fade in from this zoom on; 0 always shows them.
    float diffdotx = 120, diffdoty = 120;
    float dotStartPosX = 0, dotStartPosY = 0, dotEndPosX = 0, dotEndPosY = 0;
    int showObjectId = -1;  // The object to select once the map has opened.
    bool bShowColonyManageMent = false, bShowUniverse = false;
    bool bMyShipMoving = false, bUniverseBtnCo = false;
    int lastDummySector = 0;

    void Init();
    void InitSectorIcon(bool keepsTarget = false);  // It may stay in view as long as the map has it.
    void StartMoveSectorObject();
    void StartSectorObjCoroutine();  // of the player's own ship
    void SetCameraDefaultSize();     // Starts out from the zoom at which the map was left.
    void ShowSectorName();           // As the title, unless a panel above has one of its own.
    void ShowUniverseBtn();          // It blinks to introduce itself.
    void OnUniverse();
    void OnShip();
    void ForcedSectorIcon(int pvp_flag);
    void AncientArchivesHide();
    Routine MoveMyShipCenterPos();
    void InvokeMyShipMoving() { bMyShipMoving = false; }
    // The share of a pan by which a layer moves. Decorations lie in layer 0.
    float ParallaxOf(int layer) const { return 1 + static_cast<float>(layer - totalLayerCount) * layerSpeedRate; }
    // Of name tags and decorations at the present zoom.
    float AlphaByZoom() const;

    // Pan and zoom (UISectorInput.cpp)
    float currentScale = 1, minScale = 1, maxScale = 2;
    float zoomSpeed = 0.005f;              // For each pixel by which two fingers part.
    float scrollPosX = 0, scrollPosY = 0;  // The pan that waits to be applied, in map units.
    float moveSensitivityx = 10, moveSensitivityy = 10;
    bool invertmovex = true, invertmovey = true;
    float skyDegreesPerUnit = 0.09375f;
    float scrollvelocity = 0, minimumscrollvelocity = 3200;
    float inertiaduration = 1, scrollvelocyRate = 20;
    float mmmmmnscale = 0.1f, mmmmmxscale = 1;  // How far the target's picture can be zoomed.
    bool bTouchStart = false, bMoved = false, bZoom = false;
    bool bTouchChat = false;  // The present press began on another control.
    Ref<UISectorIcon> selectSectorIcon;

    void MoveObject();  // Applies the pan that waits.
    void Pan(Vec2 way);
    void CentreOnMyShip();
    void Zoom(float increment);
    void OverZoom(float increment);
    void ZoomSkyBox(float value);
    Vec2 GetPosionWOnScroll(Vec2 pixels) const;
    Ref<UISectorIcon> CheckSectorIconTouched(Vec2 pixels) const;
    bool GetTouchChatUI() const;
    void GetTouchChatUIDetail();
    void LeaveDetailByTap();  // A longer press means something else.

    // Cursors at the edge of the screen (UISectorCursors.cpp)
    Ref<UICursor> myShipCursor;
    List<Ref<UICursor>> myColonyCursor, listQuestCursor;
    Ref<Rect> rectCursorMove;  // Its size is added to the screen's to give the box on which the cursors lie.

    void RotateAndRePostioningCusor(Ref<UICursor> cursor, Ref<UISectorIcon> icon);
    void AddQuestCursor(Ref<UISectorIcon> icon);
    void SetAlphaNameTag(float alpha);
    void HideCursor() { SetAlphaNameTag(0); }

    // Detail mode (UISectorDetail.cpp)
    bool bSelectShip = false;  // A target is being fetched or shown.
    bool bDetailMode = false;
    bool bDetailModeAnimationIng = false;  // Meanwhile detail mode is neither entered nor left.
    bool bUraniumColonyQuestion = false;
    float lastScale = 1, showDetailShipTime = 0.2f;
    Ref<Rect> rectIcon, rectDetailFrame, rectSideInfo, rectDetail, rectShipContents, rectBottomMenu;
    Ref<Button> btnShort1, btnShort2, btnLong, btnWithdraw;
    Ref<Image> imgDivide, imgShortBtnIcon1, imgLoading;
    Ref<Image> imgLandmark;  // Stands in for a named object that is not made of parts.
    Ref<Label> txtShortBtn1, txtShortBtn2, txtShortBtn1Value, txtMenuTitle;
    Ref<TextGrid> textGrid;
    List<Ref<Image>> arrRadar;
    List<Ref<PartsController2DIcon>> listPartsController;
    List<Shared<LUTDialog>> lutColonyDetailEventDialog;
    ResTextList resTextList;
    bool bHideObject = false;
    Ref<UISectorIcon> objWillHide;  // It leaves the map when detail mode ends.

    void SendReqShipData();
    void ShowDetailModePreLoading();
    void ShowRaider(bool show);
    void ShowDetailMode(bool bActiveBottomMenu, bool bColonyClick);
    void EndDetailMode(bool bEndAnimationPlay);
    // The target can't be shown: back to the map, with nothing left waiting.
    void CancelTarget();
    void ShowColonyDetailEventNoticeText(int shownIndex);
    static Shared<LUTDialog> SetTutorialDialogData(const std::string& text, int npc, int pack, int location);
    void ShowEquipItem();
    void HideEquipItem();
    Routine CoCreate2DShipAndResizeSideRect(List<Shared<Parts>> arrParts, bool myship, int painting, int is_influencer);

    // What detail mode shows of each kind of target (UISectorTargets.cpp)
    Ref<SubUISectorSideInfoLeft> subUILeft;
    Ref<SubUISectorSideInfoRight> subUIRight;
    int needBattleFood = 0;

    void ShowNPC(ReqNPCOutput& reply);
    void ShowMonster(ReqMonsterOutput& reply);
    void ShowPvp(ReqPvPOutput& reply);
    void ShowPvpDummy(ReqPvPDummyOutput& reply);
    void ShowColony(ReqColonyOutput& reply);
    void ShowColonyGuard(int id_colony, const NewItctYou& guard);  // When the target is that colony.
    void ShowEtcObject(const SectorObject& obj);
    void ShowMyShip();
    // The map's own name for the target comes before the one in the reply.
    void ChangeShipName(Text& name);
    void SetInfoAtkBtns(bool shortButtons, bool longButton);
    void DelayTouchTime();  // The target has come, or never will: panels and taps need not wait for it any more.
    void NowShieldObjectNotice();
    void NeedMyItctNotice();
    void SetSideInfoLeftValue(const TargetInfo& target);
    static void GetLegendValue(int rank, float& damrate, float& hprate);

    // The attack (UISectorAttack.cpp)
    void OnAttack();
    void CheckBrokenParts();
    void RealAttack(int uranium);  // What is paid for missing food.
    void ReduceRes(int food, int ura);
    void OnEtcObject(int idNamed);
    void OnAttackTutorial();
    // Closes the target view and covers the screen; then the battle is loaded.
    void StartMyShipBattleEnterAnimation();
    void OnWithdrawColony(int id_colony);
    void WithdrawColonyReal(int id_colony);
    void WithdrawColonyEnd(ReqColonyOutput& output);

    UISector();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    void RefreshPanel() override;
    void OnFrame() override;
    void OnEnable() override;
    void OnDisable() override;
    FIELDS(rectContents, iconPattern, decorationPattern, rectDotImg, btnUniverse, btnShip, btnWormhole, btnBackground,
           btnBack, objGuildOnly, objTags, rectNoTags, btnBlackMarket, imgBlockSectorTouch, iconCount, decorationCount,
           showSectorNameZoom, moveSensitivityx, moveSensitivityy, skyDegreesPerUnit, minimumscrollvelocity,
           scrollvelocyRate, myShipCursor, myColonyCursor, rectCursorMove, rectIcon, rectDetailFrame, rectSideInfo,
           rectDetail, rectShipContents, rectBottomMenu, btnShort1, btnShort2, btnLong, btnWithdraw, imgDivide,
           imgShortBtnIcon1, imgLoading, imgLandmark, txtShortBtn1, txtShortBtn2, txtShortBtn1Value, txtMenuTitle,
           textGrid, arrRadar, subUILeft, subUIRight)
    OPERATIONS(OnSelctObjectTutorial, OnWithdrawColony, OnHelp)

    // Nothing calls these at present.
    void ShowCursor() { SetAlphaNameTag(1); }
    void OnSelctObjectTutorial();
    void OnHelp();

private:
    int iconsSector = 0;  // Whose objects the icons show.
    void BindButtons();
    void MakePools();
    void MakeGrid();
    void InitDummyObject();
    void AssignIcon(int index, int objectsPerLayer);
    void ShowTutorialMonster(UISectorIcon& icon);
    Ref<PortalEffectObject> MakePortal(const char* path);
    void SendThroughPortal(UISectorIcon& icon);
    Routine CoAfterOpening();
    Routine CoBlinkUniverseBtn();

    Vec2 scrolldirection{0}, v2PreMouse{0}, v3firstTouch{0}, detailfirstTouch{0};
    float timetouchphaseended = 0, mouseDeltaTime = 0, touchDwTime = -1;
    bool touchOnControl = false;
    bool ReadMapTouches();
    void Glide();
    void Drag();
    void Pinch();
    void AddPanToObjects(Vec2 way);
    void ScaleContents(float scale);

    void UpdateCursors();
    void PlaceNameTags();
    // What names keep clear of.
    List<Area> ControlsOnScreen() const;
    List<Area> NoticesOnScreen() const;  // their drawer, which may be open, and the buttons that make room for it
    List<Area> ShipsOnScreen() const;

    HoldOfFlag targetComes;  // Until then no panel opens or closes.
    void ShowMapButtons(bool show);
    void ShowDetailFrame(bool show);
    void FindTargetAgain();
    void StopDetailRoutines();
    void CloseDetailAtOnce();
    void SetRadarAlpha(float alpha);
    void SetBottomMenuInteractable(bool on);
    void ShowEquipSlots(bool show);
    Routine ShowRaiderCor(bool show);
    Routine SelectedSectorIcon();
    Routine UnSelectedSectorIcon();
    Routine ShowPartsMenu();
    Routine HidePartsMenu();

    void OpenTargetView(const List<Shared<Parts>>& parts, int is_influencer, bool colony = false, bool mine = false);
    void OfferAttack(int need_food);
    void OfferNotice(void (UISector::*notice)());
    void FinishTargetView(const TargetInfo& target);

    template <class Output>
    std::function<void(Output&)> BattleStarter(int uranium);
    void CheckBattleFood();
    void AttackRefused();
    Routine CoEnterBattle();
};
