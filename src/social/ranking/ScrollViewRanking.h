// A row of the rankings, for a captain, a guild or a legend ship. The settings use its first text and its button for a
// language.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

struct LegendaryDeath;
struct NxGuildInfo;
struct NxRank;

class ScrollViewRanking : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtRank;
    Ref<Button> btnVisit;
    // A language has none of the following.
    OptionalRef<Object> objRankLeft, objUnionLeft, objDeathLeft, objRightBuff, objRightSector, objRightMedal;
    OptionalRef<Label> txtName, txtName3, txtGuildName, txtGuildName2, txtSector, txtMedal;
    OptionalRef<Image> imgFlag, imgFlag2, imgGuildEm, imgGuildEm2, imgLeagueMark, imgLeagueGrade, imgSpriteMedal;
    OptionalRef<Image> imgDeathParts;
    OptionalRef<Label> txtDeathName, txtDeathAtk, txtDeathHps;
    const Sprite *spLeagueMedal = nullptr, *spUnionMedal = nullptr;

    // `kind` is the tab: within one league the rows show no league.
    void SetItem(int rank, const NxRank& captain, Action tapped, int kind);
    void SetItem(int rank, const NxGuildInfo& guild, Action tapped);
    void SetItem(int rank, const LegendaryDeath& legend, Action tapped);
    void Localizing();
    // Level and name without tags, as they stand over the ship when it is visited.
    std::string ProfileName() const;

    void SetLanguage(const std::string& text, Action chosen);
    void SelectItem() { btnVisit->interactable = false; }
    void UnSelectItem() { btnVisit->interactable = true; }

    // A league's emblem and the badge of the level within it; below tier 1 the plain emblem alone.
    static void ShowTier(Image& emblem, Image& badge, int tier);

    FIELDS(txtRank, btnVisit, objRankLeft, objUnionLeft, objDeathLeft, objRightBuff, objRightSector, objRightMedal,
           txtName, txtName3, txtGuildName, txtGuildName2, txtSector, txtMedal, imgFlag, imgFlag2, imgGuildEm,
           imgGuildEm2, imgLeagueMark, imgLeagueGrade, imgSpriteMedal, imgDeathParts, txtDeathName, txtDeathAtk,
           txtDeathHps, spLeagueMedal, spUnionMedal)

private:
    int nSector = 0, level = 0;
    int score = 0;       // medals, or the points of a guild
    int legendRank = 0;  // 0 for all but legend ships
    std::string name;

    void SetLayout(int kind, int rank, Action tapped);
    template <class Captain>
    void SetCaptain(const Captain& captain);
    void SetLegendBonuses(int rank);
    std::string Name() const;
};
