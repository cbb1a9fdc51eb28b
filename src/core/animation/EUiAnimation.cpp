#include "core/animation/EUiAnimation.h"

// clang-format off
static constexpr const char* kNames[] = {
    "blackmarket_hide", "blackmarket_hide_mainside", "blackmarket_show_bg", "blackmarket_show_depth",
    "blackmarket_show_pop", "construction_hide", "construction_hide_mainside",
    "construction_hide_mainside_show_title", "construction_show_bg", "construction_show_construction",
    "construction_show_depth", "construction_show_painting", "construction_show_repair", "collector_hide",
    "collector_hide_mainside", "collector_show_bg", "collector_show_construction", "main_hide", "main_show",
    "main_hide_sector", "main_show_sector", "main_show_bppick", "interceptor_hide", "interceptor_show_bg",
    "interceptor_show_pop", "cargo_hide", "cargo_show", "cargo_hide_cargo", "cargo_show_cargo", "equip_hide",
    "equip_show", "collection_hide", "collection_show", "partsinfo_hide", "partsinfo_show", "upgrade_hide",
    "upgrade_show", "sector_hide", "sector_show", "sector_show_guild", "sector_show_short",
    "sector_hide_colonymanage", "sector_show_colonymanage", "sector_hide_cargo", "sector_show_cargo",
    "wormhole_hide", "wormhole_hide_raid", "wormhole_show", "wormhole_show_sector", "universe_hide", "universe_show",
    "upgradespt_hide", "upgradespt_show", "logbook_hide", "logbook_hide_mainside", "logbook_show_mainside",
    "logbook_show", "legendship_hide", "legendship_show", "titleandres_hide", "titleandres_show", "sellpop_show",
    "sellpop_hide", "kiv_show", "kiv_hide", "mycolony_hide", "mycolony_show", "option_hide", "option_show",
    "credits_hide", "credits_show", "inventory_hide", "inventory_show", "lvup_hide", "lvup_show", "bppick_hide",
    "bppick_hide2", "bppick_ready", "bppick_ghacha", "bppick_select", "bppick_select2", "craft_hide", "craft_show",
    "ranking_hide", "ranking_show", "guild_hide", "guild_hide_raid", "guild_hide_sector", "guild_show",
    "guild_hide_mainside", "mainside_hide", "mainside_show", "tierupdown_hide", "tierupdown_show", "attend_hide",
    "attend_show"};
// clang-format on

const char* NameOf(EUiAnimation clip) { return kNames[static_cast<int>(clip)]; }
