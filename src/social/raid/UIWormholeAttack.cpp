// From the attack button to the battle: whether the boss is free, whether the ship is fit, and the way there.
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "map/SectorManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Refusals.h"
#include "shared/SectorObject.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/Fitness.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "social/raid/UIWormhole.h"

namespace {

constexpr float kRaidEntrySeconds = 0.1f;

}  // namespace

// An is_battle of 1 turns the button to its refresh face, and other values to attack. The handler
// captures the face shown, so a press does what the button said.
void UIWormhole::ChangeBtn(int is_battle) {
    const bool attack = is_battle != 1;
    txtAttack->text = Localized("STRKEY#ATTACK");
    txtInfo->text = Localized("STRKEY#BOTTOMINFO#INFO");
    txtRef->text = Localized("STRKEY#REFRESH");
    objDoAttack->SetActive(attack);
    objDoRef->SetActive(!attack);
    Utills::AddButtonEvent(btnAttack, [this, attack] { CheckBoss(attack); });
}

// Only one member fights at a time, and nobody attacks a boss that is no longer as she sees it.
void UIWormhole::CheckBoss(bool attack) {
    // The order of the tests matters: a fallen boss ends the visit, a fight under way comes next,
    // and only then are the hit points compared. If she saw 5000 and the reply says 4200, the
    // attack is dropped with a notice and the boss is fetched. A press on refresh fetches a free
    // boss without that notice.
    const auto checked = [this, attack](DoRaidMonsterBattleCheckOutput& reply) {
        ChangeBtn(reply.is_battle);
        if (reply.hp < 1) {
            POPM()->OpenNoticePopup(Localized("STRKEY#SERVERERR392"), false);
            GM()->LeavePanel();
        } else if (reply.is_battle > 0) {
            POPM()->OpenNoticePopup(Localized("STRKEY#SERVERERR391"), false);
        } else if (attack && reply.hp == GuildManager::instance()->nPreHp) {
            OnAttack();
        } else {
            if (attack) POPM()->OpenNoticePopup(Localized("STRKEY#CHANGERAIDINFO"), false);
            FetchBoss();
        }
    };
    WWWS()->DoRaidMonsterBattleCheck(select_id_wave, IfAlive(this, checked));
}

void UIWormhole::FetchBoss() {
    WWWS()->ReqRaidMonster(raidInfo->id_ai_user, select_id_wave, IfAlive(this, [this](ReqRaidMonsterOutput& boss) {
                               // CheckBoss compares with this value. Were it left old, a boss that
                               // had changed once could not be attacked from this page.
                               GuildManager::instance()->nPreHp = boss.hp;
                               SetRaidInfo(raidInfo, Make<ReqRaidMonsterOutput>(boss), my_ticket, select_id_wave);
                           }));
}

void UIWormhole::OnAttack() {
    // The first refusal that applies ends the attempt. Otherwise the checks run as a chain of
    // callbacks, each calling the next: inventory, broken parts, RealAttack.
    if (RefuseAttackWithoutPower() || RefuseAttackDuringRepairs() || !STM()->selectSectorObj) return;
    AskIfInventoryIsFull(IfAlive(this, &UIWormhole::CheckBrokenParts));
}

void UIWormhole::CheckBrokenParts() { CheckFitnessToAttack(IfAlive(this, &UIWormhole::RealAttack)); }

void UIWormhole::RealAttack() {
    const Shared<SectorObject> boss = STM()->selectSectorObj;
    // The exchange raises the flag and tells whether it was up already, so a second press during
    // the request does nothing. With no boss selected it is not reached, and the flag stays as it
    // was.
    if (!boss || std::exchange(GM()->bAttackOnItsWay, true)) return;
    PublicVar::nBattleObjectid = boss->id_sector_object;
    const auto begin = [this, boss](DoRaidMonsterOutput& reply) {
        // Puts back the boss that was asked for, since the selection may have changed while the
        // request was under way.
        STM()->battleObject = STM()->selectSectorObj = boss;
        PM()->tempShipName = raidInfo->name;
        PM()->SetBattle(Make<DoRaidMonsterOutput>(reply));
        ReduceRes();
    };
    const auto refused = [this](const DefaultMsg& why) {
        // Must be lowered here, or the next press would be taken for a second one and ignored.
        GM()->bAttackOnItsWay = false;
        ChangeBtn(why.ecode_detail == Why::ComradeFights ? 1 : 0);
    };
    WWWS()->DoRaidMonster(select_id_wave, IfAlive(this, begin), IfAlive(this, refused));
}

// Called only from the accepted reply, so a refusal leaves the count alone.
void UIWormhole::ReduceRes() { --my_ticket->tk; }

// Run by GM() and not by this page; CoEnterBattle uses none of the page's members.
void UIWormhole::StartMyShipBattleEnterAnimation() { GM()->StartRoutine(CoEnterBattle()); }

Routine UIWormhole::CoEnterBattle() {
    // Lives in the routine's frame, so the hold lasts through the wait and until EnterBattle has
    // returned.
    const auto hold = POPM()->HoldScreen();
    GM()->StopRaidBgEffect();
    co_await Seconds{kRaidEntrySeconds};
    GM()->EnterBattle();
}
