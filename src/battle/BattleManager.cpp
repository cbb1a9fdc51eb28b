// From the screen's creation to the first shot.
#include "battle/BattleManager.h"

#include "battle/controllers/NightingaleController.h"
#include "battle/screens/BattleNoticeManager.h"
#include "battle/screens/UIBattlePanel.h"
#include "battle/screens/UIBattleResult.h"
#include "battle/screens/UIBattleSituation.h"
#include "boot/OpeningManager.h"
#include "boot/sound/SoundManager.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Particles.h"
#include "engine/objects/World.h"
#include "map/ObjectNames.h"
#include "map/SectorManager.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "partsui/UIShipNameTag.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/ObjectKinds.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/GuildReplies.h"
#include "shared/tables/EKindMissile.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"
#include "social/guild/GuildManager.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectPoolManager.h"
#include "weapons/MissilePoolManager.h"
#include "weapons/SkyBoxMovement.h"
#include "weapons/beams/ChainLightningMissile.h"
#include "weapons/skills/SkillManager.h"
#include "weapons/skills/UISkillBtnParent.h"

template struct Registered<BattleManager>;

namespace {

constexpr int kColonyLaunchPlans = 4;
constexpr float kEmptyEnemyCheckSeconds = 2;

// Flagships, captains of the story and raid bosses are shown to the player before the fight.
bool DeservesOpeningShow(const Shared<SectorObject>& target) {
    constexpr int kFirstStoryCrew = 100;
    if (!target) return false;
    const bool flagship =
        target->object_type == OBJ_npc && (IsCaptainsShip(target->sub_type) || target->npc_type >= kFirstStoryCrew);
    // A target with a pvp_flag, which ChooseBattleType keeps as idNamed, gets the show whatever
    // its object type is.
    return flagship || target->object_type == OBJ_raid || target->pvp_flag > 0;
}

// Compares each part of one ship with each part of the other, in the plane. The result is 0 when
// either ship has no parts.
float LongestDistanceBetween(const ShipData& one, const ShipData& other) {
    std::vector<Vec2> places;
    for (const PartsController& part : other.AllParts()) places.push_back(PlanePosition(*part.object));
    float longest = 0;
    for (const PartsController& part : one.AllParts()) {
        const Vec2 from = PlanePosition(*part.object);
        for (const Vec2& to : places) longest = std::max(longest, glm::distance(from, to));
    }
    return longest;
}

// Lays the grid out around the place where the ship stands now. It has to run before
// SetPartsOnBatchedGrid puts the ship's parts on that grid, and again when the ship has moved
// since.
void ResetGrid(ShipData& ship) {
    const Vec3 place = ship.objShip->Position();
    ship.InitGrid(ToInt(place.x), ToInt(place.y));
}

// Collects the parts that carry a NightingaleController and lets each look at its neighbours. The
// list is emptied first, so a repeated start does not enter a healer twice.
void FindHealers(ShipData& ship) {
    ship.listNightingale.clear();
    for (PartsController& part : ship.AllParts()) {
        const Ref<NightingaleController> healer = part.object->Get<NightingaleController>();
        if (!healer) continue;
        ship.listNightingale.push_back(healer);
        healer->CheckNearParts();
    }
}

}  // namespace

void BattleManager::OnCreate() {
    // Only a test battle passes without bBattleIng. An opening battle needs the flag set
    // beforehand, because OnStart makes the same check before it sets the flag itself.
    if (!bTestBattle && !PublicFunc::instance()->bBattleIng) return;
    BindTesterButtons();
    // Taken before the countdown begins, so that the full time which the screen sets stays known.
    maxlimitTime = limitTime;
    enemyArcCenterMargin = arcsTopMargin = 0.5f;
    enemyArcRightMargin = arcsBottomMargin = 0.3f;
    if (!skillManager) skillManager = SkillManager::instance();
    bSkip = false;
    // A screen may have no skip button, so set-up that every battle needs must stay above this
    // line.
    if (!btnSkip) return;
    btnSkip->object->SetActive(false);
    Utills::AddButtonEvent(btnSkip, [this] { OnSkip(); });
}

