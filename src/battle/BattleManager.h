// A battle from its set-up to its result. It exists only on the battle screen: it builds both ships, lets their parts
// and craft act on every fixed step, decides who has won and tells the server.
//
// Its sources are named after the topics below.
#pragma once

#include <array>

#include "battle/BattleKind.h"
#include "core/MonoSingleton.h"
#include "shared/Records.h"

class BattleFocusCamera;
class BattleNoticeManager;
class Button;
class EffectAnimation;
class Image;
class InterceptorController;
class JsonObject;
class Label;
class Missile;
class PartsController;
class PartsMoveAndSelect;
class ShipData;
class SkillManager;
class UIBattlePanel;
class UIBattleResult;
class UIBattleSituation;
class UIShipNameTag;
enum class EInterceptorKind;
struct DoRaidMonsterEndOutput;
struct ItctYou;
struct NewItctYou;
struct NewResultPvpOutput;
struct ResultPvpOutput;

enum class EGameState { EGame_Ready, EGame_Start, EGame_Battle, EGame_Destroy, EGame_Result, EGame_Pause };

// What the statistics list: a row for each part, or for each kind of part.
enum class ESituationType1 { etotal, eparts };
// What they are sorted by: the largest first, or from 10 on the smallest.
// clang-format off
enum class ESituationType2 {
    edamage, edamaged, erecover, erecovered, edefence, edura,
    edamage_rev = 10, edamaged_rev, erecover_rev, erecovered_rev, edefence_rev, edura_rev
};
// The weapon that a test of a single weapon tries.
enum class ETestPrefab {
    Canon, Electro, EnergyBall, Guide, LargeVulcan, Laser, MiniCanon, MiniLaser, Railgun, Vulcan, WideLaser, Crescendo,
    MonParasitic, MonLargeParasitic, MonTentacle, MonEyeFlash, MonLargeEyeFlash, MonSpit, MONNeedle
};
// clang-format on

class BattleManager : public MonoSingleton<BattleManager> {
public:
    // What the screen holds
    Ref<Object> objCanvas;
    Ref<UIBattlePanel> uiBattlePanel;
    Ref<UIBattleResult> uiBattleResult;
    OptionalRef<UIBattleSituation> uiBattleSituation;
    OptionalRef<UIShipNameTag> uiShipNameTag;
    OptionalRef<BattleNoticeManager> bnManager;
    OptionalRef<BattleFocusCamera> battleCameraMy, battleCameraEm;
    OptionalRef<SkillManager> skillManager;
    Ref<Image> imgYouFace, objBlackSprite;
    OptionalRef<Button> btnSkip;
    OptionalRef<Object> objMyAim, objYouAim;  // where the Accord parts of each side aim
    Ref<Object> transEffectmissile;           // the parent of pooled missiles and effects
    Ref<Object> transItct;                    // the parent of all craft
    Ref<PartsMoveAndSelect> cameraMoveAndZoom;

    // Which battle it is, and its set-up (BattleManager.cpp)
    EGameState eGameState = EGameState::EGame_Ready;
    int battleType = BattleKind::kNone;
    int objectSubType1 = 0, objectSubType2 = 0;  // of the target: a crew and its ship, or a monster and its level
    int idNamed = 0;                             // of a target that has a name, else 0
    int idPvpStart = 0;                          // the server's number of a battle against a player
    int64_t battleEnterTime = 0;                 // clock ticks
    float fGameSpeed = 1, lastGameSpeed = 1;
    float byMissileSpeed = 1;
    float singRangeaddValue = -2;             // added to a ship's scale, it gives single shots their blast range
    float fRealizationInspectorDistance = 3;  // cells around a part in which it can hit craft
    float distanceShip = 40;                  // cells between the ships
    bool IsColonyBattle() const { return battleType == BattleKind::kColony; }
    bool IsAgainstPlayer() const { return battleType == BattleKind::kPlayer || battleType == BattleKind::kDummy; }
    void ReceivedLoadData();
    void StartLoading();
    void SetGameSpeed(float value);
    void StartBattleShow();
    void BattleDialogCheck();
    void StartBattle(int = 0, int = 0);  // it takes a dialogue's answer, and ignores it
    // Hide and show the HUD while the fight is on, or with `bPower` at any time.
    void UIGone(bool bPower);
    void UIVisible(bool bPower);
    float GetMapWidth() const;
    void InitManager() {}  // a battle needs nothing before it loads

    // The fight and its end (BattleManagerLoop.cpp)
    int limitTime = 180, maxlimitTime = 180;  // seconds: left, and at the start
    float fChecktime = 0;                     // of the present second
    bool bWin = false, bGiveup = false;
    bool bSkip = false;  // the opening show was skipped
    bool CheckEndBattle(ShipData& ship) const;
    // The first outcome holds: later calls change nothing.
    void EndBattle(bool giveup, bool win);
    void EndForceBattle(bool giveup, bool win);
    void EndBattleGoToGameSceneAndServerDataPush();  // the player gives up
    void ForecdWinBattle();
    void ForecdDefeatBattle();
    void OnSkip();

