/*
 * Queues the notices of each side and hands them to a ring of five panels. CheckBattleNotice has
 * to be called again and again, as one call shows at most one notice for each side.
 */
#include "battle/screens/BattleNoticeManager.h"

#include "battle/screens/BattleNotice.h"

template struct Registered<BattleNoticeManager>;

static constexpr int kNoticePanelsPerSide = 5;

void BattleNoticeManager::OnStart() {
    for (const auto& [side, pattern] : {std::pair(&mine, myBattleNotice), {&enemy, yourBattleNotice}}) {
        while (side->panels.Count() < kNoticePanelsPerSide) {
            side->panels.push_back(Instantiate(pattern, formParent));
            // ShowNext parks the panel before the current one, which at first is the fifth, not
            // yet used, so it needs a place to go.
            side->panels.back()->resetPos = pattern->object->rect->at;
            side->panels.back()->object->SetActive(true);
        }
        side->lastShown = Clock::Now();
    }
}

void BattleNoticeManager::AddMyBattleNotice(EBattleNoticeType eType, int val1, int val2, const std::string& val3) {
    mine.queue.emplace_back().SetBattleNoticeData(eType, val1, val2, val3);
}

void BattleNoticeManager::AddYourBattleNotice(EBattleNoticeType eType, int val1, int val2, const std::string& val3) {
    enemy.queue.emplace_back().SetBattleNoticeData(eType, val1, val2, val3);
}

void BattleNoticeManager::CheckBattleNotice() {
    ShowNext(mine, false);
    ShowNext(enemy, true);
}

void BattleNoticeManager::ShowNext(Side& side, bool bEnemy) {
    if (side.queue.empty() || side.panels.empty() || Clock::Now() <= side.lastShown + waitSec) return;
    // Adding the size before taking 1 keeps the unsigned index from wrapping at 0.
    side.lastShown = Clock::Now();
    // All notices of a side share one place, so the last one would show behind the one that slides in.
    side.panels[(side.next + side.panels.size() - 1) % side.panels.size()]->ThisDelete();
    side.panels[side.next]->SetBattleNotice(side.queue.front(), bEnemy, startPerX, noticeMoveSec);
    // Only now, because SetBattleNotice reads the front of the queue by reference.
    side.queue.pop_front();
    side.next = (side.next + 1) % side.panels.size();
}
