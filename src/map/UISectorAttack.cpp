// From the attack button to the battle: the checks in their order, the request, and the way there.
#include "battle/parts/PartsController.h"
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "game/home/UIMainSideBtn.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/SectorReplies.h"
#include "ship/Fitness.h"
#include "ship/PartsManager.h"

namespace {

// Used as the battle's id in the tutorial, since the monster's own sector id is -1.
constexpr int kTutorialBattleKey = 1;

}  // namespace

// Starts a chain in which each check passes control to the next: inventory, broken parts, food,
// then RealAttack. The later ones may wait for an answer, so they continue through callbacks,
// which IfAlive drops once this screen is gone.
void UISector::OnAttack() {
    if (GM()->bAttackOnItsWay) return;
    if (RefuseAttackWithoutPower()) return;
    if (RefuseAttackDuringRepairs()) return;
    const Shared<SectorObject> target = STM()->selectSectorObj;
    if (!target) return;
    // The limit concerns colonies alone; a player who has reached it can still attack other
    // targets.
    if (target->object_type == OBJ_colony && GM()->home->my_colony_num >= kMostColonies)
        return POPM()->OpenBasePopup(Localized("STRKEY#COLONY#FULL"));
    AskIfInventoryIsFull(IfAlive(this, &UISector::CheckBrokenParts));
}

void UISector::CheckBrokenParts() { CheckFitnessToAttack(IfAlive(this, &UISector::CheckBattleFood)); }

void UISector::CheckBattleFood() {
    // False means that no food has to be bought, so the attack goes ahead at no uranium cost.
    // Otherwise the popup calls RealAttack with the price.
    if (!GM()->ShowBuyResByUraniumPopup(needBattleFood, 0, IfAlive(this, &UISector::RealAttack))) RealAttack(0);
}

template <class Output>
std::function<void(Output&)> UISector::BattleStarter(int uranium) {
    // The food cost is captured when the request is sent, because needBattleFood may belong to
    // another target when the reply comes.
    return IfAlive(this, [this, uranium, food = needBattleFood](Output& reply) {
        imgBlockSectorTouch->SetActive(false);
        // The selection may have changed while the request was under way; the battle belongs to
        // the object that was attacked.
        STM()->selectSectorObj = STM()->battleObject;
        // The reply is only borrowed here, so the battle gets a copy of its own.
        PM()->SetBattle(Make<Output>(reply));
        ReduceRes(food, uranium);
        // Of the replies used here, this branch is compiled for the player battle's alone.
        if constexpr (std::is_same_v<Output, DoPvPOutput>)
            SwitchOffUnchargedSkills(PM()->arrBattleEnemyTempParts, reply.arr_opponent_skills);
    });
}

void UISector::RealAttack(int uranium) {
    const Shared<SectorObject> target = STM()->selectSectorObj;
    // A refresh may have closed the view while a question was open.
    if (!target || std::exchange(GM()->bAttackOnItsWay, true)) return;
    imgBlockSectorTouch->SetActive(true);
    PublicVar::nBattleObjectid = target->id_sector_object;
    // Kept apart from the selection, so that the reply handler can restore it and InitSectorIcon
    // can recognise the fought object.
    STM()->battleObject = target;

    WWWServer& server = *WWWS();
    const bool buys = uranium > 0;
    const int sector = server.nx_basic->id_sector, id = target->id_object;
    const Refused refused = IfAlive(this, [this](const DefaultMsg&) { AttackRefused(); });
    // The type selects both the request and the reply type. Event objects fight as NPCs, and named
    // objects are identified by pvp_flag instead of an id.
    switch (target->object_type) {
        case OBJ_player: return server.DoPvp(buys, sector, id, BattleStarter<DoPvPOutput>(uranium), refused);
        case OBJ_dummy: return server.DoPvpDummy(buys, sector, id, BattleStarter<DoPvPDummyOutput>(uranium), refused);
        case OBJ_colony: return server.DoColony(buys, sector, id, BattleStarter<DoColonyOutput>(uranium), refused);
        case OBJ_npc:
        case OBJ_event: return server.DoNpc(buys, sector, id, BattleStarter<DoNpcOutput>(uranium), refused);
        case OBJ_monster: return server.DoMonster(buys, sector, id, BattleStarter<DoMonsterOutput>(uranium), refused);
        case OBJ_named:
            return server.DoNamedPowerBattle(target->pvp_flag, BattleStarter<DoNamedPowerBattleOutput>(uranium),
                                             refused);
        // A type without a battle undoes the preparations above, or the map would stay blocked.
        default: return AttackRefused();
    }
}

