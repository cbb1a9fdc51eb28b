// From the reply that starts a battle to the ships on its screen.
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/drawing/SpriteGroup.h"
#include "game/GameManager.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "shared/replies/BattleReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "social/raid/UIWormhole.h"
#include "weapons/DmgHudTextManager.h"

namespace {

SectorObject AttackedObject() {
    // Returns a copy, so callers can read a field without a null check: with nothing selected on
    // the map they get the values of a default SectorObject.
    const Shared<SectorObject> selected = SectorManager::instance()->selectSectorObj;
    return selected ? *selected : SectorObject{};
}

// Keeps a reply in its slot and empties all others.
template <class Reply>
void KeepOnly(PartsManager& ships, Shared<Reply>& slot, Shared<Reply> reply) {
    // The slot is one of these very members, so the new reply has to be stored last or it would be
    // wiped again. The reply comes by value and so survives even if it already sat in a slot.
    // tempReqMonsterArenaOutput is left alone on purpose of order: the start against a monster
    // still reads it afterwards.
    ships.tempPvpOutput = nullptr;
    ships.tempPvPDummyOutput = nullptr;
    ships.tempColonyOutput = nullptr;
    ships.tempMonsterOutput = nullptr;
    ships.tempNpcOutput = nullptr;
    ships.tempMonsterArenaOutput = nullptr;
    ships.tempNamedPowerBattleOutput = nullptr;
    ships.tempRaidMonsterOutput = nullptr;
    slot = std::move(reply);
}

Shared<ShipData> NewBattleShip(bool enemy) {
    const auto ship = Make<ShipData>();
    ship->SetEnemy(enemy);
    return ship;
}

// In the arena the player leads its first monster.
void KeepBothSides(PartsManager& ships, const Shared<ReqMonsterArenaOutput>& arena) {
    // Decides whose parts the player's side will have when CreateShip builds it. Without an arena,
    // or with an arena whose monster list is empty or starts with null, the parts come from
    // myShip, which must then exist. The list holds the ship's own records, and parts in the hold
    // are not among them.
    ships.SetLegendShip(nullptr, 0);
    ships.arrBattleMyTempParts.clear();
    if (arena && !arena->arr_monster.empty() && arena->arr_monster[0])
        ships.arrBattleMyTempParts = arena->arr_monster[0]->arr_parts;
    else
        for (PartsController& part : ships.myShip->AllParts()) ships.arrBattleMyTempParts.push_back(part.dataParts);
    // A new ship for each battle, so no part, shield or noted skill of the last enemy is carried
    // over. CreateShip fills it.
    ships.enemyShip = NewBattleShip(true);
}

// A null with a type: a bare nullptr would fit every overload of SetBattle and the call would be
// ambiguous.
const Shared<ReqMonsterArenaOutput> kNoArena;

}  // namespace

void PartsManager::SetTarget(const List<Shared<Parts>>& parts) {
    arrBattleEnemyTempParts = parts;
    // The list is copied but its records are shared, so the full durability is seen by whoever
    // else holds them. Records in the hold keep their wear, as they get no object in battle.
    for (const Shared<Parts>& part : parts)
        if (part->is_in_cargo != 1) part->durability = 100;
}

void PartsManager::SetBattle(Shared<DoPvPOutput> reply) {
    // A revenge that was called off must not turn this battle into one.
    PublicFunc::instance()->revenge_id = PublicFunc::instance()->revenge_user = 0;
    KeepOnly(*this, tempPvpOutput, reply);
    SetBattle(kNoArena);
}

void PartsManager::SetRevengeBattle(Shared<DoPvPOutput> reply) {
    // Leaves revenge_id and revenge_user as they are, where the plain start resets them to 0. It
    // goes straight to KeepBothSides and so skips the animation.
    KeepOnly(*this, tempPvpOutput, reply);
    KeepBothSides(*this, kNoArena);
}

void PartsManager::SetBattle(Shared<DoRaidMonsterOutput> reply) {
    // The slot must be filled before the common start, which looks at it to choose between the
    // wormhole and the sector screen.
    KeepOnly(*this, tempRaidMonsterOutput, reply);
    SetBattle(kNoArena);
}

void PartsManager::SetBattle(Shared<DoPvPDummyOutput> reply) {
    KeepOnly(*this, tempPvPDummyOutput, reply);
    SetBattle(kNoArena);
}

void PartsManager::SetBattle(Shared<DoColonyOutput> reply) {
    BlackBoxManager::instance()->ColonyBattleEnter(AttackedObject().sub_type);
    KeepOnly(*this, tempColonyOutput, reply);
    SetBattle(kNoArena);
}

void PartsManager::SetBattle(Shared<DoNpcOutput> reply) {
    BlackBoxManager::instance()->NPCBattleEnter(AttackedObject().npc_type, 0);
    KeepOnly(*this, tempNpcOutput, reply);
    SetBattle(kNoArena);
}