    // The result (BattleManagerResult.cpp)
    void SaveBattleData();  // a defeat, which is reported if the player quits before the end
    void EndBattleAndResultShow();
    void EndBattleAndResultShow(int isWin, int = 0);
    // Takes the craft that are lost out of the hangar's stock.
    void CheckMyItct(const List<Ref<InterceptorController>>& fleet, bool colonybattle);
    static void NewRecivedShowBattleResult(NewResultPvpOutput& reply);
    void RecivedShowBattleResult(ResultPvpOutput& reply);
    void NewRecivedShowBattleResult3(DoRaidMonsterEndOutput& reply);
    void RecivedShowBattleResult(BaseOutput& reply);
    void EndBattleGoToGameScene();
    void GoToGameScene();

    // Craft, and when the enemy launches its own (BattleManagerCraft.cpp)
    int allObjectCounter = 1;          // the next id of an enemy's craft or a staged part
    int itctGoType = 1;                // a colony's launch plan, 1 to 4
    bool bAIInterceptorGoing = false;  // a launch is under way, and no other begins
    bool bICGoEnemyHpHalf = false, bICGoPartsDestory = false, bICGoHangerDamaged = false;  // each launches once
    int myMarcelineLv = 1, mySwordfishLv = 1, myNatterLv = 1, myMonster01Lv = 1;
    int enemyMarcelineLv = 1, enemySwordfishLv = 1, enemyNatterLv = 1, enemyMonster01Lv = 1;
    void CreateMyInterCeptor(int type, int level, int id_itct, bool bColonyBattle, bool equip);
    void CreateEnemyInterCeptor(const ItctYou& itct, bool bColonyBattle, bool bEquip);
    void CreateItctFromEquip();
    void CallItctWhenStudyDestroyed(EInterceptorKind kind, PartsController& parts, bool enemy);
    void AIInterceptorGo();
    void InterceptorGoHpHalf();
    void InterceptorGoPartsDestroy();
    void InterceptorGoHangerDamaged();
    void InterceptorGoColonyPartsDamaged();
    void AllEnemyItctGoColony();
    static int GetPickItctNum(int allNum, int alreadyPickNum);

    // Where the ships stand, and the camera's shows before and after the fight (BattleManagerShows.cpp)
    float startShowShipXValue = 5;  // cells that each ship flies towards the other
    float fBattleEndMoveAndZoomTime = 1, cameraMoveTime = 2;
    float enemyArcCenterMargin = 0.5f, enemyArcRightMargin = 0.2f, arcsTopMargin = 0.1f, arcsBottomMargin = 0.1f;
    bool bFocuseCamera = false;
    void CalculationSizeOfCameraRect();
    void CalculationSizeOfCameraRectColonyBattle();
    float GetCameraSizeOfShipSize(bool bEnemy) const;  // that shows the whole ship
    Routine BlackFadeIn(float sec);
    Routine BlackFadeOut(float sec);
    Routine ShipMove(float time);

    // Explosions, decorations that are blown off, and close-ups (BattleManagerEffects.cpp)
    std::array<List<Ref<PartsController>>, 2> listDeco;  // the player's, then the enemy's
    std::array<List<int>, 2> listDecoDestoryHp;          // percent of the ship's hit points, the largest first
    void AddEffectAnimatonPool(PartsController& parts);
    void AddEffectAnimatonPool(Ref<Missile> mis);
    Ref<EffectAnimation> GetEffectBomb(Missile& missile, float bombDistance, float bombRotate);
    void ShowEffectImg(Missile& missile, PartsController& up, Vec3 pos, float bombDistance, float bombRotate);
    void ShowEffectImg(Missile& missile, InterceptorController& ic, Vec3 pos, float bombDistance, float bombRotate);
    void ShowEffectImg(Missile& missile, Vec3 pos, float bombDistance, float bombRotate);
    void ShowEffectSectionShield(PartsController& pc, Vec3 v3Pos, Vec3 v3HitPos, Vec3 v3Rotation, float shieldSize,
                                 float childZ, float bombDistance, bool bPerfectDefence);
    void CheckDecoPartsDestroy(ShipData& sd);
    void SetPartsFocusCamera(PartsController& parts, bool enemy);
    void UnSetPartsFocusCamera(PartsController& parts, bool enemy);

    // Statistics (BattleManagerStatistics.cpp)
    ESituationType1 eShowSituationtype1 = ESituationType1::etotal;
    ESituationType2 eShowSituationtype2 = ESituationType2::edamage;
    float fMyMaxDamage = 0, fMyMaxDamaged = 0, fMyMaxRecovery = 0;  // of one part
    float fMyTotalDamage = 0, fMyTotalDamaged = 0, fMyTotalRecovery = 0;
    float fMyMaxDamageParts = 0, fMyMaxDamagedParts = 0, fMyMaxRecoveryParts = 0;  // of one kind of part
    float fEmMaxDamage = 0, fEmMaxDamaged = 0, fEmMaxRecovery = 0;
    float fEmTotalDamage = 0, fEmTotalDamaged = 0, fEmTotalRecovery = 0;
    float fEmMaxDamageParts = 0, fEmMaxDamagedParts = 0, fEmMaxRecoveryParts = 0;
    static int GetShieldValue(const PartsController& part);  // the points that its shields took
    static bool CountsShieldAsDamage(int kind_parts);
    void ReSetBattleResultInfomation();
    List<Ref<PartsController>> SortBattleInfomation(bool enmemy) const;
    OrderedMap<int, CBattleInfomaionPartsData> SortBattleInfomationParts(bool enmemy);

