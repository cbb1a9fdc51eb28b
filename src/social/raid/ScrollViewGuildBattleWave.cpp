/*
 * Fills one wave's row and keeps its reward icon turning while a reward waits.
 */
#include "social/raid/ScrollViewGuildBattleWave.h"

#include "core/Utills.h"
#include "resources/ResManager.h"
#include "shared/replies/GuildReplies.h"

template struct Registered<ScrollViewGuildBattleWave>;

void ScrollViewGuildBattleWave::SetItem(Shared<NxRaidWave> wave, Action select, Action collect) {
    nx = std::move(wave);
    // A status that is neither of these two is shown as in progress.
    const bool locked = nx->status == ERaidBattleType::eLock, done = nx->status == ERaidBattleType::eComplete;
    objLock->SetActive(locked);
    objUnLock->SetActive(!locked);
    txtLock->text = Localized("STRKEY#LOCKED");
    txtProgress->text = Localized(done ? "STRKEY#COMPLETED" : "STRKEY#INPROGRESS");
    txtProgress->colour = done ? colCompleted : colProgress;
    txtName1->text = txtName2->text = Format(Localized("STRKEY#GUILDRAID#WAVE"), nx->level);
    SetRewardDisplay();
    Utills::AddButtonEvent(btnItem, std::move(select));
    Utills::AddButtonEvent(btnRwd, std::move(collect));
}

// Reads the wave's record again, so whoever changes is_reward must call this afterwards, as
// SubUIGuildBattle does once a reward is collected. Values other than 1 count as no reward.
void ScrollViewGuildBattleWave::SetRewardDisplay() {
    bRwd = nx->is_reward == 1;
    imgRwd->object->SetActive(bRwd);
    btnRwd->object->SetActive(bRwd);
    btnRwd->interactable = true;
}

void ScrollViewGuildBattleWave::OnFixedStep() {
    // Multiplying by the step's length keeps the pace independent of how often steps run.
    if (bRwd) imgRwd->object->TurnBy({0, 0, -FixedStep::kLength * speed});
}
