// The client decides the battle and tells the server. The reply brings the rewards and opens the result screen.
#include "battle/BattleManager.h"
#include "battle/BattleOutcome.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/BattleNoticeManager.h"
#include "battle/screens/UIBattlePanel.h"
#include "battle/screens/UIBattleResult.h"
#include "battle/screens/UIBattleResultRaid.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "map/SectorManager.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "missions/tutorial/TutorialManager.h"
#include "net/WWWServer.h"
#include "popups/BasePopup.h"
#include "popups/BasePopupSelect.h"
#include "popups/NoticePopup.h"
#include "popups/PopupManager.h"
#include "popups/RewardList.h"
#include "resources/ResManager.h"
#include "shared/CraftFields.h"
#include "shared/ObjectKinds.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/GuildReplies.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "weapons/BattleMath.h"
#include "weapons/craft/InterceptorController.h"
#include "weapons/skills/SkillManager.h"

namespace {

// Key into dicLUTDialog. If the table has no such entry, the result follows without a dialogue.
constexpr int kBeatenByLegendDialogue = 137;
// Six hours for a ship and five minutes for a colony, in seconds.
constexpr int64_t kAttackedPlayerShieldSeconds = 6 * 3600, kAttackedColonyShieldSeconds = 5 * 60;

// The player's craft that took off, whether or not they still live.
List<Ref<InterceptorController>> LaunchedCraft() {
    List<Ref<InterceptorController>> launched;
    for (const Ref<InterceptorController>& craft : PartsManager::instance()->myShip->listInterceptor)
        if (craft && craft->bOut) launched.push_back(craft);
    return launched;
}

// Each use has to be charged again. The server is told the skill's part once for each.
void SpendSkills(const List<Shared<Skill>>& skills, List<int>& used) {
    for (const Shared<Skill>& skill : skills) {
        if (skill->useNum <= 0) continue;
        Parts& record = *skill->pc->dataParts;
        // A charge that was full long ago starts from now.
        record.dt_skill_charge_end +=
            std::max<int64_t>(0, Parts::GetUTCSec() - record.timeGetParts - record.dt_skill_charge_end);
        // The end of the charge is counted in seconds from timeGetParts. Say the part came at 1000
        // with an end of 100 and it is now 1500: the 400 overdue seconds lift the end to 500. Two
        // uses at 60 seconds make it 620, which is 120 seconds from now.
        record.dt_skill_charge_end += int64_t{skill->pc->generalLutParts->skill_charge_time} * skill->useNum;
        used.insert(used.end(), static_cast<size_t>(skill->useNum), record.id_parts);
    }
}

struct Spoils {
    int64_t own;
    int bonus;
};
// What is left of food or iron when some of it found no room: the bonus is lost first.
Spoils WithoutLoss(int64_t won, int bonus, int64_t lost) {
    // With 1000 won, 200 of it bonus, and 150 lost, 850 is kept: 800 own and 50 bonus. With 300
    // lost, 700 is kept, all of it own, and the bonus is 0.
    const int64_t kept = won - lost, own = std::min(won - bonus, kept);
    return {own, static_cast<int>(kept - own)};
}

// Tells the event and black box managers about each item. It does not put them into the inventory,
// which the callers do through AddMyItem.
void ReportFoundItems(const List<Shared<MyItem>>& items) {
    for (const Shared<MyItem>& item : items) {
        if (!item) continue;
        EventManager::instance()->CGetItem(item->id_lut_item);
        BlackBoxManager::instance()->GetItem(item->id_lut_item, item->item_num);
        BlackBoxManager::instance()->GetItemAcc(item->id_lut_item, item->item_num);
    }
}

// Rewards for a staged battle, which does not ask the server. The upper bounds are exclusive, so
// there are 1 to 3 cores.
ResultPvpOutput MadeUpRewards() {
    ResultPvpOutput reply;
    reply.add_food_num = Random::Range(10'000, 20'000);
    reply.add_iron_num = Random::Range(10'000, 20'000);
    reply.add_core_num = Random::Range(1, 4);
    // The first entry spells out std::pair so that the type of the list can be deduced from it;
    // the braces after it convert to that type.
    for (const auto& [id, count] : {std::pair(1, 1), {8, 1}, {17, 1}, {36, 1}, {37, 1}, {103, 2}, {403, 1}, {303, 1}})
        reply.arr_get_item.push_back(Rewarding::Entry(id, count));
    return reply;
}

// Whoever was attacked is safe for a while, and a legend leaves the map.
void ShieldAttackedShip(int battleType) {
    const Ref<SectorManager> sector = SectorManager::instance();
    const Shared<SectorObject> target = sector->battleObject;
    // Not every battle starts from an object on the map; without one there is nothing to protect.
    if (!target) return;
    const bool dummyResult =
        battleType == BattleKind::kDummy || battleType == BattleKind::kArena || battleType == BattleKind::kNone;
    // A legend is known by three things together: a battle of the dummy sort, an object of type
    // OBJ_dummy and a flag among kLegendFlags.
    const bool legend = dummyResult && target->object_type == OBJ_dummy && kLegendFlags.Has(target->pvp_flag);
    if (legend || battleType == BattleKind::kPlayer) target->dt_shield = kAttackedPlayerShieldSeconds;
    if (legend) sector->RemoveSectorObject(target);
}

}  // namespace

