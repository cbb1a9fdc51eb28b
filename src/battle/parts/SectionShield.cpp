/*
 * Keeps the points of a section shield, takes hits from them and tells which parts lie within its
 * reach. InitSectionShield must come first, since it sets the points and the range that Damaged
 * and IsPartsincludedInThisShield read.
 */
#include "battle/parts/SectionShield.h"

#include "battle/parts/PartsController.h"
#include "engine/drawing/SpriteRenderer.h"
#include "ship/PartsManager.h"

template struct Registered<SectionShield>;

void SectionShield::OnCreate() {
    sphererenderer = object->GetInChildren<SpriteRenderer>();
    if (sphererenderer) sphererenderer->layer = "EFFECT";
}

void SectionShield::InitSectionShield(int idParts, int maxSp, int range, PartsController& parts) {
    id = idParts;
    shieldRange = range;
    shieldParts = &parts;
    // Damage from earlier counts on, so a part with 100 points and 40 of damage starts at 60.
    sp = maxSp - parts.dataParts->sp_damaged;
    SetAlpha(0);
}

void SectionShield::SetAlpha(float alpha) {
    colorShield.a = alpha;
    if (sphererenderer) sphererenderer->colour = colorShield;
}

// With 30 points a hit of 50 returns {20, 0, 30} and switches the object off.
SheildDmgReturnStruct SectionShield::Damaged(int dmg) {
    if (sp < 1) return {dmg, sp, 0};
    const int before = sp;
    sp = std::max(before - dmg, 0);
    if (sp == 0) object->SetActive(false);
    return {std::max(dmg - before, 0), sp, before - sp};
}

bool SectionShield::IsPartsincludedInThisShield(const PartsController& parts) const {
    const PartsManager& all = *PartsManager::instance();
    const float scale = parts.thisShip && parts.thisShip == all.enemyShip ? all.fEnemyShipScale : all.fMyShipScale;
    const float reach = scale * static_cast<float>(shieldRange);
    Vec3 from = object->Position();
    from.z = 0;
    // Comparing squares saves a square root.
    return parts.bounds.SquaredDistance(from) <= reach * reach;
}
