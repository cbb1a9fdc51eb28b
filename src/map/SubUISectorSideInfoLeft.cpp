/*
 * Shows what a fight against the selected target would bring, and puts the target's name into the
 * title bar. SetLeftInfo is the entry: it renews the fixed texts, writes the title, decides from
 * the target's type and the player's own state which parts are visible, and leaves the food and
 * iron to ShowRewards.
 */
#include "map/SubUISectorSideInfoLeft.h"

#include "core/Caption.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/StoredKeys.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "game/home/UIPopTitlePanel.h"
#include "map/SectorManager.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/SectorObject.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<SubUISectorSideInfoLeft>;

namespace {

void ShowTargetTitle(const TargetInfo& target) {
    ResManager& res = *ResManager::instance();
    UIPopTitlePanel& title = *GameManager::instance()->uiPoptitle;
    const std::string plain = Format("Lv.{0} {1}", target.level, target.name);
    // Anything but computer ships and monsters gets the league's emblem. Badges count from 1, the
    // pictures from 0, and below grade 1 there is no badge.
    if (target.type != EBattleType::eNpc && target.type != EBattleType::eMon) {
        const Sprite* badge = target.grade < 1 ? nullptr : PictureAt(res.spriteEmblemBadge, target.badge - 1);
        return title.SetTitle(plain, PictureAt(res.spriteEmblem, std::max(target.grade, 0)), badge);
    }
    const std::string* crew = target.grade != 0 ? PublicVar::dicNpcTypeName().Find(target.grade) : nullptr;
    // Here the grade is the crew. Without a known crew, or for an event, the name stands alone.
    // selectSectorObj is read only when a crew was found, and must be set then.
    if (!crew || SectorManager::instance()->selectSectorObj->object_type == OBJ_event) return title.SetTitle(plain);
    title.SetTitle(Format("Lv.{0} [{1}] {2}", target.level, Localized(*crew), target.name),
                   res.GetCrewTypeIcon(target.grade), nullptr);
}

}  // namespace

void SubUISectorSideInfoLeft::InitLocalizing() {
    txtWhenVictory->text = Caption("STRKEY#SECTOR#DETAILLEFTVICTORY");
    txtWhenDefeat->text = Caption("STRKEY#SECTOR#DETAILLEFTDEFEAT");
    txtSystemMsg->text = Localized("STRKEY#CANNOT#OBTAINMEDALFROMLOWLEVELSHIP");
}

void SubUISectorSideInfoLeft::SetLeftInfo(const TargetInfo& target) {
    // Done on each call, so a change of language shows with the next target.
    InitLocalizing();
    ShowTargetTitle(target);
    const bool player = target.type == EBattleType::ePvp || target.type == EBattleType::ePvpDummy;
    const bool rewarding = player || target.type == EBattleType::eMon || target.type == EBattleType::eNpc;
    // Medals count only against players, and only once the home data allows it and the
    // introduction is marked as seen.
    const bool forMedals = player && GameManager::instance()->home->is_medal_pvp_able_me > 0 &&
                           Preferences::GetInt(StoredKeys::kPvpIntroduced) == 1;
    const bool worthMedals = target.victoryPoints > 0;
    // A player always gets the plate, a computer ship or monster only with some food or iron to
    // win. For colonies and raids it stays hidden.
    objPlate->SetActive(player || (rewarding && (target.food > 0 || target.iron > 0)));
    objReward->SetActive(rewarding);
    txtPoints->object->SetActive(forMedals && worthMedals);
    objVictoryScore->SetActive(forMedals && worthMedals);
    objDefeatScore->SetActive(forMedals && worthMedals);
    // Takes the place of the points: the two are never visible together.
    txtSystemMsg->object->SetActive(forMedals && !worthMedals);
    txtVictoryScore->text = "+" + Utills::GetComma1000(target.victoryPoints);
    txtDefeatScroe->text = Utills::GetComma1000(target.defeatPoints);
    // The bonus doesn't depend on victory points, so a target worth no medals can still show one.
    ShowRewards(target, forMedals && (target.foodBonus > 0 || target.ironBonus > 0));
}

void SubUISectorSideInfoLeft::ShowRewards(const TargetInfo& target, bool withBonus) {
    // One flag serves both amounts: with a bonus of 600 on food and none on iron, the iron shows
    // +0. Without a bonus the second number is passed but not printed.
    const char* amount = withBonus ? "{0:N0}<color=#FBCA07FF>+{1:N0}</color>" : "{0:N0}";
    const std::string reward = Localized("STRKEY#EXPECTATIONREWARD"), bonus = Localized("STRKEY#BONUSRANKING");
    txtFoodReward->text = Format(amount, target.food, target.foodBonus);
    txtIronReward->text = Format(amount, target.iron, target.ironBonus);
    txtExpectationReward->text =
        Format(Localized("STRKEY#CAPTION"),
               withBonus ? Format("{0}<size=18><color=#FBCA07FF>\n(+{1})</color></size>", reward, bonus) : reward);
}
