// What the player finds, buys, mixes and fits: cases with a glowing mark, blueprints, boxes of resources, badges.
#include <cmath>

#include "Recipes.h"

namespace {

constexpr double Field = 64;

struct Mark {
    const char* name;
    const char* glyph;
    Colour colour;
    int count = 0;  // pips along the lower edge
};

constexpr Colour Violet = "#b79cff", Brown = "#d79a73", Green = "#5fe08a", Blue = "#6fb4ff";

Paint Shining(Colour c) { return Lin({{0, "#ffffff"}, {.45, Mix(c, "#ffffff", .45)}, {1, c}}, Down); }

void Pips(Pen& p, int count, double y, Colour c) {
    for (int i = 0; i < count; i++) {
        const double x = Field / 2 + (i - (count - 1) / 2.) * 7;
        p.Rect(x - 2.5, y, 5, 3.5, c, 1);
    }
}

void Case(Pen& p, const Mark& mark, const char* shell) {
    p.Plate(BoxPts(5, 4, 54, 56, 10), 3.5, shell, 4, shell[0] == 'h' ? .2 : 0);
    p.Rivets({{15, 9.5}, {49, 9.5}, {15, 54.5}, {49, 54.5}}, 1.3);
    p.Well(BoxPts(12, 12, 40, 40, 6), Mix("#0b2235", mark.colour, .1));
    p.Disc(32, 32, 22, Glow(mark.colour, .45, mark.colour));
    p.Icon(mark.glyph, 32, mark.count ? 30 : 32, 32, Shining(mark.colour), .6);
    Pips(p, mark.count, 46, mark.colour);
}

// A drawing in white lines; the pips say which part of it this sheet shows.
void Blueprint(Pen& p, const char* glyph, int sheet, Colour paper) {
    const Points outline = BoxPts(5, 5, 54, 54, {0, 12, 0, 0});
    p.Shadow(outline, 3);
    p.Poly(outline, Lin({{0, Mix(paper, "#ffffff", .2)}, {1, Mix(paper, "#04101e", .45)}}));
    for (double at = 13.5; at < 58; at += 9) {
        p.Line({{at, 6}, {at, 58}}, "#ffffff", .8, .18);
        p.Line({{6, at}, {58, at}}, "#ffffff", .8, .18);
    }
    p.Poly({{47, 5}, {59, 17}, {47, 17}}, "#ffffff", {.fillOpacity = .75});
    p.Poly(Inset(outline, 1), {}, {.stroke = "#ffffff", .strokeWidth = 1.5, .strokeOpacity = .5});
    p.Icon(glyph, 32, sheet ? 29 : 32, 34, "#ffffff", .4);
    Pips(p, sheet, 49, "#ffffff");
}

// The more, the higher the pile.
void Pile(Pen& p, void (*resource)(Pen&), int count) {
    const Points places[] = {{{32, 34}}, {{20, 36}, {44, 36}}, {{18, 42}, {46, 42}, {32, 24}}};
    const double size = count == 1 ? 54 : 36;
    for (const Point& at : places[std::min(count, 3) - 1]) p.Use(resource, at.x - size / 2, at.y - size / 2, size / 48);
    if (count > 3) Pips(p, count - 3, 60, Amber);
}

void GiftBox(Pen& p, Colour c) {
    const Tone tone{Mix(c, "#04101e", .75), Mix(c, "#04101e", .45), c, Mix(c, "#ffffff", .25), Mix(c, "#ffffff", .75)};
    p.Disc(32, 34, 32, Glow(c, .4, c));
    p.Plate(BoxPts(9, 24, 46, 34, 4), 3, tone, 4);
    p.Plate(BoxPts(6, 15, 52, 13, 4), 2.5, tone, 2, .15);
    p.Plate(BoxPts(27, 15, 10, 43, 1), 2, Ui.amber, 1);
    p.Icon("help", 32, 41, 24, Warm, .6);
}

void Badge(Pen& p, const char* glyph, const Tone& tone) {
    p.Ring(18, 18, 17, tone, 2.5, 2);
    p.Icon(glyph, 18, 18, 24, "#ffffff", .5);
}

void Rank(Pen& p, const char* letter, const Tone& tone) {
    p.Plate(BoxPts(1, 1, 30, 30, 7), 2.5, tone, 2);
    p.Text(letter, 16, 24, 22, Warm, {.at = At::Middle, .shade = .7});
}

void FullKey(Pen& p, const char* glyph, bool off) {
    const Tone& t = off ? Ui.grey : Ui.normal;
    const Points face = BoxPts(0, 0, 96, 91, 12);
    p.Shadow(Moved(face, 0, 5), 3, .55);
    p.Poly(Moved(face, 0, 5), Mix(t[0], "#000814", .25));
    p.Poly(face, t[1]);
    p.Poly(p.Bevel(face, 2, t), Lin({{0, Mix(t[3], t[2], .25)}, {.48, t[2]}, {1, Mix(t[2], t[1], .6)}}, {0, 0, .08, 1}));
    p.Icon(glyph, 48, 36, 48, off ? Paint("#8796a3") : Paint());
}

void Verdict(Pen& p, const char* word, Colour c) {
    for (const double blur : {26, 16, 8}) p.Disc(180, 46, 170 + blur, Glow(c, .12, c), 30 + blur);
    p.Text(word, 180, 68, 64, Lin({{0, "#ffffff"}, {.5, Mix(c, "#ffffff", .5)}, {1, c}}, Down), {.at = At::Middle, .space = 4});
}

constexpr Mark Finds[] = {
    {"icon_item_mon_eye_01", "eye", Red},
    {"icon_item_wanted_01", "account-alert", Amber},
    {"icon_item_cross_01", "plus", Amber},
    {"icon_item_bible_01", "book-open-variant", Warm},
    {"icon_item_catfood_01", "fish", Teal},
    {"icon_item_catbible_01", "cat", Violet},
    {"icon_item_baggage_01", "briefcase", Brown},
    {"icon_item_whiskey_01", "glass-tulip", Amber},
    {"icon_item_mon_brain_01", "lightbulb", Red},
    {"icon_item_mon_nerve_01", "source-branch", Blue},
    {"icon_item_mon_flesh_01", "water", Brown},
    {"icon_item_burger_00", "note-text", Amber},
    {"icon_item_burger_01", "leaf", Green},
    {"icon_item_burger_02", "cow", Brown},
    {"icon_item_burger_03", "barley", Amber},
    {"icon_item_burger_04", "food", Food},
    {"icon_item_lp_01", "album", Teal, 1},
    {"icon_item_lp_02", "album", Green, 2},
    {"icon_item_lp_03", "album", Blue, 3},
    {"icon_item_lp_04", "album", Violet, 4},
    {"icon_item_lp_05", "album", Amber, 5},
    {"icon_item_lp_06", "album", Red, 6},
    {"icon_item_mechanical_artifact_01", "settings", Iron, 1},
    {"icon_item_mechanical_artifact_02", "settings", Teal, 2},
    {"icon_item_mechanical_artifact_03", "settings", Amber, 3},
    {"icon_item_jet_engine_01", "fan", Teal},
    {"icon_item_pulse_driver_01", "pulse", Violet},
    {"icon_item_bottlecap_01", "octagon", Amber},
    {"icon_item_craditcard_01", "credit-card", Teal},
    {"icon_item_upgradekit_01", "wrench", Amber},
    {"icon_raid_ticket_01", "ticket", Red},
};

constexpr Mark Equipment[] = {
    {"equipment_woozoobakery", "barley", Food},
    {"equipment_ironworks", "factory", Iron},
    {"equipment_interceptor_factory", "airplane", Teal, 3},
    {"equipment_natter", "airplane", Teal, 1},
    {"equipment_marcelline", "airplane", Violet, 2},
    {"equipment_swordfish", "airplane", Amber, 1},
    {"equipment_badtouch", "crosshairs", Red},
    {"equipment_beamby", "battery-plus", Teal},
    {"equipment_hammer", "gavel", Amber},
    {"equipment_vulcan", "dots-horizontal", Amber},
    {"equipment_sunpower", "weather-sunny", Amber},
    {"equipment_no_mercy", "fire", Red},
    {"equipment_pandatank", "panda", Warm},
    {"equipment_wing_buster", "airplane-off", Red},
    {"equipment_aegis_shield", "security", Teal},
    {"equipment_induction_shield", "shield-outline", Blue},
    {"equipment_power_supply", "power-socket", Green},
    {"equipment_ice_bomb", "weather-snowy", Core},
    {"equipment_energy_amplifier", "flash", Amber},
    {"equipment_acid_bomb", "water", Green},
    {"equipment_virus_grenade", "biohazard", Green},
    {"equipment_energy_absorbing", "battery-charging", Violet},
    {"equipment_explosive_shell", "rocket", Red},
    {"equipment_strong_motor", "engine", Teal},
    {"equipment_steel_bulletproof_ver_01", "shield", Iron, 1},
    {"equipment_steel_bulletproof_ver_02", "shield", Iron, 2},
    {"equipment_energy_emergency_recovery", "heart-pulse", Green},
    {"equipment_thick_sillicon", "layers", Blue},
    {"equipment_energy_shield", "shield", Teal},
    {"equipment_demage_absorption_pad", "blur-radial", Violet},
};

// The lines of lists and gauges.
constexpr Mark Measures[] = {
    {"icon_power_01", "flash", "#8fbfdb"},
    {"icon_foodl_capacity_01", "database", Food},
    {"icon_metal_capacity_01", "database", Iron},
    {"icon_food_production_late_01", "trending-up", Food},
    {"icon_metal_production_late_01", "trending-up", Iron},
    {"icon_hp_01", "heart", "#8fbfdb"},
    {"icon_interceptor_population_01", "airplane", "#8fbfdb"},
    {"icon_interceptor_production_late_01", "timer", "#8fbfdb"},
    {"icon_dps_01", "fire", "#8fbfdb"},
    {"icon_shield", "shield", "#8fbfdb"},
    {"icon_duration_01", "timer-sand", "#8fbfdb"},
    {"icon_damage_01", "fire", "#8fbfdb"},
    {"icon_damage_up_02", "chevron-double-up", Green},
    {"icon_loadingtime_01", "timer", "#8fbfdb"},
    {"icon_aim_accuracy_01", "crosshairs", "#8fbfdb"},
    {"icon_missile_speed_01", "speedometer", "#8fbfdb"},
    {"btn_fullscreen_02_01", "quadcopter", "#8fbfdb"},
    {"btn_fullscreen_02_02", "wrench", "#8fbfdb"},
    {"icn_only_legend", "crown", Amber},
    {"icn_only_attack", "sword", Red},
    {"icn_only_all", "check-all", Teal},
};

struct BadgeOf {
    const char* name;
    const char* glyph;
    const Tone& tone;
};
const BadgeOf Badges[] = {
    {"icon_crew_01_s", "airplane", Ui.amber},  {"icon_crew_02_s", "emoticon-devil", Ui.green}, {"icon_crew_03_s", "leaf", Ui.green},
    {"icon_crew_04_s", "wrench", Ui.grey},     {"icon_crew_05_s", "music-note", Ui.red},       {"icon_crew_06_s", "shield", Ui.teal},
    {"icon_crew_07_s", "food", Ui.amber},      {"icon_dmg_tp_01", "bullseye", Ui.amber},       {"icon_dmg_tp_02", "flash", Ui.teal},
    {"icon_dmg_tp_03", "bullseye", Ui.normal}, {"icon_dmg_tp_04", "blur-radial", Ui.normal},   {"icon_buff_01", "heart", Ui.green},
    {"icon_buff_02", "fire", Ui.red},          {"icon_buff_03", "shield", Ui.teal},            {"icon_buff_04", "arrow-expand-all", Ui.amber},
    {"icon_buff_05", "crosshairs", Ui.normal}, {"icon_buff_06", "blur-radial", Ui.normal},     {"icon_buff_07", "security", Ui.grey},
    {"icon_buff_08", "flash", Ui.teal},
};

struct Numbered {
    const char* series;
    void (*resource)(Pen&);
    int count;
};
constexpr Numbered Piles[] = {{"icon_item_food_sale_0", FoodIcon, 3}, {"icon_item_steel_sale_0", IronIcon, 3},
                              {"icon_item_uranium_sale_0", UraniumIcon, 3}, {"icon_bm_food_0", FoodIcon, 3},
                              {"icon_bm_metal_0", IronIcon, 3}, {"icon_bm_uranium_0", UraniumIcon, 6}};

std::vector<Picture> Items() {
    std::vector<Picture> items;
    const auto add = [&](const std::string& name, double size, Pen::Recipe draw) { items.push_back(Picture(name, size, size, std::move(draw))); };
    for (const Mark& mark : Finds) add(mark.name, Field, [&mark](Pen& p) { Case(p, mark, "armour"); });
    for (const Mark& mark : Equipment) add(mark.name, Field, [&mark](Pen& p) { Case(p, mark, "hull"); });
    for (const Mark& mark : Measures) add(mark.name, 28, [&mark](Pen& p) { p.Icon(mark.glyph, 14, 14, 26, mark.colour, 0); });
    for (const BadgeOf& badge : Badges) add(badge.name, 36, [&badge](Pen& p) { Badge(p, badge.glyph, badge.tone); });
    for (const Numbered& pile : Piles)
        for (int i = 1; i <= pile.count; i++)
            add(pile.series + std::to_string(i), Field, [&pile, i](Pen& p) { Pile(p, pile.resource, i); });

    const char* machines[] = {"crosshairs", "rocket", "flash", "shield", "engine"};
    const Colour papers[] = {"#1f6fb0", "#1a8f96", "#6a5ac0", "#a8651a", "#a91739"};
    for (int kind = 0; kind < 5; kind++)
        for (int sheet = 1; sheet <= 6; sheet++)
            add("icon_bp_0" + std::to_string(kind + 1) + "_0" + std::to_string(sheet), Field,
                [=](Pen& p) { Blueprint(p, machines[kind], sheet, papers[kind]); });
    add("icon_bp_gacha_01", Field, [](Pen& p) { Blueprint(p, "help", 0, "#1f6fb0"); });

    const Colour boxes[] = {"#2f6089", "#1fc2c6", "#b79cff", "#f2a32e", "#e02d52"};
    for (int i = 0; i < 5; i++) add("icon_gacha_0" + std::to_string(i + 2), Field, [=](Pen& p) { GiftBox(p, boxes[i]); });
    add("icon_xmas_gift_01", Field, [](Pen& p) { GiftBox(p, "#2fae68"); });

    add("rank_c", 32, [](Pen& p) { Rank(p, "C", Ui.grey); });
    add("rank_b", 32, [](Pen& p) { Rank(p, "B", Ui.normal); });
    add("rank_a", 32, [](Pen& p) { Rank(p, "A", Ui.teal); });
    add("rank_s", 32, [](Pen& p) { Rank(p, "S", Ui.amber); });
    return items;
}

const Pictures items(Items());

const Pictures verdicts{
    Picture("text_win", 360, 92, [](Pen& p) { Verdict(p, "VICTORY", Teal); }).Margin(60),
    Picture("text_defeat", 360, 92, [](Pen& p) { Verdict(p, "DEFEAT", Red); }).Margin(60),
    Picture("btn_main_interceptor_01", 96, 96, [](Pen& p) { FullKey(p, "airplane", false); }),
    Picture("btn_main_menu_detail_06", 96, 96, [](Pen& p) { FullKey(p, "forum", false); }),
    Picture("btn_main_skill_reload_01_01", 96, 96, [](Pen& p) { FullKey(p, "crosshairs", false); }),
    Picture("btn_main_skill_reload_01_02", 96, 96, [](Pen& p) { FullKey(p, "crosshairs", true); }),
    Picture("btn_main_skill_reload_02_01", 96, 96, [](Pen& p) { FullKey(p, "radioactive", false); }),
    Picture("btn_main_skill_reload_02_02", 96, 96, [](Pen& p) { FullKey(p, "radioactive", true); }),
    Picture("btn_main_skill_reload_03_01", 96, 96, [](Pen& p) { FullKey(p, "shield", false); }),
    Picture("btn_main_skill_reload_03_02", 96, 96, [](Pen& p) { FullKey(p, "shield", true); }),
    Picture("btn_main_skill_reload_04_01", 96, 96, [](Pen& p) { FullKey(p, "rocket", false); }),
    Picture("btn_main_skill_reload_04_02", 96, 96, [](Pen& p) { FullKey(p, "rocket", true); }),
};

const OtherNames others{
    {"icon_food_01", "res-food", 32}, {"icon_food_big_01", "res-food"},
    {"icon_steel_01", "res-iron", 32}, {"icon_steel_big_01", "res-iron"},
    {"icon_core_01", "res-core", 32}, {"icon_core_big_01", "res-core"},
    {"icon_uranium_01", "res-uranium", 32}, {"icon_uranium_big_01", "res-uranium"},
    {"icon_bottlecap_01", "icon_item_bottlecap_01", 32}, {"icon_creditcard_01", "icon_item_craditcard_01", 32},
    {"icon_skill_01", "menu-lance"}, {"icon_skill_02", "menu-repair"}, {"icon_skill_03", "menu-barrier"}, {"icon_skill_04", "menu-volley"},
    {"icon_parts_detail_skill_01", "menu-lance", 32}, {"icon_parts_detail_skill_02", "menu-repair", 32},
    {"icon_parts_detail_skill_03", "menu-barrier", 32}, {"icon_parts_detail_skill_04", "menu-volley", 32},
    {"item_cross_01", "icon_item_cross_01", 128}, {"item_bible_01", "icon_item_bible_01", 128},
    {"item_catfood_01", "icon_item_catfood_01", 128}, {"item_catbible_01", "icon_item_catbible_01", 128},
    {"item_baggage_01", "icon_item_baggage_01", 128}, {"item_whiskey_01", "icon_item_whiskey_01", 128},
    {"item_mon_brain_01", "icon_item_mon_brain_01", 128}, {"item_mon_nerve_01", "icon_item_mon_nerve_01", 128},
    {"item_mon_flesh_01", "icon_item_mon_flesh_01", 128}, {"item_wanted_01", "icon_item_wanted_01", 128},
    {"item_burger_00", "icon_item_burger_00", 128}, {"item_burger_01", "icon_item_burger_01", 128},
    {"item_burger_03", "icon_item_burger_03", 128}, {"item_lp_01", "icon_item_lp_01", 128},
    {"bg_main_parts_detail_01.9", "slot"},
    {"btn_main_parts_detail_02_01", "key-normal"}, {"btn_main_parts_detail_02_03", "key-amber"},
    {"btn_main_parts_detail_03_01", "icon-info"}, {"btn_main_parts_detail_03_02", "icon-upgrade"},
    {"btn_main_parts_detail_03_03", "icon-wrench"}, {"btn_main_parts_detail_03_04", "res-iron", 40},
    {"btn_main_parts_detail_03_05", "res-food", 40}, {"btn_main_parts_detail_03_06", "icon-cancel"},
    {"btn_main_parts_detail_03_07", "icon-tag"}, {"btn_main_parts_detail_03_08", "icon-delete"},
    {"btn_main_parts_detail_03_09", "icon-box"}, {"btn_main_parts_detail_03_10", "icon-shield"},
    {"btn_main_parts_detail_03_11", "icon-close"}, {"btn_parts_Construction_06", "key-normal"},
    {"btn_public_01_02", "key-teal"}, {"btn_public_01_03", "key-off"},
    {"btn_logbook_02", "key-teal"}, {"btn_logbook_03", "key-off"},
    {"btn_shop_sell_pop_01", "key-normal"}, {"btn_shop_sell_pop_02", "key-off"},
    {"list_shop_blueprint_01", "item-rare"}, {"list_upgrade_unlock_parts_01", "item-common"},
};

}  // namespace