// Puts the legend's words before the result when the player has lost to a flagged ship, and
// otherwise goes on at once. The dialogue's callback leads to the same overload, so both ways end
// there.
void BattleManager::EndBattleAndResultShow() {
    const Shared<SectorObject> target = SectorManager::instance()->battleObject;
    const bool beatenByLegend =
        !bWin && (IsAgainstPlayer() || battleType == BattleKind::kRaid) && target && target->pvp_flag > 0;
    const auto* lines = beatenByLegend ? WWWServer::instance()->dicLUTDialog.Find(kBeatenByLegendDialogue) : nullptr;
    if (!lines) return EndBattleAndResultShow(bWin);
    PopupManager::instance()->OpenDialogPopup(*lines, IfAlive(this, [this](int, int) { EndBattleAndResultShow(bWin); }),
                                              false);
}

// Runs once per battle, however many ways lead here. It settles what the client knows, sends the
// result and leaves the screen to the reply. The second parameter is unnamed and ignored.
void BattleManager::EndBattleAndResultShow(int isWin, int) {
    if (std::exchange(bResultBegun, true)) return;
    // Only 1 means victory; any other number is a defeat.
    bWin = isWin == 1;
    PublicVar::bDontZoomBattleCameara = false;
    BattleOutcome::Report(*this);
    uiBattleResult->SetBattelResult(bWin, battleType);
    if (bTestBattle) {
        ResultPvpOutput reply = MadeUpRewards();
        // A staged battle returns before skills, shields, stock and the request, so it costs the
        // player nothing.
        return RecivedShowBattleResult(reply);
    }
    List<int> usedSkills;
    SpendSkills(skillManager->listMySkill, usedSkills);
    // The enemy's skills are charged too when the opponent is a real player.
    if (battleType == BattleKind::kPlayer) SpendSkills(skillManager->listEnemySkill, usedSkills);

    const Ref<PublicFunc> player = PublicFunc::instance();
    // The id is kept in a local because the next line clears the player's copy, while SendResult
    // and any repeat of it still need it.
    const int id_revenge = battleType == BattleKind::kPlayer ? player->revenge_id : 0;
    // A revenge is used up here. It gives the attacked ship no shield on the map, unlike other
    // battles.
    if (id_revenge >= 1) player->revenge_id = player->revenge_user = 0;
    else ShieldAttackedShip(battleType);
    // Shots still land while the server is told. The result screen must show the wear that it has stored.
    for (PartsController& part : PartsManager::instance()->myShip->AllParts()) part.KeepLostPercent();
    SendResult(usedSkills, id_revenge);

    const List<Ref<InterceptorController>> launched = LaunchedCraft();
    // An attack on a colony that was not called off costs every craft that took off. In other
    // cases the whole fleet is searched for losses.
    const bool settled = IsColonyBattle() && !bGiveup;
    CheckMyItct(settled ? launched : PartsManager::instance()->myShip->listInterceptor, settled);
    BlackBoxManager::instance()->ItctOut(launched.Count());
}

