/*
 * Fills the detail block of skill parts and interceptor labs from the table rows of the present,
 * the next and the highest level. Both entry points derive an index from kind_parts, set the icon
 * and the name, and write their figures into gageObjects by position. A caller without an upgrade
 * passes the present level as the next one too. The list has to hold at least the five rows that
 * the labs fill.
 */
#include "partsui/SkillPartsDetail.h"

#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/widgets/GageListChildObject.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/Firepower.h"
#include "ship/PartsManager.h"

template struct Registered<SkillPartsDetail>;

namespace {

constexpr float kSkillIconMagnification = 2;
// By skill, from the first kind.
constexpr std::array kSkillDescriptions = {"STRKEY#SKILL#SPOTATTACK#DESCRIPTION", "STRKEY#SKILL#ATOMIC#DESCRIPTION",
                                           "STRKEY#SKILL#ZZONE#DESCRIPTION", "STRKEY#SKILL#WARD#DESCRIPTION"};

// Seconds, and in green how much the next level adds or, with the sign "-", takes away.
std::string SecondsText(int now, int next, bool bInfo, const char* sign) {
    // With 60 now, 50 next and the sign "-", the text gets 60 and a green -10; with "+" the
    // difference is taken the other way round, so an improvement comes out positive in both cases.
    const std::string value = bInfo || next == now ? Format("{0:n0} ", now)
                                                   : Format("{0:n0}<color=#00DF18FF>{2}{1:n0}</color> ", now,
                                                            *sign == '-' ? now - next : next - now, sign);
    return value + Localized("STRKEY#SEC");
}

void ShowLevels(const Ref<GageListChildObject>& row, const std::string& text, int now, int next, int last,
                EGageListType type) {
    row->SetObject(text, static_cast<float>(now), static_cast<float>(next), static_cast<float>(last), type);
}

// A level without a missile row counts as 0 damage.
int MissileDamage(int missile_kind, int level) {
    const Shared<LUTMissile> missile = WWWServer::instance()->GetLUTMissile(missile_kind, level);
    return missile ? missile->atk_dmg : 0;
}

float CraftDps(const LUTItct& craft, float moreDamage) {
    return static_cast<float>(Firepower::OfCraft(*WWWServer::instance(), craft, moreDamage));
}

}  // namespace

EGageListType SkillPartsDetail::TargetLine(int atk_target) {
    switch (atk_target) {
        case 1: return EGageListType::TARGET_PARTS;
        case 2: return EGageListType::TARGET_ITCT;
        case 3: return EGageListType::TARGET_ALL;
        default: return EGageListType::TARGET_NONE;
    }
}

EGageListType SkillPartsDetail::FavouriteLine(int atk_first_target) {
    switch (atk_first_target) {
        case 1: return EGageListType::FAVORITE_TARGET_PARTS;
        case 2: return EGageListType::FAVORITE_TARGET_ITCT;
        default: return EGageListType::FAVORITE_TARGET_NONE;
    }
}

void SkillPartsDetail::ShowRows(size_t count) {
    for (size_t row = 0; row < gageObjects.size(); ++row) gageObjects[row]->SetActive(row < count);
}

// The native size is enlarged first, then scaled down to fit the parent. A picture of 100 by 100
// at magnification 2 becomes 200 by 200; in a frame of 150 by 180 the factors are 0.75 and 0.9,
// and the smaller one serves both axes. Sizes below 1 count as 1, which avoids a division by zero.
void SkillPartsDetail::ShowIcon(const Sprite* sprite, float magnification) {
    imgIcon->sprite = sprite;
    imgIcon->SetNativeSize();
    Rect& icon = *imgIcon->object->rect;
    icon.size *= magnification;
    // Large pictures are drawn as small as their frame.
    const Vec2 fit = imgIcon->object->Parent()->rect->RealSize() / glm::max(icon.size, Vec2(1));
    imgIcon->object->SetLocalScale(std::min({fit.x, fit.y, 1.0f}));
}