    // Staged battles, whose ships stand in the screen, and the testers' buttons (BattleManagerStaged.cpp)
    bool bTestBattle = false, bOpeningBattle = false;
    bool bTestColonyBattle = false, bTestAttackPartsBattle = false, bTestBattleEquipSetting = false;
    bool bImmortalMode = false;  // parts lose no hit points
    ETestPrefab eTestPrefab = ETestPrefab::Canon;
    List<int> strTestPrefabNames;  // the kind of part for each ETestPrefab
    int nTestAttackPartsBattleLv = 1;
    List<int> arrTestMyItctCount, arrTestMyItctLv, arrTestEmItctCount, arrTestEmItctLv;  // by kind of craft
    OptionalRef<Object> objOpeningMyShip, objOpeningEnemyShip;
    OptionalRef<Button> btnsupermode, btnForcedWin, btnForcedDefeat, btnPowerMode, btnContinueMissile;
    OptionalRef<Label> txtPowerMode, txtContinueMissile;
    void TestBattleReStart();

    void OnCreate() override;
    void OnStart() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    FIELDS(objCanvas, uiBattlePanel, uiBattleResult, uiBattleSituation, uiShipNameTag, bnManager, battleCameraMy,
           battleCameraEm, skillManager, imgYouFace, objBlackSprite, btnSkip, objMyAim, objYouAim, transEffectmissile,
           transItct, limitTime, distanceShip, bTestBattle, bOpeningBattle, bTestColonyBattle, bTestAttackPartsBattle,
           bTestBattleEquipSetting, eTestPrefab, strTestPrefabNames, nTestAttackPartsBattleLv, arrTestMyItctCount,
           arrTestMyItctLv, arrTestEmItctCount, arrTestEmItctLv, objOpeningMyShip, objOpeningEnemyShip, btnsupermode,
           btnForcedWin, btnForcedDefeat, btnPowerMode, btnContinueMissile, txtPowerMode, txtContinueMissile)
    OPERATIONS(OnDestory, TestBattleReStart)

    // Nothing calls these at present.
    void OnDestory() { StopAllRoutines(); }
    void UISetting() {}  // the screen's template has set everything
    Routine EndBattleNoAttackParts(Shared<ShipData> ship);
    bool CheckVictory() const { return bWin; }
    // Base64 of a text's length and its gzip stream. Nothing comes of what is no such text.
    static std::string Compress(const std::string& text);
    static std::optional<std::string> Decompress(const std::string& packed);

private:
    static constexpr float kCloseUpSize = 5.6f;  // of the camera when the opening show begins
    void LoadFromReply();
    void ChooseBattleType();
    void CreateCraftFromReply();
    void FinishLoading();
    void PrepareScreens();
    void DrawDecoThresholds();
    void ShowSectorSky();
    void StartColonyParts();
    void StartParts();

    bool bResultBegun = false;  // the result is on its way to the server, and is not sent a second time
    bool bLeaving = false;
    bool Decide(bool giveup, bool win);  // false when the battle was decided before
    void CheckTimer();
    Routine CheckEndBattleWhenStart(float delay);
    void CheckMyShipBroken();
    void PlayEndAndReport();
    void ForceOutcome(bool win);

    void SendResult(const List<int>& usedSkills, int id_revenge);
    Routine CoOfferToSendAgain(List<int> usedSkills, int id_revenge);
    void ShowResultScreen();
    void ShowRewards(const ResultPvpOutput& reply);

    Ref<InterceptorController> ParkCraft(int type, int level, bool enemy, bool bColonyBattle, bool equip);
    void LaunchOnce(bool& mark);
    Routine AIInterceptorGoCor();
    Routine AllEnemyItctGoColonyCor();

    void PlaceShips(float myX, float enemyX, Vec2 mapSize);
    Routine StartBattleShowCor();
    Routine CoSkipAnimation();
    Routine CameraMove1(Vec2 start, float step, float seconds);
    Routine CameraMove2(Vec3 position, float seconds);
    Routine CameraMove3(float time);
    Routine CoDefeatBombEffect(int isWin);
    Routine CoMoveEndBattle(int isWin);

    Routine CoEndEffect(Ref<PartsController> parts, bool enemy);

    void BindTesterButtons();
    void LoadStaged();
    Ref<Object> MakeWeaponTestShip();
    void BuildStagedShip(Ref<Object> root, bool enemy);
    void CreateTestCraft();
};