// Only the request: it may be sent again after a failure, and the server counts a battle once.
void BattleManager::SendResult(const List<int>& usedSkills, int id_revenge) {
    // Chooses the request by the kind of battle. The charging of skills, the shields and the stock
    // stay outside, because CoOfferToSendAgain calls this again and they would otherwise be booked
    // twice.
    WWWServer& www = *WWWServer::instance();
    const ShipData &mine = *PartsManager::instance()->myShip, &enemy = *PartsManager::instance()->enemyShip;
    // The list is captured by value, since the reference handed in is no longer valid when a
    // refusal arrives.
    const Refused refused = IfAlive(this, [=, this](const DefaultMsg&) {
        StartRoutine(&BattleManager::CoOfferToSendAgain, usedSkills, id_revenge);
    });
    const Reply<ResultPvpOutput> rewarded =
        IfAlive(this, [this](ResultPvpOutput& reply) { RecivedShowBattleResult(reply); });
    if (battleType == BattleKind::kNpc) {
        // The handler is passed without IfAlive, as it has to book the items even after the screen
        // has closed.
        www.DoResultNpc(bWin, mine.listParts, mine.listInterceptor, usedSkills, NewRecivedShowBattleResult, refused);
    } else if (battleType == BattleKind::kMonster) {
        www.DoResultMonster(bWin, mine.listParts, mine.listInterceptor, usedSkills, NewRecivedShowBattleResult,
                            refused);
    } else if (battleType == BattleKind::kPlayer && id_revenge < 1) {
        www.DoResultPvp(bWin, idPvpStart, mine.listParts, mine.listInterceptor, usedSkills, NewRecivedShowBattleResult,
                        refused);
    } else if (battleType == BattleKind::kPlayer) {
        // A revenge also sends the enemy's parts and craft.
        www.DoResultPvpRevenge(bWin, idPvpStart, id_revenge, mine.listParts, mine.listInterceptor, enemy.listParts,
                               enemy.listInterceptor, usedSkills, rewarded, refused);
    } else if (IsColonyBattle()) {
        www.DoResultColony(bGiveup, bWin, LaunchedCraft(), enemy.listInterceptor,
                           IfAlive(this, [this](BaseOutput& reply) { RecivedShowBattleResult(reply); }), refused);
    } else if (battleType == BattleKind::kRaid) {
        const Shared<NxRaidWave> wave = GuildManager::instance()->selectRaidWave;
        // Without a selected wave the id is 0.
        www.DoRaidMonsterEnd(wave ? wave->id_wave : 0, mine.listParts, mine.listInterceptor, enemy,
                             enemy.listInterceptor, usedSkills,
                             IfAlive(this, &BattleManager::NewRecivedShowBattleResult3), refused);
    } else {
        // Takes whatever is left, including dummies, the arena and battles of no special kind.
        www.DoResultPvpDummy(bWin, idPvpStart, mine.listParts, mine.listInterceptor, usedSkills, rewarded, refused);
    }
}