void BattleManager::OnStart() {
    const Ref<PublicFunc> common = PublicFunc::instance();
    if (!bTestBattle && !common->bBattleIng) return;
    instance();  // Parts ask IsCreate, which knows only a manager that was asked for.
    // A staged battle brings its own camera, which is not shown yet when the manager is created.
    const Ref<Camera> camera = Camera::Main();
    cameraMoveAndZoom = camera->object->Get<PartsMoveAndSelect>();
    camera->size = kCloseUpSize;
    // An ordinary battle can load at once, since the server's reply already describes it. Opening
    // and test battles go on below, where the version and the tables are checked first.
    if (!bOpeningBattle && !bTestBattle) {
        StartLoading();
        ShowSectorSky();
        SoundManager::instance()->PlayBgmSoundFade("war_Loop");
        return;
    }
    common->bBattleIng = true;
    if (bOpeningBattle) PopupManager::instance()->OpenLoadingPopup(0);  // Its music begins when the ships appear.
    else SoundManager::instance()->PlayBgmSoundFade("op_01");
    const Ref<WWWServer> www = WWWServer::instance();
    // When the data is there already, the check is left out and the battle goes on within this
    // same call.
    if (www->bLoadData) return ReceivedLoadData();
    // The callback may run several times with its progress. Only the call in which done has
    // reached the total goes on, so loading does not begin on half the data.
    www->VersionAndLutCheck(IfAlive(this, [this](int done, int total) {
        if (done == total) ReceivedLoadData();
    }));
}

void BattleManager::ReceivedLoadData() {
    // While this mark stays set, OnStart takes the short way and does not ask for the data again.
    if (bTestBattle) WWWServer::instance()->bLoadData = true;
    PopupManager::instance()->CloseLoadingPopup();
    if (bOpeningBattle) {
        OpeningManager::bDataLoadComplete = true;  // The opening goes on when its first dialogue is over.
        return;
    }
    StartLoading();
    ShowSectorSky();
}

void BattleManager::ShowSectorSky() {
    // The sky is optional. A sector id of 0 or less shows the sky of sector 1.
    if (cameraMoveAndZoom->skyBox)
        cameraMoveAndZoom->skyBox->ChangeBg(std::max(SectorManager::instance()->mySectorID, 1));
}

// Walks through every object of the world, so it is meant for a change of speed and not for each
// frame. Hidden particle systems are included, so that one which is shown later runs at the right
// speed too. Systems created after the call are not touched.
void BattleManager::SetGameSpeed(float value) {
    lastGameSpeed = fGameSpeed = value;
    for (const Object* root : WorldRoots())
        for (const Ref<ParticleSystem>& particles : root->GetAllInChildren<ParticleSystem>(Hidden::Include))
            particles->speed = value;
}

// Builds the battle in a fixed order: speed, launch marks, pools and counters first, then both
// ships and their craft, from the staged screen or from the reply. FinishLoading comes last
// because it measures the ships and sets up missiles from the pool.
void BattleManager::StartLoading() {
    SetGameSpeed(1);
    // Each of these marks holds back a launch while it is set. One left over from an earlier
    // battle would keep the craft of this one in their hangar.
    bAIInterceptorGoing = bICGoEnemyHpHalf = bICGoPartsDestory = bICGoHangerDamaged = bGiveup = false;
    EffectPoolManager::instance()->InitEffectPoolManager();
    MissilePoolManager::instance()->InitMissilePoolManager();
    // DrawDecoThresholds divides the hit points by the length of these lists, so entries of an
    // earlier battle would make the bands too narrow.
    listDeco = {};
    PartsManager& ships = *PartsManager::instance();
    ships.nMyNatStudyItctDestroyedCount = ships.nMyMarStudyItctDestroyedCount = ships.nMySwoStudyItctDestroyedCount = 0;
    ships.nEmNatStudyItctDestroyedCount = ships.nEmMarStudyItctDestroyedCount = ships.nEmSwoStudyItctDestroyedCount = 0;
    if (bTestBattle) LoadStaged();
    else LoadFromReply();
    FinishLoading();
}

