// Battles that no server has started: the testers' and the one of the opening. Their ships are templates whose parts
// stand for the real ones, which are made in their places.
#include "battle/BattleManager.h"
#include "battle/StagedPart.h"
#include "battle/TestBattleEquipSettingManager.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/objects/Screens.h"
#include "resources/ResManager.h"
#include "shared/replies/BattleReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "weapons/DmgHudTextManager.h"
#include "weapons/skills/SkillManager.h"

// Each ship starts as a tree of StagedPart placeholders, which become Parts records and then
// working parts under the same root. LoadStaged leads: it makes both ShipData objects, has
// BuildStagedShip fill them, and only then places the ships, connects their parts and adds the
// craft, because those steps need finished ships. The two ships share allObjectCounter, which
// numbers their parts as shooters. Apart from this, BindTesterButtons wires the buttons that end a
// battle or flip the test flags.
template struct Registered<StagedPart>;

namespace {

// Part ids are these bases plus the part's index, so the ids of the two ships stay apart as long
// as the player has no more than 900 parts.
constexpr int kFirstStagedId = 100, kFirstStagedEnemyId = 1000;
constexpr int kStagedSkillUses = 10, kStagedEnemySkillUses = 2;
constexpr int kTestCraftIdsPerKind = 10'000;

// The enemy is always whole; the player's parts may be staged as wrecks or building sites.
Shared<Parts> StagedRecord(const StagedPart& placed, int index, bool enemy) {
    // This is false for the enemy whatever its template says, which is how its parts come out
    // complete, at their own level and with a durability of 100.
    const auto is = [&](EPartsState state) { return !enemy && placed.state == state; };
    const auto record = Make<Parts>();
    record->id_parts = index + (enemy ? kFirstStagedEnemyId : kFirstStagedId);
    record->kind_parts = placed.kind;
    // A building site has level 0 and is incomplete, while a part being upgraded is incomplete but
    // keeps its level.
    record->level = is(EPartsState::building) ? 0 : placed.level;
    record->durability = is(EPartsState::destroyed) ? 0 : 100;
    record->is_complete = !is(EPartsState::upgrading) && !is(EPartsState::building);
    // The template's position becomes a whole cell, so a placeholder slightly off the grid snaps
    // to the nearest one.
    record->x = RoundToInt(placed.object->LocalPosition().x);
    record->y = RoundToInt(placed.object->LocalPosition().y);
    record->use_skill = 1;
    return record;
}

// Kinds count from 1, so kind must not be less. A list that is too short gives 0, which lets the
// test settings leave out the later kinds.
int TestValue(const List<int>& byKind, int kind) {
    return kind <= byKind.Count() ? byKind[static_cast<size_t>(kind - 1)] : 0;
}

}  // namespace

void BattleManager::BindTesterButtons() {
    // The tester buttons are optional in a scene, and this one stands for the whole group.
    if (!btnsupermode) return;
    btnsupermode->object->SetActive(PublicVar::bSuperUser);
    const List<Ref<Button>> buttons = {btnForcedWin, btnForcedDefeat, btnPowerMode, btnContinueMissile};
    // They start hidden for everyone, and a press on btnsupermode shows or hides them.
    for (const Ref<Button>& button : buttons) button->object->SetActive(false);
    if (!PublicVar::bSuperUser) return;

    // The label is read from the flag, so this has to run after each change of it.
    const auto showFireMode = [this] {
        txtContinueMissile->text = PublicVar::bContinueMissile ? "계속발사" : "터지고발사";
    };
    showFireMode();
    txtPowerMode->text = bImmortalMode ? "무적모드" : "무적x";
    // The list is captured by value because the local one is gone by the time the button is
    // pressed.
    Utills::AddButtonEvent(btnsupermode, [buttons] {
        for (const Ref<Button>& button : buttons) button->object->SetActive(!button->object->Active());
    });
    Utills::AddButtonEvent(btnForcedWin, [this] { ForecdWinBattle(); });
    Utills::AddButtonEvent(btnForcedDefeat, [this] { ForecdDefeatBattle(); });
    Utills::AddButtonEvent(btnPowerMode, [this] {
        bImmortalMode = !bImmortalMode;
        txtPowerMode->text = bImmortalMode ? "무적O" : "무적x";
    });
    Utills::AddButtonEvent(btnContinueMissile, [showFireMode] {
        PublicVar::bContinueMissile = !PublicVar::bContinueMissile;
        showFireMode();
    });
}

void BattleManager::TestBattleReStart() { PublicFunc::instance()->MoveScene(std::string(Screens::Active()), false); }

void BattleManager::LoadStaged() {
    PartsManager& ships = *PartsManager::instance();
    // Both objects must be in PartsManager before BuildStagedShip, which fetches them from there.
    ships.myShip = Make<ShipData>();
    ships.myShip->SetEnemy(false);
    ships.enemyShip = Make<ShipData>();
    ships.enemyShip->SetEnemy(true);
    if (bTestColonyBattle) battleType = BattleKind::kColony;

    // The opening battle uses the ships already set in the scene; the others make theirs from
    // prefabs.
    if (bOpeningBattle) BuildStagedShip(objOpeningMyShip, false);
    else BuildStagedShip(bTestAttackPartsBattle ? MakeWeaponTestShip() : Instantiate("Prefabs/_MyShip/MyShip"), false);
    BuildStagedShip(bOpeningBattle ? Ref<Object>(objOpeningEnemyShip) : Instantiate("Prefabs/_EnemyShip/EnemyShip"),
                    true);

    // Placing reads the objects and sizes of both ships, which were created empty above, so it
    // can't come before they are built.
    if (bTestColonyBattle) CalculationSizeOfCameraRectColonyBattle();
    else CalculationSizeOfCameraRect();
    ships.myShip->ConnectParts();
    ships.enemyShip->ConnectParts();
    CreateTestCraft();
    DmgHudTextManager::instance()->SetDmgHudTextManager(ships.myShip->listParts.Count() +
                                                        ships.enemyShip->listParts.Count());
}