// The failure's own message is read first.
Routine BattleManager::CoOfferToSendAgain(List<int> usedSkills, int id_revenge) {
    // The parameters are taken by value because the routine sleeps and outlives the call that
    // started it.
    const Ref<PopupManager> popups = PopupManager::instance();
    // Waits at least one frame, so a message opened together with the refusal is seen by the test
    // below.
    do co_await NextFrame{};
    while (PopupManager::IsOpenPop(popups->basePopup) || PopupManager::IsOpenPop(popups->basePopupSelect));
    // Repeats the same skill list and revenge id, so the server gets the same account as before.
    const Action again = IfAlive(this, [this, usedSkills, id_revenge] { SendResult(usedSkills, id_revenge); });
    const Action leave = IfAlive(this, [this] {
        WWWServer::instance()->bMissedChange = true;  // Only the server knows whether it has booked the battle.
        GoToGameScene();
    });
    popups->OpenBaseSelectPopup("", Localized("STRKEY#BATTLE#RESULT#UNSENT"), Localized("STRKEY#BATTLE#RESULT#AGAIN"),
                                Localized("STRKEY#BATTLE#RESULT#LEAVE"), again, leave, {}, EUraniumBuyType::None, 0);
}

// No craft that took off returns from a colony, unless the attack was called off: it is lost, or stays as a guard.
void BattleManager::CheckMyItct(const List<Ref<InterceptorController>>& fleet, bool colonybattle) {
    const Shared<StrgItct> stock = PartsManager::instance()->strgItct;
    if (!stock) return;
    for (const Ref<InterceptorController>& craft : fleet) {
        // In a settled colony battle the list already holds just the launched craft, and those of
        // the labs are left out because they do not come from the stock. In other battles a craft
        // counts if it is lost.
        if (!craft || !(colonybattle ? !craft->bEquip : craft->IsLost())) continue;
        const int kind = static_cast<int>(craft->kind);
        if (!IsBuiltCraft(kind)) continue;
        int& count = CraftCountOf(*stock, kind);
        // The stock may hold fewer craft than fought, so it stops at 0.
        count = std::max(count - 1, 0);
    }
}

// The items are the player's even when the battle screen has gone.
void BattleManager::NewRecivedShowBattleResult(NewResultPvpOutput& reply) {
    // Empty entries go first, since the list is handed on to the inventory and the result screen.
    std::erase(reply.arr_get_item, nullptr);
    PublicFunc::instance()->AddMyItem(reply.arr_get_item);
    ReportFoundItems(reply.arr_get_item);
    // From here on the screen is needed. The instance is fetched again because this handler is not
    // tied to the one that sent the request.
    const Ref<BattleManager> battle = instance();
    if (!battle) return;
    battle->ShowRewards(reply);
    SectorManager::instance()->EndBattleSectorObject(&reply, battle->bWin);
}

// For revenge, dummy and staged battles. A reply that comes after the battle is over is dropped.
void BattleManager::RecivedShowBattleResult(ResultPvpOutput& reply) {
    if (!PublicFunc::instance()->bBattleIng) return;
    std::erase(reply.arr_get_item, nullptr);
    if (!bTestBattle) PublicFunc::instance()->AddMyItem(reply.arr_get_item);  // Nothing else would, until a new login.
    ReportFoundItems(reply.arr_get_item);
    ShowRewards(reply);
}

// NewRecivedShowBattleResult3 opens the screen through this and then again through ShowRewards, so
// it must stay harmless to repeat.
void BattleManager::ShowResultScreen() {
    // What was said during the battle would lie over its outcome.
    if (const Ref<NoticePopup> notice = PopupManager::instance()->noticePopup) notice->EndNow();
    uiBattlePanel->object->SetActive(false);
    if (bnManager) bnManager->object->SetActive(false);
    uiBattleResult->object->SetActive(true);
}

