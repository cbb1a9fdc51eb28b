/*
 * Fills one notice with its icon and texts, slides it to the middle of its column and parks it
 * again after two seconds. A panel is used over and over, so SetBattleNotice sets afresh whatever
 * depends on the type or the side.
 */
#include "battle/screens/BattleNotice.h"

#include "engine/basics/Numbers.h"
#include "resources/PartPictures.h"
#include "resources/ResManager.h"

template struct Registered<BattleNotice>;

namespace {

constexpr float kBattleNoticeY = -202, kBattleNoticeParkedX = 660, kBattleNoticeSlideWidth = 260;
constexpr float kBattleNoticeSeconds = 2;

const Sprite* IconOfNotice(const BattleNoticeData& notice, bool enemy) {
    ResManager& res = *ResManager::instance();
    if (notice.eType == EBattleNoticeType::SkillUse) return res.GetSkillIcon(notice.val1);
    if (notice.eType == EBattleNoticeType::ItctDestroy) return res.GetItctIcon(notice.val1, notice.val2);
    const Sprite* part = res.GetPartsIcon(notice.val1, notice.val2);
    return enemy ? FoePicture(part) : part;
}

}  // namespace

void BattleNotice::SetBattleNotice(const BattleNoticeData& notice, bool bEnemy, float startPerX, float moveTime) {
    data = notice;
    const bool destroyed = data.eType != EBattleNoticeType::SkillUse;
    imageIcon->sprite = IconOfNotice(data, bEnemy);
    imageIconX->object->SetActive(destroyed);
    imgHpbg->object->SetActive(destroyed);
    text1->text = Concat("Lv.", data.val2, " ", Localized(data.val3));
    text2->text = Localized(destroyed ? "STRKEY#BATTLENOTICEDESTROYED" : "STRKEY#BATTLENOTICESKILLSTART");
    if (destroyed) textBroken->text = text2->text;

    const float outwards = bEnemy ? 1 : -1;
    // The enemy's notices park at x 660, the player's at -660.
    resetPos = {outwards * kBattleNoticeParkedX, kBattleNoticeY};
    object->SetAsLastSibling();
    // With a `startPerX` of 0.3 an enemy's notice starts at 0.3 * 260 = 78 and slides to 0.
    StartRoutine(&BattleNotice::ShowNotice, outwards * startPerX * kBattleNoticeSlideWidth, moveTime);
    // A parking call left from the panel's last turn would otherwise take the new notice away too
    // early.
    CancelCalls();
    CallLater(kBattleNoticeSeconds, [this] { ThisDelete(); });
}

Routine BattleNotice::ShowNotice(float startX, float moveTime) {
    for (float time = 0; time < moveTime; time += FixedStep::kLength) {
        object->rect->at = {Lerp(startX, 0.0f, time / moveTime), kBattleNoticeY};
        co_await FixedStep{};
    }
    // The loop ends before `moveTime`, so the last step to 0 is made here.
    object->rect->at = {0, kBattleNoticeY};
}