void BattleManager::LoadFromReply() {
    // This has to come first: IsColonyBattle, which picks the camera's calculation below, reads
    // the type that is chosen here.
    ChooseBattleType();
    PartsManager& ships = *PartsManager::instance();
    ships.CreateShip(false, transItct);
    ships.CreateShip(true, transItct);
    if (IsColonyBattle()) CalculationSizeOfCameraRectColonyBattle();
    else CalculationSizeOfCameraRect();
    CreateCraftFromReply();
}

// The reply that was kept says what kind of battle this is.
void BattleManager::ChooseBattleType() {
    PartsManager& ships = *PartsManager::instance();
    ResManager& res = *ResManager::instance();
    const Shared<SectorObject> selected = SectorManager::instance()->selectSectorObj;
    // A copy, or an empty record when nothing is selected, so that the branches below can read its
    // fields without a check.
    const SectorObject target = selected ? *selected : SectorObject{};
    const auto choose = [this](int type, int subType1, int subType2, const Sprite* face) {
        battleType = type;
        objectSubType1 = subType1;
        objectSubType2 = subType2;
        imgYouFace->sprite = face;
    };
    idPvpStart = 0;
    idNamed = target.pvp_flag;
    // The first reply that is set decides, in this order. A reply of another kind that is still
    // kept from before would therefore win over a later branch.
    if (ships.tempPvpOutput) {
        choose(BattleKind::kPlayer, 0, 0, res.GetFaceOfCaptain(target.id_object));
        idPvpStart = ships.tempPvpOutput->id_pvp_start;
    } else if (ships.tempPvPDummyOutput) {
        choose(BattleKind::kDummy, 0, 0, res.GetFaceOfCaptain(target.id_object));
        idPvpStart = ships.tempPvPDummyOutput->id_pvp_start;
    } else if (ships.tempColonyOutput) {
        choose(BattleKind::kColony, target.sub_type, 0, res.GetColonyProfile(target.sub_type));
    } else if (ships.tempNpcOutput) {
        choose(BattleKind::kNpc, target.npc_type, target.sub_type,
               idNamed != 0 ? res.GetNamdProfile(idNamed) : res.GetCrewProfile(target.npc_type));
    } else if (ships.tempMonsterOutput || ships.tempMonsterArenaOutput) {
        choose(ships.tempMonsterOutput ? BattleKind::kMonster : BattleKind::kArena, target.sub_type,
               target.object_level, res.GetMonsterProfile(target.object_level));
    } else if (const Shared<DoNamedPowerBattleOutput> named = ships.tempNamedPowerBattleOutput) {
        // Only an ai_type of 1 or 2 is taken over as the battle's type. With any other value, such
        // as 3, battleType stays what it was.
        const bool known = named->ai_type == BattleKind::kNpc || named->ai_type == BattleKind::kMonster;
        idNamed = named->pvp_flag;
        choose(known ? named->ai_type : battleType, named->npc_type, 0, res.GetNamdProfile(idNamed));
    } else if (ships.tempRaidMonsterOutput) {
        const Ref<GuildManager> guild = GuildManager::instance();
        // Without a selected raid the record is empty. Its npc_type is then 0, and the face is
        // looked up among the monsters.
        const NxRaidInfo boss = guild->selectRaidInfo ? *guild->selectRaidInfo : NxRaidInfo{};
        choose(BattleKind::kRaid, 0, 0,
               boss.npc_type != 0 ? res.GetCrewProfile(boss.npc_type) : res.GetMonsterProfile(boss.level));
        const Sprite* crewIcon = nullptr;
        // PrepareScreens puts this name on the enemy's name tag later.
        ships.tempShipName = guild->GetSelectWavename(crewIcon, false);
    } else {
        // With no reply at all the face that is on the screen is handed back, so it does not
        // change.
        choose(BattleKind::kNone, 0, 0, imgYouFace->sprite);
    }
}

