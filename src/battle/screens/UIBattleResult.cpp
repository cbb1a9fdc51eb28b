/*
 * Fills and animates the screen that follows a battle. Init binds the buttons and picks the raid
 * or the usual view. SetBattelResult has to run before SetReward and PlayResultAnimation, since
 * both read the bWin and bColonyBattle it leaves behind. SetReward builds the lists of losses and
 * gains anew and stores food and iron with and without their bonus, the two ends between which
 * BonusAnimaition counts. Once a result clip has been started, OnFrame watches for a press that
 * skips ahead in it.
 */
#include "battle/screens/UIBattleResult.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/UIBattleResultRaid.h"
#include "battle/screens/UIBattleSituation.h"
#include "cells/ScrollViewItem.h"
#include "core/CellPool.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/StoredKeys.h"
#include "engine/basics/Numbers.h"
#include "engine/storage/Preferences.h"
#include "engine/widgets/Input.h"
#include "popups/RewardList.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<UIBattleResult>;

namespace {

constexpr const char* kUsualResultClip = "gameResult";

Shared<MyItem> ResourceReward(EResType type, int64_t amount, int bonus) {
    const auto reward = Rewarding::Entry(Goods::IdOf(type), amount);
    reward->bonusRes = bonus;
    return reward;
}

// The old cells have to go at once: SetReward counts the children of the reward list right after
// it is filled, to decide whether to say that there was no reward.
void EmptyResultList(Rect& list) {
    list.object->DestroyChildrenNow();
    list.at.x = 0;
}

}  // namespace

void UIBattleResult::Init() {
    bOpenBattleSituation = bResultAnimationPlay = false;
    Utills::AddButtonEvent(btnResult, [] { BattleManager::instance()->EndBattleGoToGameScene(); });
    Utills::AddButtonEvent(btnShowBattleSituation, [this] { OpenSituation(); });
    if (txtBonus) txtBonus->text = Localized("STRKEY#BONUSRANKING");
    if (objRaid) objRaid->Init();
    ShowRaidView(BattleManager::instance()->battleType == BattleKind::kRaid);
}

void UIBattleResult::ShowRaidView(bool raid) {
    if (objRaid) objRaid->object->SetActive(raid);
    if (objNormar) objNormar->SetActive(!raid);
}

void UIBattleResult::OpenSituation() {
    const Ref<UIBattleSituation> situation = BattleManager::instance()->uiBattleSituation;
    if (!situation) return;
    situation->Open();
    // UIBattleSituation::OnCloseSituation clears this flag again, and plays its closing clip only
    // if it finds it set.
    bOpenBattleSituation = true;
}

void UIBattleResult::SetBattelResult(bool win, int type) {
    bWin = win;
    bColonyBattle = type == BattleKind::kColony;
    m_txt_gameresult_img->sprite = ResManager::instance()->GetSprite(win ? "text_result_03" : "text_result_04");
    m_txt_gameresult_img->SetNativeSize();
    textResult->text = Localized(win ? "STRKEY#BATTLE#RESULT#BTNWIN" : "STRKEY#BATTLE#RESULT#BTNLOSE");
    if (textResult2) textResult2->text = textResult->text;
}

