/*
 * Finds the name and description to show for a picture, going by the picture's name. Most answers
 * come from a table that is built once from the constant word lists below. What it lacks is tried
 * in turn as a damage type, a part's module, a craft and finally an item of the server's table.
 * Table entries hold text keys, whereas the descriptions of equipment, damage types and craft are
 * already localized because values are put into them. A picture that nothing matches gets empty
 * words.
 */
#include "cells/PictureInfo.h"

#include <unordered_map>

#include "engine/basics/Format.h"
#include "engine/basics/Numbers.h"
#include "market/Goods.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/Firepower.h"
#include "shared/PlainText.h"
#include "shared/parts/PartTable.h"

namespace {

struct TwoWords {
    const char *first, *second;
};
// A row of kEquipment or kSingles. Each table is read with its own prefixes, so a row cannot be
// moved from one to the other unchanged.
struct ThreeWords {
    const char *picture, *name, *description;
};

// clang-format off
// The picture after "icon_item_", and the word of both its text keys.
constexpr TwoWords kFinds[] = {
    {"baggage_01", "LIVEBOX"}, {"bible_01", "BOOK"}, {"burger_00", "HAMBURGERRECIPE"},
    {"burger_01", "HAMBURGERINGREDIENTS1"}, {"burger_02", "HAMBURGERINGREDIENTS2"},
    {"burger_03", "HAMBURGERINGREDIENTS3"}, {"burger_04", "HAMBURGER"}, {"catbible_01", "CATBIBLE"},
    {"catfood_01", "CATCAN"}, {"cross_01", "CROSS"}, {"food_sale_01", "LOWFOOD"}, {"food_sale_02", "MIDFOOD"},
    {"food_sale_03", "HIGHFOOD"}, {"jet_engine_01", "ZET"}, {"mechanical_artifact_01", "CGRADE"},
    {"mechanical_artifact_02", "BGRADE"}, {"mechanical_artifact_03", "AGRADE"}, {"mon_brain_01", "REDMON"},
    {"mon_eye_01", "MONEYE"}, {"mon_flesh_01", "BROWNMON"}, {"mon_nerve_01", "BLUEMON"}, {"pulse_driver_01", "PULSE"},
    {"steel_sale_01", "LOWIRON"}, {"steel_sale_02", "MIDIRON"}, {"steel_sale_03", "HIGHIRON"},
    {"uranium_sale_01", "LOWURA"}, {"uranium_sale_02", "MIDURA"}, {"uranium_sale_03", "HIGHURA"},
    {"wanted_01", "WANTED"}, {"whiskey_01", "88WHISKEY"},
};

// The picture after "equipment_", the name after "STRKEY#EQUIP", the description after "STRKEY#EQUIP#".
constexpr ThreeWords kEquipment[] = {
    {"acid_bomb", "LIQUID", "LIQUID#NITRATE#MISSILE"},
    {"aegis_shield", "AEGIS", "AEGIS#EMERGENCY#PULSE#GENERATOR"},
    {"badtouch", "BAD", "BAD#TOUCH#LONG-RANGE#SHOT"},
    {"beamby", "BIM", "BOMBI#ADDITIONAL#BATTERY"},
    {"demage_absorption_pad", "SHOCK", "SHOCK#ABSORPTION#MODULE"},
    {"energy_absorbing", "VIPER", "VIPER#ENERGY#ABSORPTION#MODULE"},
    {"energy_amplifier", "ENERGYAMPLIFICATION", "BUILT-IN#ENERGY#AMPLIFICATION#MODULE"},
    {"energy_emergency_recovery", "NANO", "NANO#METAL#RECOVERY#KIT"},
    {"energy_shield", "ANTI", "ANTI-ANY#SYSTEM"},
    {"explosive_shell", "SLUG", "SLUG#MISSILE"},
    {"hammer", "HAMMER", "HAMMER#LASER#TRACKING#MISSILE"},
    {"ice_bomb", "ICE", "ICE#BLINK#MISSILE"},
    {"induction_shield", "INDUCTION", "INDUCTION#INSTANTANEOUS#SHIELD#AMPLIFIER"},
    {"interceptor_factory", "FACTORY", "AUTOMATION#ROBOT#MARK2"},
    {"ironworks", "IRON", "NEW#FURNACE"},
    {"marcelline", "MA", "MARCELINE#EMERGENCY#ESCAPE#KIT"},
    {"natter", "NA", "NATTER#EMERGENCY#ESCAPE#KIT"},
    {"no_mercy", "NOMERCY", "KNITTING#NEEDLE#MISSILE"},
    {"pandatank", "PANDA", "ANGRY#PANDA#MISSILE"},
    {"power_supply", "POWER", "POWER#SUPPLY#OVERCLOCK#MODULE"},
    {"steel_bulletproof_ver_01", "CARBIN", "CARBIN#BULLET#PAD"},
    {"steel_bulletproof_ver_02", "TITANIUM", "TITANIUM#BULLET#PAD"},
    {"strong_motor", "WINDFORCE", "WIND#FORCE#ENGINE"},
    {"sunpower", "LASER", "LASER#SHIELD#BUSTER"},
    {"swordfish", "SO", "SWORDFISH#EMERGENCY#ESCAPE#KIT"},
    {"thick_sillicon", "INTERIM", "INTERIM#STRENGTHENING#FRAME"},
    {"virus_grenade", "VIRUS", "STONED#VIRUS#MODULE"},
    {"vulcan", "VULCAN", "BALKAN#SHREDDER"},
    {"wing_buster", "WING", "WINGBUS#LASER#SEEKER"},
    {"woozoobakery", "FOOD", "NEW#BREADMAKER"},
};

// Both keys after "STRKEY#".
constexpr ThreeWords kSingles[] = {
    {"unkonwn01", "ITEMBP#BANILLA", "ITEMSCRBP#BANILLA"},
    {"icon_bp_gacha_01", "RANDOMBLUEPRINT", "BPPICKDESC"},
    {"icon_item_upgradekit_01", "EQUIPUPGRADER", "ERR#UPGRADERSNEEDEQUIP"},
    {"icon_bottlecap_01", "BOTTLECAP", "SCBOTTLECAP"},
    {"icon_item_bottlecap_01", "BOTTLECAP", "SCBOTTLECAP"},
    {"icon_creditcard_01", "CREDITCARD", "SCCREDITCARD"},
    {"icon_item_craditcard_01", "CREDITCARD", "SCCREDITCARD"},
    {"res-medal", "MEDAL", ""},
};
// clang-format on

// The pictures of these series are numbered in the order of their words.
constexpr std::array kRaidBuffs = {"BUFFHPS", "BUFFDPS", "BUFFSPS", "BUFFSIZE",
                                   "REGISIN", "REGIMUL", "REGIPHY", "REGIERG"};
// The position makes the number: SPOTATTACK belongs to icon_parts_detail_skill_01 and WIDERAIDER
// to icon_parts_detail_skill_04. A word inserted in the middle would shift those after it.
constexpr std::array kSkillWords = {"SPOTATTACK", "ATOMICBOMB", "ZZONE", "WIDERAIDER"};
// These have a name but no description. Their numbers start at 2, so CC is unkonwn02 and WIDELADER
// is unkonwn10.
constexpr std::array kUnknownEquipment = {"CC",   "HANGAR", "GEO",   "TESLA",    "TSUNAMI",
                                          "SPOT", "ATOMIC", "ZZONE", "WIDELADER"};
// Also numbered by position, from 1; PictureInfo::Of builds both text keys from the word.
constexpr std::array kDamageWords = {"SINGLE", "MULTI", "PHY", "ENERGY"};
constexpr int kBlueprintsInSeries = 6, kRecordsInSeries = 6;

// `word` makes the text keys, `icon` the small and the big icon, and `shopIcon` the shop pictures
// numbered from 1 to shopSizes. With shopSizes at 0, as for CORE, shopIcon is not used.
struct ResourcePictures {
    const char *word, *icon, *shopIcon;
    int shopSizes;
};
constexpr ResourcePictures kResourcePictures[] = {{"FOOD", "food", "food", 3},
                                                  {"IRON", "steel", "metal", 3},
                                                  {"CORE", "core", "", 0},
                                                  {"URANIUM", "uranium", "uranium", 6}};

// `kind` selects the row in the server's craft table, while `picture` is the middle of the
// picture's name and has to match its spelling there, as in "macelline".
struct CraftPictures {
    int kind;
    const char *picture, *name;
    int strengthenedUpTo;  // The equipment of the ship in view counts up to this level.
};
constexpr CraftPictures kCraftPictures[] = {{1, "natter", "STRKEY#ITCT#NATTER", 5},
                                            {2, "macelline", "STRKEY#ITCT#MARCELINE", 3},
                                            {3, "swordfish", "STRKEY#ITCT#SWORDFISH", 0}};
// Kept out of kCraftPictures because its pictures do not end in a level. With strengthenedUpTo at
// 0, the damage factor does not touch it.
constexpr CraftPictures kMonsterCraft{4, "04", "STRKEY#ITCT#MONSTER1", 0};
// Picture names are tried for levels 1 up to this one; a craft picture of a higher level would not
// be recognised.
constexpr int kCraftLevels = 5;

using InfoByPicture = std::unordered_map<std::string, PictureInfo>;

// Pads the number to two digits: "icon_bp_01_" and 3 give "icon_bp_01_03".
std::string Numbered(const std::string& series, int number) { return Format("{0}{1:D2}", series, number); }

// An empty description stays empty instead of becoming a bare "STRKEY#". If a picture is added
// twice, the later words replace the earlier ones.
void AddFixed(InfoByPicture& all, const std::string& picture, const std::string& name, const std::string& description) {
    all[picture] = {"STRKEY#" + name, description.empty() ? "" : "STRKEY#" + description};
}

void AddItemInfo(InfoByPicture& all) {
    for (int sheet = 1; sheet <= kBlueprintsInSeries; ++sheet) {
        AddFixed(all, Numbered("icon_bp_01_", sheet), Concat("ITEM#BPGEO", sheet), Concat("ITEMSCR#BPGEO", sheet));
        AddFixed(all, Numbered("icon_bp_02_", sheet), Concat("ITEM#BPTESLA", sheet), Concat("ITEMSCR#BPTESLA", sheet));
        // The keys of this series put BP before the second #, as in ITEMBP#TSUNAMI1, unlike
        // ITEM#BPGEO1 above.
        AddFixed(all, Numbered("icon_bp_03_", sheet), Concat("ITEMBP#TSUNAMI", sheet),
                 Concat("ITEMSCRBP#TSUNAMI", sheet));
    }
    for (int record = 1; record <= kRecordsInSeries; ++record)
        AddFixed(all, Numbered("icon_item_lp_", record), Concat("ITEMBP#LP", record), Concat("ITEMSCRBP#LP", record));
    // The row for baggage_01 becomes icon_item_baggage_01 with the keys STRKEY#ITEMBP#LIVEBOX and
    // STRKEY#ITEMSCRBP#LIVEBOX.
    for (const auto& [picture, word] : kFinds)
        AddFixed(all, Concat("icon_item_", picture), Concat("ITEMBP#", word), Concat("ITEMSCRBP#", word));
    for (const auto& [picture, name, description] : kSingles) AddFixed(all, picture, name, description);
    // The name follows EQUIP directly, the description after a #: acid_bomb gets
    // STRKEY#EQUIPLIQUID and STRKEY#EQUIP#LIQUID#NITRATE#MISSILE.
    for (const auto& [picture, name, description] : kEquipment)
        AddFixed(all, Concat("equipment_", picture), Concat("EQUIP", name), Concat("EQUIP#", description));
    // Starts at 2 because unkonwn01 has its own row in kSingles.
    for (int number = 2; const char* word : kUnknownEquipment)
        AddFixed(all, Numbered("unkonwn", number++), Concat("EQUIP", word), "");
}

// Stores keys and no translated text, and asks neither the server nor the player's data, so one
// table can serve all calls.
InfoByPicture FixedInfo() {
    InfoByPicture all;
    AddItemInfo(all);
    for (int number = 1; const char* word : kRaidBuffs)
        AddFixed(all, Numbered("icon_buff_", number++), Concat("GUILDRAID#", word), Concat("GUILDRAID#", word, "DESC"));
    for (int number = 1; const char* word : kSkillWords)
        AddFixed(all, Numbered("icon_parts_detail_skill_", number++), word, Concat("DESCR", word));
    // All pictures of a resource share the same words. FOOD gets icon_food_01, icon_food_big_01
    // and icon_bm_food_01 to icon_bm_food_03; CORE gets only the first two kinds.
    for (const auto& [word, icon, shopIcon, shopSizes] : kResourcePictures) {
        std::vector<std::string> pictures = {Concat("icon_", icon, "_01"), Concat("icon_", icon, "_big_01")};
        for (int size = 1; size <= shopSizes; ++size)
            pictures.push_back(Numbered(Concat("icon_bm_", shopIcon, "_"), size));
        for (const std::string& picture : pictures) AddFixed(all, picture, word, Concat(word, "DESCRIPT"));
    }
    return all;
}

// The name is put together from level and localized craft name, so it is finished text and not a
// key.
PictureInfo InfoOfCraft(const CraftPictures& craft, int level, float damageFactor) {
    PictureInfo info{Concat("Lv", level, ".", Localized(craft.name)), ""};
    const Shared<LUTItct> row = WWWServer::instance()->GetLUTItct(craft.kind, level);
    // Without a row for this level the name is still shown, with no description.
    if (!row) return info;
    // The factor is a multiplier, but OfCraft takes the share on top: 1.2 becomes 0.2. For the
    // second craft this holds up to level 3; at level 4 it gets 0.
    const float moreDamage = level <= craft.strengthenedUpTo ? damageFactor - 1 : 0;
    const int dps = Firepower::OfCraft(*WWWServer::instance(), *row, moreDamage);
    info.description = Format(
        "<color=#EA6754FF><size=18>{0}</size> {1}</color>\n"
        "<color=#FAA957FF><size=18>{2}</size> {3}</color>",
        Localized("STRKEY#SECTOR#DETAIL#HP"), row->hp, Localized("STRKEY#SECTOR#DETAIL#DPS"), dps);
    return info;
}

// The icon of a craft and its picture in battle tell the same.
std::optional<PictureInfo> FindCraftInfo(const std::string& picture, float damageFactor) {
    // The monster craft has a single look, so both of its pictures stand for level 1.
    if (picture == "icon_interceptor_04_01" || picture == "interceptor_04")
        return InfoOfCraft(kMonsterCraft, 1, damageFactor);
    for (const CraftPictures& craft : kCraftPictures) {
        for (int level = 1; level <= kCraftLevels; ++level) {
            // For the first craft at level 3 this is interceptor_natter_03, and its icon has the
            // same name after "icon_".
            const std::string body = Numbered(Concat("interceptor_", craft.picture, "_"), level);
            if (picture == body || picture == "icon_" + body) return InfoOfCraft(craft, level, damageFactor);
        }
    }
    return {};
}

// Later series of blueprints, boxes and the like have no words but those of the shop.
PictureInfo InfoOfItem(const std::string& picture) {
    // Goes through the whole item table and compares icon names, which makes it the slowest lookup
    // and the last one tried. Where several items share an icon, the first one met gives the
    // words.
    for (const auto& [id, item] : WWWServer::instance()->dicLUTItem)
        if (ResManager::instance()->GetItemIcon(id)->name == picture) return {item->name, Goods::DescriptionOf(id)};
    return {};
}

}  // namespace