void PartsManager::SetBattle(Shared<DoNamedPowerBattleOutput> reply) {
    KeepOnly(*this, tempNamedPowerBattleOutput, reply);
    // Takes the place of any target that was set before. KeepOnly moved its own copy of the
    // pointer, so the reply is still there to be read, but it must not be null.
    arrBattleEnemyTempParts = reply->arr_parts;
    SetBattle(kNoArena);
}

// The server starts a fight in the arena as it does one against a monster.
void PartsManager::SetBattle(Shared<DoMonsterOutput> reply) {
    // A waiting arena request is what tells the two fights apart. In the arena the monster battle
    // is not reported to BlackBoxManager.
    if (tempReqMonsterArenaOutput) {
        const auto arena = Make<DoMonsterArenaOutput>();
        // Copies only what both replies have from DoNpcOutput; anything else in the arena reply
        // keeps its default.
        static_cast<DoNpcOutput&>(*arena) = *reply;
        return SetBattle(arena);
    }
    BlackBoxManager::instance()->MonsterBattleEnter(AttackedObject().sub_type);
    KeepOnly(*this, tempMonsterOutput, reply);
    SetBattle(kNoArena);
}

void PartsManager::SetBattle(Shared<DoMonsterArenaOutput> reply) {
    KeepOnly(*this, tempMonsterArenaOutput, reply);
    SetBattle(tempReqMonsterArenaOutput);
}

// The ship's flight into the battle ends in GotoBattleScene.
void PartsManager::SetBattle(Shared<ReqMonsterArenaOutput> arena) {
    KeepBothSides(*this, arena);
    // This test is reliable because KeepOnly has just emptied the slot for any other kind of
    // battle.
    if (tempRaidMonsterOutput) GameManager::instance()->uiWormhole->StartMyShipBattleEnterAnimation();
    else GameManager::instance()->uiSector->StartMyShipBattleEnterAnimation();
}

void PartsManager::GotoBattleScene() {
    SavePartsPosition();
    PublicFunc::instance()->AddScene("BattleScene");
}

void PartsManager::CreateShip(bool bEnemy, Ref<Object> itcttrans) {
    // Each part is told both ships when it is made.
    if (!myShip) myShip = NewBattleShip(false);
    if (!enemyShip) enemyShip = NewBattleShip(true);
    const Shared<ShipData> ship = bEnemy ? enemyShip : myShip;
    Ref<Object>& root = bEnemy ? objEnemyShip : objMyShip;
    if (!root) root = Instantiate(bEnemy ? "Prefabs/_BaseShip/EnemyShip" : "Prefabs/_BaseShip/MyShip");
    root->name = bEnemy ? "EnemyShip" : "MyShip222";
    root->SetActive(true);
    if (!bEnemy) bShowMyShip = true;

    // Must come before the steps below, which work on the parts that are made here.
    CreateShipParts(root, bEnemy ? arrBattleEnemyTempParts : arrBattleMyTempParts, ship, bEnemy);
    if (!bEnemy) ship->CheckLegendParts(PublicVar::myPvpFlag);
    ship->SetShipData(bEnemy, root, itcttrans);
    if (bEnemy) ship->CheckLegendParts(AttackedObject().pvp_flag);
    CentreBattleShip(*ship);
    DmgHudTextManager::instance()->SetDmgHudTextManager(ship->listParts.Count());
    ship->ConnectParts();

    const Shared<NxBasic> basic = WWWServer::instance()->nx_basic;
    for (PartsController& part : ship->AllParts()) {
        if (bEnemy) part.m_partsmoveandreoder->ChangePainting(enemy_id_painting, enemy_is_influencer);
        else part.m_partsmoveandreoder->ChangePainting(my_id_painting, basic ? basic->is_influencer : 0);
        if (part.IsUnderWork()) part.ShowToolWithBattle();
        if (bEnemy) ship->NoteSkill(*part.dataParts);
    }
}

// An enemy may have been designed anywhere, so its cells move to the middle of the grid together with its parts.
void PartsManager::CentreBattleShip(ShipData& ship) {
    ship.CalculationSizeOfShip(ship.bEnemy);
    if (ship.listParts.empty()) return;
    const PartsController& first = *ship.listParts[0];
    // The first part's shift stands for that of the whole ship. If it began at x 12 and now lies
    // at 7.5, the shift is -4.5, which FloorToInt turns into -5, not -4. The offsets have to be
    // stored before the grid is rebuilt.
    const Vec2 moved = Vec2(first.object->LocalPosition()) - Vec2(first.fFirstposx, first.fFirstposy);
    if (ship.bEnemy)
        for (PartsController& part : ship.AllParts()) {
            part.fFirstDiffposx = FloorToInt(moved.x);
            part.fFirstDiffposy = FloorToInt(moved.y);
        }
    RebuildBatchedGrid(ship);  // for the engines at the stern and the plates at the bow
    const Vec2 size(ship.shipSizeX, ship.shipSizeY);
    // The area is a lower left corner and a size. The ship is centred on its root by now, so one
    // of 10 by 6 gets the corner (-5, -3).
    if (const Ref<SpriteLight> light = ship.objShip->Get<SpriteLight>()) light->area = {-size / 2.0f, size};
}