void UIBattleResult::SetReward(int64_t food, int64_t iron, int64_t core, const List<Shared<MyItem>>& item,
                               int bonusfood, int bonusiron, int medal) {
    // With 1000 food and a bonus of 200, lasttotalfood starts at 1000 and totalfood is 1200. The
    // reward cell gets the plain 1000, with the 200 beside it in bonusRes.
    lasttotalfood = food;
    lasttotaliron = iron;
    totalfood = food + bonusfood;
    totaliron = iron + bonusiron;

    List<Shared<MyItem>> rewards = item;
    // A resource whose plain amount is 0 gets no cell, even if a bonus was passed for it.
    for (const auto& [type, amount, bonus] :
         {std::tuple(EResType::core, core, 0), {EResType::iron, iron, bonusiron}, {EResType::food, food, bonusfood}})
        if (amount > 0) rewards.push_back(ResourceReward(type, amount, bonus));
    // Tested against 0 and not for being positive, so a negative number of medals gets a cell too.
    if (medal != 0) rewards.push_back(ResourceReward(EResType::medal, medal, 0));

    BattleManager& battle = *BattleManager::instance();
    // The headings ask the battle itself, while the lists follow bColonyBattle, which comes from
    // the type given to SetBattelResult. Both must speak of the same battle, or headings and
    // contents won't match.
    objDamaged->SetActive(battle.IsColonyBattle());
    objBattleInfo->SetActive(!battle.IsColonyBattle());
    battle.ReSetBattleResultInfomation();
    float pre = 0, post = 0;
    CreateBrokenScrollview(pre, post);
    // Each figure is rounded on its own: a fall from 80.4 to 60.8 reads 61% (-20%), as the loss of
    // 19.6 is rounded up as well.
    txtDurability->text =
        Format("{0}%<size=18><color=red>(-{1}%)</color></size>", RoundToInt(post), RoundToInt(pre - post));
    txtDamage->text = Utills::GetComma1000(ToLong(battle.fMyTotalDamage));
    txtDamaged->text = Utills::GetComma1000(ToLong(battle.fEmTotalDamage));
    txtRecovery->text = Utills::GetComma1000(ToLong(battle.fMyTotalRecovery));

    // Has to follow CreateBrokenScrollview, which empties the list of losses; ShowColonyCraft only
    // appends its lost craft to it.
    if (bColonyBattle) ShowColonyCraft();
    else CreateGetItemScrollview(rewards);
    txtNoReward->object->SetActive(rectRewardContents->object->ChildCount() == 0);
    if (txtBonus) txtBonus->object->SetActive(bonusfood > 0 || bonusiron > 0);
}

// Writes over the line that SetReward puts into txtYouGot, so it takes effect only when called
// after it. If both amounts are 0, the first test wins and the food text is shown with 0.
void UIBattleResult::ShowNoRoom(int64_t food, int64_t iron) {
    const std::string lostFood = Utills::GetComma1000(food), lostIron = Utills::GetComma1000(iron);
    if (iron == 0) txtYouGot->text = Format(Localized("STRKEY#BATTLE#RESULT#NOFOODROOM"), lostFood);
    else if (food == 0) txtYouGot->text = Format(Localized("STRKEY#BATTLE#RESULT#NOIRONROOM"), lostIron);
    else txtYouGot->text = Format(Localized("STRKEY#BATTLE#RESULT#NOROOM"), lostFood, lostIron);
}

void UIBattleResult::CreateBrokenScrollview(float& pre, float& post) {
    EmptyResultList(*rectBrokenContents);
    const ShipData& ship = *PartsManager::instance()->myShip;
    float built = 0, before = 0, after = 0;
    for (PartsController& part : ship.AllParts()) {
        // Unfinished parts stay out of both the list and the average. Two built parts that go from
        // 100 and 60 to 80 and 40 give 80 before and 60 after.
        if (part.dataParts->is_complete != 1) continue;
        AddCell(itemBroken, rectBrokenContents->object)->SetResultBroken(&part, {});
        built += 1;
        before += part.preDura;
        after += part.nowDura;
    }
    // Without a built part there is nothing to divide by, and the ship counts as undamaged.
    pre = built > 0 ? before / built : 100;
    post = built > 0 ? after / built : 100;
    // After a colony battle ShowColonyCraft adds the lost craft, one cell for each kind, so going
    // on here would list them twice.
    if (bColonyBattle) return;
    for (const Ref<InterceptorController>& craft : ship.listInterceptor)
        if (craft && craft->IsLost() && craft->kind != EInterceptorKind::IC_tron)
            AddCell(itemBroken, rectBrokenContents->object)->SetResultBroken(rectBrokenContents->object, craft, {}, 0);
}

