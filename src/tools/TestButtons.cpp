/*
 * Small test components that call functions of the game directly. Three of them bind a button to
 * one action: the achievements, the craft popup, or a series of won battles. TestEquipmake instead
 * chains crafting requests through their replies.
 */
#include "tools/TestButtons.h"

#include "battle/parts/PartsEquip.h"
#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<TestAchiveShow>;
template struct Registered<TestEquipPop>;
template struct Registered<TestEquipmake>;
template struct Registered<testQuestBattle>;

static void ShowStocksAfterCraft(const BaseOutputWithRes& reply) { GameManager::instance()->TakeStocks(reply); }

void TestAchiveShow::OnStart() {
    btn = object->Get<Button>();
    Utills::AddButtonEvent(btn, [this] { Call(); });
}

void TestAchiveShow::Call() { PublicFunc::instance()->ShowAchievement(); }

void TestEquipPop::OnCreate() {
    Utills::AddButtonEvent(btn, [this] { OnPopItem(); });
}

void TestEquipPop::OnPopItem() {
    PopupManager::instance()->OpenEquipCraftPopup(PartsEquip::GetMyItem(eVirus_grenade, 53, 8, 0), true, [] {});
}

// Calls itself again from the reply to the finished craft, until food or iron falls below its
// price. If each craft takes 100 food, 250 allow two rounds, as long as the iron lasts.
void TestEquipmake::CraftNext() {
    const NxBasic& stocks = *WWWServer::instance()->nx_basic;
    if (stocks.food_num < nfood || stocks.iron_num < niron) return;
    const auto finished = IfAlive(this, [this](DoEquipCreateFinishOutput& reply) {
        ShowStocksAfterCraft(reply);
        CraftNext();
    });
    const auto ordered = [finished](DoEquipCreateOutput& reply) {
        ShowStocksAfterCraft(reply);
        // An order that brings no item ends the chain, as there is no id to finish.
        if (reply.arr_equip_create.empty() || !reply.arr_equip_create[0]) return;
        WWWServer::instance()->DoEquipCreateFinish(reply.arr_equip_create[0]->id_item, finished);
    };
    WWWServer::instance()->DoEquipCreate(nfood, niron, 0, IfAlive(this, ordered));
}

void testQuestBattle::OnCreate() {
    if (btnObject) Utills::AddButtonEvent(btnObject, [this] { Call(); });
}

// Looks for a button on its own object in each frame until there is one. OnCreate then binds it,
// and the first line ends the search.
void testQuestBattle::OnFrame() {
    if (btnObject) return;
    btnObject = object->Get<Button>();
    OnCreate();
}

// A second press starts the series anew, so two never run side by side.
void testQuestBattle::Call() { RestartRoutine(&testQuestBattle::CoCall); }

Routine testQuestBattle::CoCall() {
    // 0 stands for one battle, and a negative count gives none.
    for (int left = count == 0 ? 1 : count; left > 0; --left) {
        co_await Seconds{ftime};
        // Looked up after each wait and not kept across it.
        BlackBoxManager& missions = *BlackBoxManager::instance();
        // Stands apart from the tests below: with `bmon` and `buser` set, one turn makes both
        // calls.
        if (bmon) missions.MonsterBattleWin(0, lv);
        if (buser) missions.PvPBattleWin(lv);
        else if (withOut) missions.AllNpcExceptOneBattleWin(objectNPC, sector, objectSub);
        else missions.NPCBattleWin(objectNPC, sector, objectSub);
    }
}