void SkillPartsDetail::SetSkillPartsDetail(const Level& now, const Level& next, const Level& last, bool bInfo) {
    ShowRows(0);
    if (txtDesc) txtDesc->object->SetActive(true);
    // skill counts from 1, so the first kind reads kSkillDescriptions at index 0. The check of the
    // kind has to come before that lookup.
    const int kind = now->kind_parts, skill = kind - SKILL_spot_attack + 1;
    if (!kSkillParts.Has(kind)) return ShowIcon(ResManager::instance()->GetSprite(""), kSkillIconMagnification);

    ShowIcon(ResManager::instance()->GetSkillIcon(skill), kSkillIconMagnification);
    txtName->text = Format("Lv.{0} {1}", next->level, Localized(PublicVar::dicSkillName().At(skill)));
    if (txtDesc) txtDesc->text = Localized(kSkillDescriptions[static_cast<size_t>(skill - 1)]);
    if (kind == SKILL_nuclear) return ShowNuclear(*now, *next, *last, bInfo);

    // The zzone skill puts skill_value_2 in row 0, which moves its duration to row 1.
    const size_t durationRow = kind == SKILL_zzone ? 1 : 0;
    ShowRows(durationRow + 1);
    if (kind == SKILL_zzone)
        ShowLevels(gageObjects[0], "", now->skill_value_2, next->skill_value_2, last->skill_value_2,
                   EGageListType::SKILL_MISSILESPEED);
    ShowLevels(gageObjects[durationRow], SecondsText(now->skill_value_1, next->skill_value_1, bInfo, "+"),
               now->skill_value_1, next->skill_value_1, last->skill_value_1, EGageListType::SKILL_DURATION);
}

void SkillPartsDetail::ShowNuclear(const GeneralLUTParts& now, const GeneralLUTParts& next, const GeneralLUTParts& last,
                                   bool bInfo) {
    ShowRows(3);
    const auto damage = [](const GeneralLUTParts& row) { return MissileDamage(row.missile_kind, row.level); };
    ShowLevels(gageObjects[0], "", damage(now), damage(next), damage(last), EGageListType::SKILL_DAMAGE);
    // The bar shows the time that is saved against the first level.
    const Shared<GeneralLUTParts> first = WWWServer::instance()->GetGeneralParts(SKILL_nuclear, 1);
    // Less delay is better, so the values are turned round: with 100 at level 1, 80 now, 70 next
    // and 50 at the top, the bar gets 20, 30 and 50. Without a row for level 1 the present delay
    // is the base, and the present value is 0.
    const int slowest = first ? first->delay_time : now.delay_time;
    ShowLevels(gageObjects[1], SecondsText(now.delay_time, next.delay_time, bInfo, "-"), slowest - now.delay_time,
               slowest - next.delay_time, slowest - last.delay_time, EGageListType::SKILL_LOADINGTIME);
    gageObjects[2]->SetObject(EGageListType::DAMAGE_TYPE_MULTI, true);
}

void SkillPartsDetail::SetItctStudyDetail(const Level& now, const Level& next, const Level& last) {
    const Ref<WWWServer> tables = WWWServer::instance();
    // Craft kinds are counted from the first lab kind, starting at 1, and the lab's level serves
    // as the craft's level.
    const int kind = std::max(now->kind_parts - IC_stydy_natter + 1, 1);
    const Shared<LUTItct> nowCraft = tables->GetLUTItct(kind, now->level),
                          nextCraft = tables->GetLUTItct(kind, next->level),
                          lastCraft = tables->GetLUTItct(kind, last->level);
    if (txtDesc) txtDesc->object->SetActive(false);
    // The rows are dereferenced below, so one missing level hides the whole list instead.
    if (!nowCraft || !nextCraft || !lastCraft) return ShowRows(0);
    ShowRows(gageObjects.size());
    ShowIcon(ResManager::instance()->GetItctIcon(nowCraft->kind_itct, nowCraft->level), 1);
    txtName->text = Format("Lv.{0} {1}", nextCraft->level, ResManager::instance()->GetItctName(nextCraft->kind_itct));

    // Where no upgrade is offered, the green share is what the equipment of the interceptor works adds.
    const Ref<PartsController> works = next == now ? PartsManager::instance()->GetMyItctPdParts(false) : nullptr;
    // With an upgrade on offer, or without works, the bonus is 0. Otherwise it goes into the next
    // and the last value alike, so that both are figured with the same equipment.
    const float bonus = works ? works->fItctFactoryAddDamagePer : 0;
    gageObjects[0]->SetObject(CraftDps(*nowCraft, 0), CraftDps(*nextCraft, bonus), CraftDps(*lastCraft, bonus),
                              EGageListType::DPS);
    ShowLevels(gageObjects[1], "", nowCraft->hp, nextCraft->hp, lastCraft->hp, EGageListType::HP);
    gageObjects[2]->SetObject(EGageListType::DAMAGE_TYPE_SINGLE, true);
    gageObjects[3]->SetObject(TargetLine(nowCraft->atk_target), true);
    gageObjects[4]->SetObject(FavouriteLine(nowCraft->atk_first_target), true);
}