// After a victory the craft that are left stay at the colony.
void UIBattleResult::ShowColonyCraft() {
    constexpr int kKinds = 3;
    struct Tally {
        int count = 0, level = 0;
    };
    EmptyResultList(*rectRewardContents);
    int guards = 0, launched = 0;
    for (int kind = 1; kind <= kKinds; ++kind) {
        Tally lost, alive;
        for (const Ref<InterceptorController>& craft : PartsManager::instance()->myShip->listInterceptor) {
            // Craft that never left the hangar count neither as guards nor as losses.
            if (!craft || !craft->bOut || static_cast<int>(craft->kind) != kind) continue;
            Tally& tally = craft->eItctState == EItctState::destroyed ? lost : alive;
            // The tally keeps the level of the last craft it met, and the one cell for the kind
            // shows that level for all of them.
            tally = {tally.count + 1, craft->lutItct->level};
        }
        if (bWin && alive.count > 0)
            AddCell(itemReward, rectRewardContents->object)
                ->SetResultReward(rectRewardContents->object, kind, alive.level, {}, alive.count);
        if (lost.count > 0)
            AddCell(itemBroken, rectBrokenContents->object)
                ->SetResultBroken(rectBrokenContents->object, kind, lost.level, {}, lost.count);
        guards += alive.count;
        launched += alive.count + lost.count;
    }
    // Three survivors and two losses over all kinds read 3/5 after a victory; after a defeat the
    // text has no numbers.
    txtYouGot->text = Localized("STRKEY#BATTLE#RESULT#ITCTFORCOLONY") + (bWin ? Concat(guards, "/", launched) : "");
}

void UIBattleResult::CreateGetItemScrollview(const List<Shared<MyItem>>& rewards) {
    txtYouGot->text = Localized("STRKEY#BATTLE#RESULT#YOUGOT");
    EmptyResultList(*rectRewardContents);
    for (const Shared<MyItem>& reward : rewards) {
        const Ref<ScrollViewItem> cell = AddCell(itemReward, rectRewardContents->object);
        bool shown = false;
        // A reward that throws must not keep the others off the screen: its cell is hidden and the
        // loop goes on.
        try {
            shown = cell->SetResultReward(rectRewardContents->object, reward, {});
        } catch (const std::exception& fault) {
            Log::Error("A reward of the battle can't be shown: ", fault.what());
        }
        cell->object->SetActive(shown);
    }
}

void UIBattleResult::PlayResultAnimation(bool baddcore) {
    // A colony battle takes precedence over a league victory, and a victory over a player without
    // the medal flag or the stored introduction gets the usual clip. The name is kept in a member
    // because SkipResultAnimation needs it to find the clip's time.
    const bool leagueWin = bWin && BattleManager::instance()->IsAgainstPlayer() &&
                           PublicVar::is_medal_pvp_able_me >= 1 && Preferences::GetInt(StoredKeys::kPvpIntroduced) == 1;
    if (bColonyBattle) reslutAniname = "gameResult_colony";
    else if (leagueWin) reslutAniname = baddcore ? "gameResult_pvp" : "gameResult_pvp2";
    else reslutAniname = kUsualResultClip;
    bResultAnimationPlay = true;
    uianimationctrl->uianimation->Play(reslutAniname);
}

void UIBattleResult::OnFrame() {
    if (!bResultAnimationPlay) return;
    // Set again in each frame, so that a time scale left over from the battle can't slow or stop
    // the result.
    Clock::SetScale(1);
    if (Input::PointerDown()) SkipResultAnimation();
}

void UIBattleResult::SkipResultAnimation() {
    ClipPlayer& player = *uianimationctrl->uianimation;
    if (!player.Playing()) return;
    // The name is empty until PlayResultAnimation has run; a clip already playing is then taken
    // for the usual one.
    if (reslutAniname.empty()) reslutAniname = kUsualResultClip;
    // A press at 1.3 seconds jumps to 2; at exactly 2 it changes nothing.
    player.SetTime(reslutAniname, std::ceil(player.Time(reslutAniname)));
}

void UIBattleResult::CheckAnimation() {
    if (!uianimationctrl->uianimation->Playing()) BattleManager::instance()->EndBattleGoToGameScene();
}

Routine UIBattleResult::BonusAnimaition() {
    // Ends only when both numbers equal their targets, so ChangeValue has to land on a target
    // exactly. Without a bonus they are equal from the start and the loop is not entered.
    while (lasttotalfood != totalfood || lasttotaliron != totaliron) {
        Utills::ChangeValue(lasttotalfood, totalfood);
        Utills::ChangeValue(lasttotaliron, totaliron);
        co_await FixedStep{};
    }
}
