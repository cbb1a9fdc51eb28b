/*
 * Fills the staircase of league grades. InitLeague walks the grade names, takes the medals each
 * grade starts from out of the rank table, and hands them to that step's SetItem, which also marks
 * the player's own grade and level. It only reads shared server data, so it can be run again after
 * a change of tier or language.
 */
#include "social/ranking/SubUIRankingLeague.h"

#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"

template struct Registered<SubUIListLeague>;
template struct Registered<SubUIRankingLeague>;

void SubUIListLeague::SetItem(bool mine, const Sprite* emblem, const std::string& name, const std::string& medals,
                              int stairs, int level) {
    constexpr Colour kGrey{0.5f, 0.5f, 0.5f};
    objNameTag->SetActive(mine);
    imgEmblem->sprite = emblem;
    txtGradeName->text = name;
    txtMedalValue->text = medals;
    for (int i = 0; i < arrObjStair.Count(); ++i) arrObjStair[i]->SetActive(i < stairs);
    for (int i = 0; i < arrImgRangking.Count(); ++i)
        arrImgRangking[i]->colour = mine && level == i + 1 ? Colour::White : kGrey;
}

void SubUIRankingLeague::InitLeague() {
    constexpr int kTiersPerGrade = 3;
    if (!GameManager::instance()->home) return;
    const WWWServer& server = *WWWServer::instance();
    txtLeagueTip->text = Localized("STRKEY#RANKING#LEAGUE#TIPS");
    List<int> medals;
    for (const auto& [tier, row] : server.dicLUTRank) medals.push_back(row->tier_up_medal);
    int grade = 0, level = 0;
    PublicFunc::instance()->GetGradeAndGradeLv(server.my_tier, grade, level);
    for (int i = 0; const std::string& name : PublicVar::arrTierName()) {
        SubUIListLeague& step = *arrSubUiListLeague[i];
        // From here on `i` counts from one: the third name reads medals[6], the first of its three
        // tiers, then gets emblem 3, three stairs, and the mark if the grade is 3.
        const int lowestTier = kTiersPerGrade * i++;
        step.object->SetActive(lowestTier < medals.Count());
        // Passing over hidden steps also keeps the index within `medals` when the table is short.
        if (step.object->Active())
            step.SetItem(grade == i, PictureAt(ResManager::instance()->spriteEmblem, i), Localized(name),
                         Concat(medals[lowestTier], "+"), i, level);
    }
}
