// What the player sees of a part's use while she looks at it or carries it: whom its shield covers, whom it powers or
// heals. All others step back into the dark.
#include "battle/parts/PartsController.h"
#include "battle/parts/SectionShield.h"
#include "net/WWWServer.h"
#include "shared/CraftFields.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"

namespace {

void MarkCovered(const Shared<ShipData>& ship, const Ref<SectionShield>& shield) {
    // A part without a section shield brings an empty one here. Marks are only added, so the areas
    // of several shields add up.
    if (!shield) return;
    for (PartsController& part : ship->AllParts())
        if (shield->IsPartsincludedInThisShield(part)) part.SetSectionShieldMat(true);
}

Ref<SectionShield> ShieldOf(const Ref<PartsController>& part) {
    return part ? part->m_partsmoveandreoder->sectionShield : Ref<SectionShield>();
}

}  // namespace

// The shield with the given id is not switched on here, but the parts it covers are marked like
// those of the others.
void PartsManager::ShowSectionShield(int id_parts) {
    MarkCovered(myShip, ShieldOf(tempShopPartscontroller));
    for (const Ref<SectionShield>& shield : myShip->listShield) {
        if (!shield) continue;
        if (shield->GetId() != id_parts) {
            shield->object->SetActive(true);
            shield->SetAlpha(1);
        }
        MarkCovered(myShip, shield);
    }
}

void PartsManager::HideSectionShield(int id_parts) {
    for (const Ref<SectionShield>& shield : myShip->listShield)
        if (shield && shield->GetId() != id_parts) shield->object->SetActive(false);
    // With an id given and shields on the ship, the marks on the parts stay; only the other
    // shields vanish.
    if (id_parts == 0 || myShip->listShield.empty())
        for (PartsController& part : myShip->AllParts()) part.SetSectionShieldMat(false);
}

void PartsManager::ChangedSectionShield(bool hide) {
    // Works on its own list, so that the shield of the part from the shop does not join those of
    // the ship.
    List<Ref<SectionShield>> shields = myShip->listShield;
    if (!shields.empty()) shields.push_back(ShieldOf(tempShopPartscontroller));
    for (PartsController& part : myShip->AllParts()) {
        // Sets the mark on or off for each part in one pass, so a part that has just left a
        // shield's area loses it. With hide, all lose it.
        part.SetSectionShieldMat(!hide && std::ranges::any_of(shields, [&](const Ref<SectionShield>& shield) {
            return shield && shield->IsPartsincludedInThisShield(part);
        }));
    }
}

void PartsManager::ShowEffectPowerSuply(PartsController& parts) {
    constexpr float kNothing = 0.001f;
    if (!myShip->effPowerSuply) return;
    // Looks for a supplier only if none is known yet. The first power system in the list is taken
    // and remembered on the ship.
    if (!myShip->suplyPowerParts)
        for (PartsController& part : myShip->AllParts())
            if (!myShip->suplyPowerParts && part.kind_parts == POWER_system) myShip->suplyPowerParts = &part;
    if (!myShip->suplyPowerParts) return;
    // A supplier that adds practically nothing shows no effect: 0.0005 switches it off, and so
    // does -0.0005.
    if (std::abs(myShip->suplyPowerParts->fPowerSupplyAddDamagePer) < kNothing) return HideEffectPowerSuply(0);
    // The effect object itself appears only when the part looked at is a power system. The parts
    // with added damage are marked in either case.
    if (parts.kind_parts == POWER_system) myShip->effPowerSuply->SetActive(true);
    for (PartsController& part : myShip->AllParts())
        if (part.fPowerSupplyAddDamagePer > 0) part.SetEffectPowerSuplyMat(true);
}

void PartsManager::HideEffectPowerSuply(int) {
    if (myShip->effPowerSuply) myShip->effPowerSuply->SetActive(false);
    for (PartsController& part : myShip->AllParts()) part.SetEffectPowerSuplyMat(false);
}

void PartsManager::HideEffectNightingGale(int) {
    for (PartsController& part : myShip->AllParts()) part.SetEffectNightingGale(false);
}

void PartsManager::SetAllPartsColor(PartsController& parts) {
    // While a legend ship is there, its parts are coloured and those of the player's ship are left
    // alone.
    for (PartsController& part : (legendShip ? legendShip : myShip)->AllParts()) {
        if (&part == &parts) part.SetNormalColor();
        else part.SetDarkColor();
    }
}

void PartsManager::SetAllPartsColorNormal() {
    for (PartsController& part : (legendShip ? legendShip : myShip)->AllParts()) {
        part.SetNormalColor();
        // The drawing order is renewed on the player's own ship only.
        if (!legendShip) part.m_partsmoveandreoder->UpdateOrder();
    }
}

int PartsManager::GetAllPartsPopulation() {
    int sum = 0;
    for (const PartsController& part : myShip->AllParts()) sum += part.generalLutParts->population_parts;
    return sum;
}

int PartsManager::GetAllItctPopulation() {
    // Without stored craft there is nobody to count.
    if (!strgItct) return 0;
    int sum = 0;
    // Each kind adds its count times the population in its row, so 3 craft of 2 each add 6. A kind
    // without a row adds nothing.
    for (const int kind : kBuiltCraft)
        if (const Shared<LUTItct> row = WWWServer::instance()->GetLUTItct(kind, 1))
            sum += CraftCountOf(*strgItct, kind) * row->population_itct;
    return sum;
}
