// Blueprints, boxes, piles of resources, badges, and the names by which the game's tables call them.
#include <algorithm>

#include "Recipes.h"
#include "parts/Fittings.h"

namespace {

struct Mark {
    const char* name;
    const char* glyph;
    Colour colour;
};

constexpr Colour kGreen = "#5fe08a";

void Pips(Pen& p, int count, double y, Colour c) {
    for (int i = 0; i < count; i++) {
        const double x = kItemField / 2 + (i - (count - 1) / 2.) * 7;
        p.Rect(x - 2.5, y, 5, 3.5, c, 1);
    }
}

struct Machine {
    const char* picture;
    double scale;
    Colour paper;
};
constexpr Machine kMachines[] = {{"icon_part_leifogen_03", .55, "#1f6fb0"},
                                 {"icon_part_chainlight_03", .56, "#1a8f96"},
                                 {"icon_part_bigmovement_03", .52, "#6a5ac0"},
                                 {"part_at_df_health_recovery_preview_03", .55, "#a8651a"},
                                 {"icon_part_tron_01", .55, "#a91739"}};

// Paper with a plan on it.
void Sheet(Pen& p, Colour paper, const Pen::Recipe& plan) {
    const Points outline = BoxPts(3, 3, 58, 58, {0, 12, 0, 0});
    p.Shadow(outline, 3);
    p.Poly(outline, Lin({{0, Mix(paper, "#ffffff", .2)}, {1, Mix(paper, "#04101e", .45)}}));
    for (double at = 12; at < 60; at += 10) {
        p.Line({{at, 4}, {at, 60}}, "#ffffff", .8, .18);
        p.Line({{4, at}, {60, at}}, "#ffffff", .8, .18);
    }
    plan(p);
    p.Poly({{49, 3}, {61, 15}, {49, 15}}, "#ffffff", {.fillOpacity = .75});
    p.Poly(Inset(outline, 1), {}, {.stroke = "#ffffff", .strokeWidth = 1.5, .strokeOpacity = .5});
}

// The machine that is built from it, printed in the colour of the paper; the pips say which of six sheets this is.
void Blueprint(Pen& p, const Machine& machine, int number) {
    Sheet(p, machine.paper, [&](Pen& sheet) {
        cairo_push_group(sheet.cr);
        Show(sheet, machine.picture, 32, 29, machine.scale);
        cairo_pop_group_to_source(sheet.cr);
        cairo_set_operator(sheet.cr, CAIRO_OPERATOR_HSL_LUMINOSITY);
        cairo_paint(sheet.cr);
        cairo_set_operator(sheet.cr, CAIRO_OPERATOR_OVER);
        Pips(sheet, number, 54, "#ffffff");
    });
}

// The more, the higher the pile.
void Pile(Pen& p, void (*resource)(Pen&), int count) {
    struct Heap {
        double size;
        Points places;
    };
    static const Heap heaps[] = {{54, {{32, 34}}},
                                 {36, {{20, 36}, {44, 36}}},
                                 {36, {{18, 42}, {46, 42}, {32, 24}}},
                                 {33, {{13, 45}, {32, 45}, {51, 45}, {32, 23}}},
                                 {33, {{13, 45}, {32, 45}, {51, 45}, {22, 23}, {42, 23}}},
                                 {30, {{14, 48}, {32, 48}, {50, 48}, {23, 30}, {41, 30}, {32, 12}}}};
    const Heap& heap = heaps[count - 1];
    for (const Point& at : heap.places) p.Use(resource, at.x - heap.size / 2, at.y - heap.size / 2, heap.size / 48);
}

void GiftBox(Pen& p, Colour c) {
    const Tone tone = ToneOfColour(c);
    p.Disc(32, 34, 32, Glow(c, .4, c));
    p.Plate(BoxPts(9, 24, 46, 34, 4), 3, tone, 4);
    p.Plate(BoxPts(6, 15, 52, 13, 4), 2.5, tone, 2, .15);
    p.Plate(BoxPts(27, 15, 10, 43, 1), 2, kUi.amber, 1);
    p.Icon("help", 32, 41, 24, kWarm, .6);
}

void Badge(Pen& p, const char* glyph, const Tone& tone) {
    p.Ring(18, 18, 17, tone, 2.5, 2);
    p.Icon(glyph, 18, 18, 24, "#ffffff", .5);
}

// What a skill leaves on the battlefield, seen through a porthole.
void Skill(Pen& p, const char* picture, double scale) {
    p.Ring(28, 28, 27, "steel", 3, 2);
    p.Pit(28, 28, 23.5);
    p.Open({.clip = {{'O', 28, 28, 23.5, 23.5}}});
    Show(p, picture, 28, 28, scale);
    p.Shut();
}

void Rank(Pen& p, const char* letter, const Tone& tone) {
    p.Plate(BoxPts(1, 1, 30, 30, 7), 2.5, tone, 2);
    p.Text(letter, 16, 24, 22, kWarm, {.at = At::Middle, .shade = .7});
}

void FullKey(Pen& p, const char* glyph, bool off) {
    const Tone& t = off ? kUi.grey : kUi.normal;
    const Points face = BoxPts(0, 0, 138, 91, 12);
    p.Shadow(Moved(face, 0, 5), 3, .55);
    p.Poly(Moved(face, 0, 5), Mix(t[0], "#000814", .25));
    p.Poly(face, t[1]);
    p.Poly(p.Bevel(face, 2, t),
           Lin({{0, Mix(t[3], t[2], .25)}, {.48, t[2]}, {1, Mix(t[2], t[1], .6)}}, {0, 0, .08, 1}));
    p.Icon(glyph, 69, 30, 42, off ? Paint("#8796a3") : Paint());
}

// How a battle ended, without a word: a star between wings, or what is left of them.
void Verdict(Pen& p, bool won) {
    const Tone& metal = won ? kUi.teal : kUi.grey;
    const Colour light = won ? kTeal : kRed;
    p.Disc(180, 46, 150, Glow(light, .4, light), 58);
    for (const int side : {-1, 1})
        for (int feather = 0; feather < (won ? 4 : 3); feather++) {
            const double length = 118 - feather * 24, y = 12 + feather * 17,
                         sag = won ? -9 : 7 + feather * 5 + (side > 0 ? 6 : 0);
            Points bar{{180 + side * 38, y},
                       {180 + side * (38 + length), y + sag},
                       {180 + side * (30 + length), y + sag + 12},
                       {180 + side * 38, y + 12}};
            if (Area(bar) < 0) std::reverse(bar.begin(), bar.end());
            p.Plate(bar, 2.4, metal, 3);
        }
    const Points plate = Ngon(180, 46, 45, 6, 0);
    if (won) Glowing(p, plate, kTeal, {{16, .08}, {9, .16}});
    const Points face = p.Plate(plate, 5, won ? kUi.amber : kUi.grey, 4);
    p.Poly(Inset(face, 3), Lin({{0, Mix(light, "#0b1c32", .55)}, {1, "#0b1c32"}}, kDown),
           {.stroke = Sunk(), .strokeWidth = 1.5});
    Star(p, 180, 47, 24, won ? kAmber : Colour("#7a8a98"));
    if (won) return;
    const Points crack{{192, 8}, {178, 30}, {188, 42}, {172, 58}, {181, 70}, {170, 86}};
    p.Line(crack, "#05080e", 7, 1, true), p.Line(crack, kRed, 2.4, 1, true);
}

// The lines of lists and gauges.
constexpr Mark kMeasures[] = {
    {"icon_power_01", "flash", "#8fbfdb"},
    {"icon_foodl_capacity_01", "database", kFood},
    {"icon_metal_capacity_01", "database", kIron},
    {"icon_food_production_late_01", "trending-up", kFood},
    {"icon_metal_production_late_01", "trending-up", kIron},
    {"icon_hp_01", "heart", "#8fbfdb"},
    {"icon_interceptor_population_01", "airplane", "#8fbfdb"},
    {"icon_interceptor_production_late_01", "timer", "#8fbfdb"},
    {"icon_dps_01", "fire", "#8fbfdb"},
    {"icon_shield", "shield", "#8fbfdb"},
    {"icon_duration_01", "timer-sand", "#8fbfdb"},
    {"icon_damage_01", "fire", "#8fbfdb"},
    {"icon_damage_up_02", "chevron-double-up", kGreen},
    {"icon_loadingtime_01", "timer", "#8fbfdb"},
    {"icon_aim_accuracy_01", "crosshairs", "#8fbfdb"},
    {"icon_missile_speed_01", "speedometer", "#8fbfdb"},
    {"btn_fullscreen_02_01", "quadcopter", "#8fbfdb"},
    {"btn_fullscreen_02_02", "wrench", "#8fbfdb"},
    {"icn_only_legend", "crown", kAmber},
    {"icn_only_attack", "sword", kRed},
    {"icn_only_all", "check-all", kTeal},
};

struct BadgeOf {
    const char* name;
    const char* glyph;
    const Tone& tone;
};
// clang-format off
const BadgeOf kBadges[] = {
    {"icon_dmg_tp_01", "bullseye", kUi.amber},     {"icon_dmg_tp_02", "blur-radial", kUi.amber}, {"icon_dmg_tp_03", "rocket", kUi.grey},
    {"icon_dmg_tp_04", "flash", kUi.teal},         {"icon_buff_01", "heart", kUi.green},         {"icon_buff_02", "fire", kUi.red},
    {"icon_buff_03", "shield", kUi.teal},          {"icon_buff_04", "arrow-expand-all", kUi.amber}, {"icon_buff_05", "crosshairs", kUi.normal},
    {"icon_buff_06", "blur-radial", kUi.normal},   {"icon_buff_07", "security", kUi.grey},       {"icon_buff_08", "flash", kUi.teal},
};
// clang-format on

struct Numbered {
    const char* series;
    void (*resource)(Pen&);
    int count;
};
constexpr Numbered kPiles[] = {{"icon_item_food_sale_0", FoodIcon, 3},
                               {"icon_item_steel_sale_0", IronIcon, 3},
                               {"icon_item_uranium_sale_0", UraniumIcon, 3},
                               {"icon_bm_food_0", FoodIcon, 3},
                               {"icon_bm_metal_0", IronIcon, 3},
                               {"icon_bm_uranium_0", UraniumIcon, 6}};

std::vector<Picture> Items() {
    std::vector<Picture> items;
    const auto add = [&](const std::string& name, double size, Pen::Recipe draw) {
        items.push_back(Picture(name, size, size, std::move(draw)));
    };
    for (const Mark& mark : kMeasures)
        add(mark.name, 28, [&mark](Pen& p) { p.Icon(mark.glyph, 14, 14, 26, mark.colour, 0); });
    for (const BadgeOf& badge : kBadges) add(badge.name, 36, [&badge](Pen& p) { Badge(p, badge.glyph, badge.tone); });
    for (const Numbered& pile : kPiles)
        for (int i = 1; i <= pile.count; i++)
            add(pile.series + std::to_string(i), kItemField, [&pile, i](Pen& p) { Pile(p, pile.resource, i); });

    for (int kind = 0; kind < 5; kind++)
        for (int sheet = 1; sheet <= 6; sheet++)
            add("icon_bp_0" + std::to_string(kind + 1) + "_0" + std::to_string(sheet), kItemField,
                [=](Pen& p) { Blueprint(p, kMachines[kind], sheet); });
    add("icon_bp_gacha_01", kItemField,
        [](Pen& p) { Sheet(p, "#1f6fb0", [](Pen& sheet) { sheet.Icon("help", 32, 32, 44, "#ffffff", .5); }); });

    const Colour boxes[] = {"#2f6089", "#1fc2c6", "#b79cff", "#f2a32e", "#e02d52"};
    for (int i = 0; i < 5; i++)
        add("icon_gacha_0" + std::to_string(i + 2), kItemField, [=](Pen& p) { GiftBox(p, boxes[i]); });
    add("icon_xmas_gift_01", kItemField, [](Pen& p) { GiftBox(p, "#2fae68"); });

    add("icon_skill_01", 56, [](Pen& p) { Skill(p, "mark-focus-teal", .42); });
    add("icon_skill_02", 56, [](Pen& p) { Skill(p, "mark-nuclear", .42); });
    add("icon_skill_03", 56, [](Pen& p) { Skill(p, "icon_part_z_zone_05", .92); });

    add("rank_c", 32, [](Pen& p) { Rank(p, "C", kUi.grey); });
    add("rank_b", 32, [](Pen& p) { Rank(p, "B", kUi.normal); });
    add("rank_a", 32, [](Pen& p) { Rank(p, "A", kUi.teal); });
    add("rank_s", 32, [](Pen& p) { Rank(p, "S", kUi.amber); });
    return items;
}

const Pictures items(Items());

const Pictures verdicts{
    Picture("text_win", 360, 92, [](Pen& p) { Verdict(p, true); }).Margin(60),
    Picture("text_defeat", 360, 92, [](Pen& p) { Verdict(p, false); }).Margin(60),
    Picture("btn_main_interceptor_01", 138, 96, [](Pen& p) { FullKey(p, "airplane", false); }),
    Picture("btn_main_menu_detail_06", 138, 96, [](Pen& p) { FullKey(p, "forum", false); }),
    Picture("btn_main_skill_reload_01_01", 138, 96, [](Pen& p) { FullKey(p, "crosshairs", false); }),
    Picture("btn_main_skill_reload_01_02", 138, 96, [](Pen& p) { FullKey(p, "crosshairs", true); }),
    Picture("btn_main_skill_reload_02_01", 138, 96, [](Pen& p) { FullKey(p, "radioactive", false); }),
    Picture("btn_main_skill_reload_02_02", 138, 96, [](Pen& p) { FullKey(p, "radioactive", true); }),
    Picture("btn_main_skill_reload_03_01", 138, 96, [](Pen& p) { FullKey(p, "clock-fast", false); }),
    Picture("btn_main_skill_reload_03_02", 138, 96, [](Pen& p) { FullKey(p, "clock-fast", true); }),
    Picture("btn_main_skill_reload_04_01", 138, 96, [](Pen& p) { FullKey(p, "rocket", false); }),
    Picture("btn_main_skill_reload_04_02", 138, 96, [](Pen& p) { FullKey(p, "rocket", true); }),
};

const OtherNames others{
    {"icon_food_01", "res-food", 32},
    {"icon_food_big_01", "res-food"},
    {"icon_steel_01", "res-iron", 32},
    {"icon_steel_big_01", "res-iron"},
    {"icon_core_01", "res-core", 32},
    {"icon_core_big_01", "res-core"},
    {"icon_uranium_01", "res-uranium", 32},
    {"icon_uranium_big_01", "res-uranium"},
    {"icon_bottlecap_01", "icon_item_bottlecap_01", 32},
    {"icon_creditcard_01", "icon_item_craditcard_01", 32},
    {"icon_skill_04", "menu-volley"},
    {"icon_parts_detail_skill_01", "icon_skill_01", 32},
    {"icon_parts_detail_skill_02", "icon_skill_02", 32},
    {"icon_parts_detail_skill_03", "icon_skill_03", 32},
    {"icon_parts_detail_skill_04", "menu-volley", 32},
    {"item_cross_01", "icon_item_cross_01", 128},
    {"item_bible_01", "icon_item_bible_01", 128},
    {"item_catfood_01", "icon_item_catfood_01", 128},
    {"item_catbible_01", "icon_item_catbible_01", 128},
    {"item_baggage_01", "icon_item_baggage_01", 128},
    {"item_whiskey_01", "icon_item_whiskey_01", 128},
    {"item_mon_brain_01", "icon_item_mon_brain_01", 128},
    {"item_mon_nerve_01", "icon_item_mon_nerve_01", 128},
    {"item_mon_flesh_01", "icon_item_mon_flesh_01", 128},
    {"item_wanted_01", "icon_item_wanted_01", 128},
    {"item_burger_00", "icon_item_burger_00", 128},
    {"item_burger_01", "icon_item_burger_01", 128},
    {"item_burger_03", "icon_item_burger_04", 128},  // Dialogues show it for the finished burger.
    {"item_lp_01", "icon_item_lp_01", 128},
    {"text_result_03", "text_win", 480},
    {"text_result_04", "text_defeat", 480},
    {"bg_main_parts_detail_01.9", "slot"},
    {"btn_main_parts_detail_02_01", "key-normal"},
    {"btn_main_parts_detail_02_03", "key-amber"},
    {"btn_main_parts_detail_03_01", "icon-info"},
    {"btn_main_parts_detail_03_02", "icon-upgrade"},
    {"btn_main_parts_detail_03_03", "icon-wrench"},
    {"btn_main_parts_detail_03_04", "res-iron", 40},
    {"btn_main_parts_detail_03_05", "res-food", 40},
    {"btn_main_parts_detail_03_06", "icon-cancel"},
    {"btn_main_parts_detail_03_07", "icon-tag"},
    {"btn_main_parts_detail_03_08", "icon-delete"},
    {"btn_main_parts_detail_03_09", "icon-box"},
    {"btn_main_parts_detail_03_10", "icon-shield"},
    {"btn_main_parts_detail_03_11", "icon-close"},
    {"btn_public_01_02", "bigkey-amber"},
    {"btn_public_01_03", "bigkey-off"},
    {"btn_logbook_02", "key-teal"},
    {"btn_logbook_03", "key-off"},
    {"btn_shop_sell_pop_01", "key-normal"},
    {"btn_shop_sell_pop_02", "key-off"},
    {"list_shop_blueprint_01", "item-rare"},
    {"list_upgrade_unlock_parts_01", "item-common"},
};

}  // namespace
