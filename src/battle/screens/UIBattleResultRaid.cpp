/*
 * Shows how a raid boss came out of the battle, as a short timed sequence. SetResult puts
 * everything into its starting state, with full bars, a hidden stamp and no rank, and stores where
 * each value is to end. It then starts CoReport, which lowers the bars, stamps a destroyed boss,
 * counts up the percentage and writes the rank last. Tweens run beside that routine, so its own
 * waits alone decide what overlaps.
 */
#include "battle/screens/UIBattleResultRaid.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/animation/Fades.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Split.h"
#include "resources/ResManager.h"

template struct Registered<UIBattleResultRaid>;

namespace {

constexpr float kRaidBarSeconds = 0.3f, kRaidReportPause = 0.1f;
constexpr float kRaidBarsFadeSeconds = 0.2f, kRaidStampFadeSeconds = 0.3f;
constexpr float kRaidStampFallSeconds = 0.4f, kRaidStampBounceSeconds = 0.2f;
constexpr float kRaidStampStartScale = 2, kRaidStampPressedScale = 0.8f;

// A maximum of 0 gives an empty bar instead of a division by zero.
float ShareLeft(int left, float full) { return full > 0 ? static_cast<float>(left) / full : 0; }

}  // namespace

void UIBattleResultRaid::Init() {
    txtTitle->text = Localized("STRKEY#BATTLERAIDINFO");
    txtYouRank->text = Localized("STRKEY#BATTLERAID#YOURRANK");
}

void UIBattleResultRaid::SetResult(int kind, int lv, const std::string& shipname, int hp, int sp, int dps, float maxhp,
                                   float maxsp, float maxdps, int rank, float damaged) {
    const std::string name = Label::Escape(Localized(shipname));
    const std::string* crew = PublicVar::dicNpcTypeName().Find(kind);
    imgMark->object->SetActive(kind >= 1);
    imgMark->sprite = ResManager::instance()->GetCrewTypeIcon(kind);
    // A kind below 1 has no crew, hence no mark and no brackets. A kind that the table doesn't
    // know keeps the brackets, but empty.
    txtName->text =
        kind < 1 ? Format("Lv.{0} {1}", lv, name) : Format("Lv.{0} [{1}] {2}", lv, crew ? Localized(*crew) : "", name);
    imgDestroyed->colour = Colour::White.WithAlpha(0);

    txtRank->text.clear();
    toRank = rank;
    imgSituation->fill = 0;
    txtPercent->text = "0%";
    rankVar = damaged;

    imgHp->fill = imgSp->fill = imgDp->fill = 1;
    arrVar = {ShareLeft(hp, maxhp), ShareLeft(sp, maxsp), ShareLeft(dps, maxdps)};
    txtHp->text = Utills::GetComma1000(hp);
    txtSp->text = Utills::GetComma1000(sp);
    txtDps->text = Utills::GetComma1000(dps);
    canvasbar->alpha = 1;
    // Started last, because the routine reads arrVar, rankVar and toRank.
    StartRoutine(&UIBattleResultRaid::CoReport, hp);
}

Routine UIBattleResultRaid::CoReport(int hp) {
    const std::array bars = {imgHp, imgSp, imgDp};
    for (size_t i = 0; i < bars.size(); ++i) {
        // The pause is shorter than the tween, so the bars start at 0, 0.1 and 0.2 seconds and the
        // last one still moves until 0.5. The lambda holds its own copy of the bar, as it outlives
        // this turn of the loop.
        Tween(1, arrVar[i], kRaidBarSeconds, [bar = bars[i]](float fill) { bar->fill = fill; });
        co_await Seconds{kRaidReportPause};
    }
    if (hp <= 0) {
        const auto scaleStamp = [this](float scale) { imgDestroyed->object->SetLocalScale(scale); };
        Tween(1, 0, kRaidBarsFadeSeconds, [this](float alpha) { canvasbar->alpha = alpha; });
        Tween(0, 1, kRaidStampFadeSeconds, [this](float alpha) { imgDestroyed->colour.a = alpha; });
        co_await Seconds{kRaidReportPause};
        // The stamp shrinks from double size to 0.8 and springs back to 1. The fall is waited for
        // in full, since both tweens set the same scale; the spring back overlaps the count.
        Tween(kRaidStampStartScale, kRaidStampPressedScale, kRaidStampFallSeconds, scaleStamp);
        co_await Seconds{kRaidStampFallSeconds};
        Tween(kRaidStampPressedScale, 1, kRaidStampBounceSeconds, scaleStamp);
    }
    // Adds one percent per fixed step up to the first whole number that reaches the target: 37.4
    // ends at 38%, and anything above 100 at 100%.
    for (float percent = 0; percent < std::min(rankVar, 100.0f);) {
        percent += 1;
        imgSituation->fill = percent / 100;
        txtPercent->text = Format("{0:0.#}%", percent);
        co_await FixedStep{};
    }
    txtRank->text = GetRrank(toRank);
}

void UIBattleResultRaid::Tween(float from, float to, float seconds, std::function<void(float)> set) {
    StartRoutine(CoTween(from, to, seconds, std::move(set)));
}

std::string UIBattleResultRaid::GetRrank(int rank) {
    // The last entry serves every rank without a place of its own. With four entries, rank 1 takes
    // index 0, while rank 9 and rank 0 both take index 3. The text needs at least one entry.
    const std::vector<std::string> places = Split(Localized("STRKEY#BATTLERAID#PLACES"), '/');
    const size_t others = places.size() - 1, index = rank > 0 ? std::min<size_t>(rank - 1, others) : others;
    return Format(places[index], rank);
}