void UISector::AttackRefused() {
    GM()->bAttackOnItsWay = false;
    imgBlockSectorTouch->SetActive(false);
    PublicVar::nBattleObjectid = 0;
}

// Skips the checks of OnAttack and never charges uranium.
void UISector::OnAttackTutorial() {
    const Shared<SectorObject> monster = STM()->selectSectorObj;
    if (!monster) return;
    STM()->battleObject = monster;
    PublicVar::nBattleObjectid = kTutorialBattleKey;
    WWWS()->DoMonster(false, WWWS()->nx_basic->id_sector, monster->id_object, BattleStarter<DoMonsterOutput>(0),
                      IfAlive(this, [this](const DefaultMsg&) { AttackRefused(); }));
}

void UISector::OnEtcObject(int idNamed) {
    // Of the named objects handled here, the prison alone leads to an attack.
    if (idNamed == NAMED_prison) OnAttack();
}

void UISector::ReduceRes(int food, int ura) {
    // Food is taken only as far as it is held: with 30 in stock and a cost of 50, 30 are deducted
    // and the uranium pays for the rest.
    GM()->AddResUpdate(-Clamp<int64_t>(WWWS()->nx_basic->food_num, 0, food), 0, 0, -ura);
}

void UISector::StartMyShipBattleEnterAnimation() {
    GM()->bAttackOnItsWay = true;
    GM()->StartRoutine(CoEnterBattle());  // The story also starts battles while the map is not shown.
}

Routine UISector::CoEnterBattle() {
    // Lives as long as the routine does, so the screen stays held until the battle has been
    // entered.
    const auto hold = POPM()->HoldScreen();
    // Remembered because closing the view can drop the selection, which the battle needs again
    // below.
    const Shared<SectorObject> target = STM()->selectSectorObj;
    bDetailModeAnimationIng = false;  // The menu may still be on its way up.
    EndDetailMode(true);
    // The closing animation may have set the flag again, and nothing should wait for it now.
    bDetailModeAnimationIng = false;
    co_await Seconds{0.1f};

    STM()->selectSectorObj = target;
    GM()->EnterBattle();
}

void UISector::OnWithdrawColony(int id_colony) {
    POPM()->OpenBaseSelectPopup(Localized("STRKEY#GIVEUPCOLONY"),
                                IfAlive(this, [this, id_colony] { WithdrawColonyReal(id_colony); }), {},
                                EButtonTone::Destroys);
}

void UISector::WithdrawColonyReal(int id_colony) {
    WWWS()->DoColonyWithdraw(id_colony, IfAlive(this, &UISector::WithdrawColonyEnd));
}

// The colony's icon loses its owner and its cursor, and so does the target view when it shows this colony.
void UISector::WithdrawColonyEnd(ReqColonyOutput& output) {
    int& left = GM()->home->my_colony_num;
    // The count and the button are updated even when no icon on this map shows the colony.
    left = std::max(left - 1, 0);
    GM()->uiMainSideBtn->btnColony->object->SetActive(left > 0);
    const auto owned = std::ranges::find_if(ListMyColonyIcon, [&](const Ref<UISectorIcon>& icon) {
        return icon->sectorObject && icon->sectorObject->id_object == output.id_colony;
    });
    if (owned == ListMyColonyIcon.end()) return;
    // Copied before the erase, which makes the iterator invalid.
    const Ref<UISectorIcon> icon = *owned;
    ListMyColonyIcon.erase(owned);
    // The owner has to go before the icon is set up again from the same object; its layer stays
    // the same.
    icon->sectorObject->id_have_user = 0;
    icon->SetSectorObejct(icon->sectorObject, icon->movelayerID);
    // The view is redrawn from this reply only if it shows this very object.
    if (!bDetailMode || STM()->selectSectorObj != icon->sectorObject) return;
    selectSectorIcon = icon;
    ShowColony(output);
}