// One weapon alone. A lab comes twice, so that the battle goes on when the first one has let its craft out.
Ref<Object> BattleManager::MakeWeaponTestShip() {
    const Ref<Object> ship = Instantiate("Prefabs/_BaseShip/MyShip");
    // Without the equipment settings this stays null, and level and kind come from the manager's
    // own test fields.
    const Ref<TestBattleEquipSettingManager> settings =
        bTestBattleEquipSetting ? TestBattleEquipSettingManager::instance() : nullptr;
    const int level = settings ? settings->partsLevel : nTestAttackPartsBattleLv;
    const int kind = settings ? settings->ePartsKind : strTestPrefabNames[static_cast<size_t>(eTestPrefab)];
    int width = 0, height = 0;
    PartsManager::GetPartsSizeXY(kind, width, height);
    for (int copy = 0; copy < (kStudyParts.Has(kind) ? 2 : 1); ++copy) {
        const Ref<StagedPart> part = Object::Make("Part", ship)->Add<StagedPart>();
        part->kind = kind;
        part->level = level;
        // The second copy sits one part's height above the first: with a height of 3 they stand at
        // 0 and 3 and don't overlap.
        part->object->SetLocalPosition(Vec3(0, copy * height, 0));
    }
    return ship;
}

void BattleManager::BuildStagedShip(Ref<Object> root, bool enemy) {
    PartsManager& ships = *PartsManager::instance();
    const Shared<ShipData> ship = enemy ? ships.enemyShip : ships.myShip;
    (enemy ? ships.objEnemyShip : ships.objMyShip) = root;
    root->SetPosition(Vec3(0));

    List<Shared<Parts>> records;
    // Inactive placeholders count too, so a part hidden in the template still gets built.
    for (const Ref<StagedPart>& placed : root->GetAllInChildren<StagedPart>(Hidden::Include)) {
        const Shared<Parts> record = StagedRecord(*placed, records.Count(), enemy);
        placed->equip.resize(PublicVar::nMaxItemSlotNum);
        for (size_t slot = 0; slot < placed->equip.size(); ++slot) {
            // The record is added only after this loop, so the count is still the part's index.
            // With 4 slots the first part's items would be 1 to 4 and the second's 5 to 8, which
            // keeps them distinct within a ship.
            const int itemId = PublicVar::nMaxItemSlotNum * records.Count() + static_cast<int>(slot) + 1;
            const Shared<MyItem> item = bTestBattleEquipSetting && !enemy
                                            ? TestBattleEquipSettingManager::instance()->MakeEquip()[slot]
                                            : PartsEquip::GetTestEquip(placed->equip[slot], enemy, itemId);
            // An empty slot goes into the list as null, so an item's index remains its slot
            // number.
            if (item) item->id_parts = record->id_parts;
            record->arr_my_item.push_back(item);
        }
        records.push_back(record);
        // The placeholder has been read in full by now and must be gone before CreateShipParts
        // puts the real parts under the same root.
        placed->object->DestroyNow();
    }
    ships.CreateShipParts(root, records, ship, enemy);
    for (PartsController& part : ship->AllParts()) {
        part.parts_test_level = part.dataParts->level;
        part.object->name = Concat(part.dataParts->id_parts);
        part.m_partsmoveandreoder->ChangePainting(0, 0);
        part.SetTestBattleShooterObjectID(allObjectCounter++);
        // A skill part that isn't in action gets no skill. Skill numbers start at 1: the kind
        // SKILL_spot_attack gives 1, and the kind two above it gives 3.
        if (part.parts_type == EPartsType::skill && part.IsInAction())
            skillManager->SetSkill(part.kind_parts - SKILL_spot_attack + 1,
                                   enemy ? kStagedEnemySkillUses : kStagedSkillUses, &part, enemy, true);
    }
    ship->SetShipDataColony(enemy, root, transEffectmissile);
    ship->FindHangar();
    ships.CentreBattleShip(*ship);
}

void BattleManager::CreateTestCraft() {
    constexpr int kKinds = 3;
    // The player's craft are made singly, with ids in a block of 10,000 for each kind: the third
    // craft of kind 2 gets 10,002.
    for (int kind = 1; kind <= kKinds; ++kind)
        for (int i = 0; i < TestValue(arrTestMyItctCount, kind); ++i)
            CreateMyInterCeptor(kind, TestValue(arrTestMyItctLv, kind), kTestCraftIdsPerKind * (kind - 1) + i,
                                bTestColonyBattle, false);
    // The enemy's craft are made as one group for each kind, so a kind with a count of 0 has to be
    // left out here.
    for (int kind = 1; kind <= kKinds; ++kind)
        if (const int count = TestValue(arrTestEmItctCount, kind); count > 0)
            CreateEnemyInterCeptor({kind, count, TestValue(arrTestEmItctLv, kind)}, bTestColonyBattle, false);
}