void BattleManager::FinishLoading() {
    const PartsManager& ships = *PartsManager::instance();
    ShipData &mine = *ships.myShip, &enemy = *ships.enemyShip;
    CreateItctFromEquip();
    mine.CheckPowerSuplyEquip(false);
    enemy.CheckPowerSuplyEquip(false);
    mine.CheckAccordPartsAndTron(objMyAim);
    enemy.CheckAccordPartsAndTron(objYouAim);
    // The chain lightnings in the pool are created for the widest gap between a part of one ship
    // and a part of the other. Both ships must therefore stand in their places by now.
    const float reach = LongestDistanceBetween(mine, enemy);
    for (const Ref<Missile>& lightning : MissilePoolManager::instance()->GetListMissile(Missile_parts_electronic))
        lightning->object->Get<ChainLightningMissile>()->CreateChainLightning(reach);
    // Until StartBattle changes this to EGame_Battle, UIGone and UIVisible do nothing unless they
    // are called with bPower.
    eGameState = EGameState::EGame_Start;
    battleEnterTime = Clock::Ticks();
    enemy.AddLegendHp();
    enemy.AddRaidBuff();
    PrepareScreens();
    DrawDecoThresholds();
    // An opening battle stops here with its HUD hidden. It gets no skills, no show and no saved
    // defeat, and StartBattle has to be called for it from elsewhere.
    if (bOpeningBattle) return UIGone(true);

    skillManager->InitSkillManager();
    StartBattleShow();
    // Holds the camera still during the show. StartBattle releases it, while in a test battle it
    // is free from the start.
    PublicVar::bDontMoveBattleCameara = !bTestBattle;
    SaveBattleData();
    enemy.objShip->SetLocalScale({ships.fEnemyShipScale, ships.fEnemyShipScale, -1});
    mine.objShip->SetLocalScale({ships.fMyShipScale, ships.fMyShipScale, 1});
}

void BattleManager::PrepareScreens() {
    uiBattlePanel->Init();
    uiBattleResult->Init();
    if (uiBattleSituation) uiBattleSituation->Init();
    if (uiShipNameTag) {
        uiShipNameTag->SetShipName(bTestBattle ? "Conquer" : ShownName(PartsManager::instance()->tempShipName));
        uiShipNameTag->object->SetActive(false);
    }
    uiBattlePanel->object->SetActive(true);
    if (bnManager) bnManager->object->SetActive(true);
    // UIVisible refuses to show the HUD while this screen is active, so it has to be hidden before
    // the fight.
    uiBattleResult->object->SetActive(false);
    if (uiBattleSituation) uiBattleSituation->object->SetActive(false);
}

// Each decoration gets an equal band of its ship's hit points, and is blown off somewhere within it.
void BattleManager::DrawDecoThresholds() {
    for (size_t side = 0; side < listDeco.size(); ++side) {
        const int count = listDeco[side].Count();
        listDecoDestoryHp[side].clear();
        for (int band = count - 1; band >= 0; --band) {
            // Three decorations give a width of 33 and thresholds within 66 to 98, 33 to 65 and 0
            // to 32, the largest first. Without decorations the loop does not run, so nothing is
            // divided by zero. With more than 100 the width is 0, and so is each threshold.
            const int width = 100 / count;
            listDecoDestoryHp[side].push_back(width * band + Random::Range(0, width));
        }
    }
}

void BattleManager::StartBattleShow() {
    // The show's routine is started in every case. A battle that deserves none then goes through
    // OnSkip at once, the same way that the skip button takes, so both ways lead on to the fight
    // alike.
    RestartRoutine(&BattleManager::StartBattleShowCor);
    if (bTestBattle || !DeservesOpeningShow(SectorManager::instance()->battleObject)) OnSkip();
}

