// What a part is there for.
#pragma once

// Sorts parts by role and by shield; RoleOfPart answers `unknown` for a kind that has no family.
enum class EPartsType {
    unknown,
    comandcenter,
    product_resource,
    product_itct,
    study_itct,
    hangar_itct,
    attack,
    defence,
    upgrade,
    skill,
    recovery,
    deco,
    deco2,
    power_system,
    legend_parts,
    kind_guild
};

enum class EShieldType { unknown, All, section, flare_energy, flare_physical, health };