void BattleManager::ShowRewards(const ResultPvpOutput& reply) {
    // The share of damage is set before WearParts, which takes no argument.
    PublicVar::broken_per = reply.broken_per;
    BattleOutcome::WearParts();
    // StoreSpoils tells how much food and iron found no room. The screen shows the amounts really
    // kept, and the loss separately.
    const BattleOutcome::NoRoom noRoom = BattleOutcome::StoreSpoils(reply);
    ShowResultScreen();
    const auto [food, bonusFood] = WithoutLoss(reply.add_food_num, reply.add_bonus_food_num, noRoom.food);
    const auto [iron, bonusIron] = WithoutLoss(reply.add_iron_num, reply.add_bonus_iron_num, noRoom.iron);
    uiBattleResult->SetReward(food, iron, reply.add_core_num, reply.arr_get_item, bonusFood, bonusIron,
                              reply.add_medal);
    if (noRoom.food + noRoom.iron > 0) uiBattleResult->ShowNoRoom(noRoom.food, noRoom.iron);
    uiBattleResult->PlayResultAnimation(reply.add_core_num > 0);
    if (PublicVar::tutoIdx == TutorialManager::kFights) TutorialManager::instance()->Tutoria59();
}

// The end of a raid: the boss's remaining strength, the rank and the total damage go to the raid
// view.
void BattleManager::NewRecivedShowBattleResult3(DoRaidMonsterEndOutput& reply) {
    ShowResultScreen();
    uiBattleResult->ShowRaidView(true);
    const Ref<PartsManager> ships = PartsManager::instance();
    ShipData& boss = *ships->enemyShip;
    uiBattlePanel->RefreshTotalHpSpDps(boss);  // The HUD may not have seen the last hit.
    // The sum may fall below 0, and the view is given 0 instead.
    const int sp = std::max(0, boss.totalAllTypeSp + boss.totalSectionSp);
    const int maxSp = boss.maxTotalAllTypeSp + boss.maxTotalSectionSp;
    ships->ResetRaidBuff();
    const Shared<NxRaidInfo> selected = GuildManager::instance()->selectRaidInfo;
    // A copy, with default values when no raid is selected, so the view can still be filled.
    const NxRaidInfo raid = selected ? *selected : NxRaidInfo{};
    const int hp = bWin ? 0 : boss.hp;  // The shells of a monster may outlive it.
    uiBattleResult->objRaid->SetResult(
        raid.npc_type, raid.level, raid.name, hp, sp, boss.dps, static_cast<float>(boss.maxhp),
        static_cast<float>(maxSp), static_cast<float>(boss.maxdps), reply.rank, static_cast<float>(reply.total_damage));
    // An empty reply carries no spoils, but this still wears the parts and plays the animation.
    ShowRewards({});
}

// The answer to a colony battle. It carries no rewards, so an empty reply goes to ShowRewards.
void BattleManager::RecivedShowBattleResult(BaseOutput&) {
    eGameState = EGameState::EGame_Destroy;
    ShowRewards({});
    const Shared<SectorObject> target = SectorManager::instance()->battleObject;
    // The screen is complete by now; what follows changes the map alone.
    if (!target || target->object_type != OBJ_colony) return;
    target->dt_shield = kAttackedColonyShieldSeconds;
    // The map is not fetched again on the way back, so it learns of the new owner here.
    if (bWin) target->id_have_user = WWWServer::instance()->id_user;
}

void BattleManager::EndBattleGoToGameScene() {
    constexpr int64_t kTicksPerSecond = 10'000'000;
    // The clock counts ticks of 100 nanoseconds, so 350'000'000 ticks are 35 seconds.
    RTLOG::CLOGN("The battle screen is left after ", (Clock::Ticks() - battleEnterTime) / kTicksPerSecond, " s");
    GoToGameScene();
}

// A staged battle has no game screen below it, so it is fought again.
void BattleManager::GoToGameScene() {
    // The first call wins, so the scene is not unloaded twice when several buttons or callbacks
    // lead here.
    if (std::exchange(bLeaving, true)) return;
    if (bTestBattle) TestBattleReStart();
    else PublicFunc::instance()->UnloadScene("BattleScene");
}