// Hands StartBattle over as the callback of the opening dialogue. The type, the target's subtype
// and its name's number go along to tell which dialogue fits.
void BattleManager::BattleDialogCheck() {
    EventManager::instance()->BattleStartDialog(battleType, objectSubType1, idNamed,
                                                IfAlive(this, &BattleManager::StartBattle));
}

void BattleManager::StartBattle(int, int) {
    PartsManager& ships = *PartsManager::instance();
    ShipData &mine = *ships.myShip, &enemy = *ships.enemyShip;
    PublicVar::bDontMoveBattleCameara = false;
    eGameState = EGameState::EGame_Battle;
    if (IsColonyBattle()) {
        StartColonyParts();
    } else {
        StartParts();
        // An opening battle only needs its parts to act. Skills, the power check, the healers and
        // the delayed check for an early end are left out.
        if (bOpeningBattle) return;
        // Players decide for themselves which skills defend their ship.
        if (!IsAgainstPlayer())
            enemy.bUseConverging = enemy.bUseNuclear = enemy.bUseZzone = enemy.bUseWideraider = true;
        // For a player's ship the flags are passed on as they were loaded. For other enemies they
        // have just been switched on.
        skillManager->StartBattleCheck(enemy.bUseConverging, enemy.bUseNuclear, enemy.bUseZzone, enemy.bUseWideraider);
    }
    ships.CheckPartsPowerOnBattle(mine, false);
    if (bTestBattle) battleType = bTestColonyBattle ? BattleKind::kColony : BattleKind::kPlayer;
    ships.CheckPartsPowerOnBattle(enemy, true);
    CheckMyShipBroken();
    FindHealers(mine);
    FindHealers(enemy);
    StartRoutine(&BattleManager::CheckEndBattleWhenStart, kEmptyEnemyCheckSeconds);
}

// Only craft attack a colony: the player's parts and skills rest.
void BattleManager::StartColonyParts() {
    PartsManager& ships = *PartsManager::instance();
    ShipData &mine = *ships.myShip, &colony = *ships.enemyShip;
    skillManager->uiSkillBtnParent->object->SetActive(false);
    // The upper bound is left out of the draw, hence the + 1 for plans 1 to 4. The plan is drawn
    // before the launch on the next line, which goes by it.
    itctGoType = Random::Range(1, kColonyLaunchPlans + 1);
    AllEnemyItctGoColony();
    cameraMoveAndZoom->SetColonyBattleMove(0);
    ResetGrid(mine);
    ResetGrid(colony);
    // These parts are put on the grid, but StartBattle is not called on them, and that is what
    // keeps them at rest.
    for (PartsController& part : mine.AllParts()) ships.SetPartsOnBatchedGrid(mine, part);
    for (PartsController& part : colony.AllParts()) {
        part.SetArrBatch(true);
        ships.SetPartsOnBatchedGrid(colony, part);
        part.StartBattle();
    }
}

void BattleManager::StartParts() {
    PartsManager& ships = *PartsManager::instance();
    AIInterceptorGo();
    // The player's ship comes first, and each part starts as soon as it is placed. A part's
    // StartBattle can therefore not count on the enemy's grid, nor on later parts of its own ship,
    // being ready.
    for (ShipData* ship : {ships.myShip.get(), ships.enemyShip.get()}) {
        ResetGrid(*ship);
        for (PartsController& part : ship->AllParts()) {
            ships.SetPartsOnBatchedGrid(*ship, part);
            part.StartBattle();
        }
    }
}

void BattleManager::UIGone(bool bPower) {
    if (bPower || eGameState == EGameState::EGame_Battle) uiBattlePanel->object->SetActive(false);
}

// The camera of a colony battle may arrive when the result is on the screen already.
void BattleManager::UIVisible(bool bPower) {
    if (uiBattleResult->object->Active()) return;
    if (bPower || eGameState == EGameState::EGame_Battle) uiBattlePanel->object->SetActive(true);
}

// Valid only after OnStart has got past its first check, since cameraMoveAndZoom is found there.
float BattleManager::GetMapWidth() const { return cameraMoveAndZoom->GetMapWidth(); }