PictureInfo PictureInfo::Of(const std::string& picture, float damageFactor) {
    // Built at the first call and kept from then on.
    static const InfoByPicture fixed = FixedInfo();
    if (const auto found = fixed.find(picture); found != fixed.end()) {
        // A copy, because the changes below must not reach the shared table: it has to keep the
        // key, not the text of one language.
        PictureInfo info = found->second;
        if (picture.starts_with("equipment_")) {  // These texts name values that differ from piece to piece.
            // Localized before the replacement, since the places for values are in the translated
            // text and not in the key.
            info.description = Localized(info.description);
            for (const char* value : {"{0}", "{1}", "{2}"}) Replace(info.description, value, "??");
        }
        return info;
    }
    // The number goes up inside the comparison, also for words that do not match, and so keeps
    // step with the list: icon_dmg_tp_02 is MULTI, named by STRKEY#TEXTMULTIDAM.
    for (int number = 1; const char* word : kDamageWords) {
        if (picture != Numbered("icon_dmg_tp_", number++)) continue;
        const std::string key = Concat("STRKEY#TEXT", word);
        return {key + "DAM", Format(Localized("STRKEY#DODAMAGE"), Localized(key))};
    }
    for (const PartFamily& part : PartFamilies()) {
        // Parts whose module has no item are passed over, as there would be no row to take the
        // words from.
        if (part.module.item == 0 || picture != part.Icon(part.module.look)) continue;
        const Shared<LUTItem> item = WWWServer::instance()->GetLUTItem(part.module.item);
        // If the server's table lacks the item, the words are empty but the third value is still
        // true, and the search ends here.
        return item ? PictureInfo{item->name, item->desc, true} : PictureInfo{"", "", true};
    }
    // Comes before the item search, so a craft's picture gets its hit points and damage without a
    // walk through the items.
    const std::optional<PictureInfo> craft = FindCraftInfo(picture, damageFactor);
    return craft ? *craft : InfoOfItem(picture);
}
