// Pictures by the ids of the game's tables.
#include "engine/basics/Random.h"
#include "engine/drawing/Sprite.h"
#include "market/Goods.h"
#include "net/WWWServer.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/Trade.h"
#include "shared/parts/MissileTable.h"
#include "shared/parts/PartTable.h"
#include "shared/replies/PlayerReplies.h"

namespace {

using Pictures = ResManager::Pictures;

// Both ends count, which makes 12 places, from "face-11" to "face-17" in the list's own order.
// Whoever reorders spriteNpcProfile must move this range too.
constexpr KindRange kCaptains{8, 19};  // places in spriteNpcProfile

std::string TwoDigits(int number) { return Format("{0:00}", number); }

Pictures Named(std::initializer_list<std::string> names) {
    // Whatever the search returns is added, so each picture keeps the place of its name in the
    // list. Callers rely on those places.
    Pictures pictures;
    for (const std::string& name : names) pictures.push_back(Sprites::Find(name));
    return pictures;
}

// "face-01", "face-02" and so on.
Pictures Numbered(const std::string& stem, int first, int count, bool twoDigits = true) {
    // The count says how many pictures are added, not where the numbers end: first 0 and count 10
    // give the numbers 0 to 9.
    Pictures pictures;
    for (int i = first; i < first + count; ++i)
        pictures.push_back(Sprites::Find(stem + (twoDigits ? TwoDigits(i) : std::to_string(i))));
    return pictures;
}

// Looks up a table whose numbers start at 1. An empty name in the table means that there is no
// picture.
template <size_t N>
const Sprite* FromTable(const std::array<const char*, N>& names, int number) {
    // Number 0 or a negative one wraps to a huge index, so the single comparison with N catches
    // both ends.
    const size_t index = static_cast<size_t>(number - 1);
    return index < N && *names[index] ? Sprites::Find(names[index]) : nullptr;
}

// The pictures of items. A picture followed by several ids serves them all.
struct ItemPicture {
    // A full name when first equals last, otherwise a stem that still needs its two digits.
    const char* name;
    int first, last;  // a last one above the first: the name is a stem with a number from 01 for each
};
// clang-format off
constexpr ItemPicture kItemPictures[] = {
    {"icon_bp_01_", 1, 6}, {"icon_bp_02_", 7, 12}, {"icon_bp_03_", 13, 18}, {"icon_bp_04_", 65, 70}, {"icon_bp_05_", 78, 83},
    {"icon_item_mon_eye_01", 19, 19}, {"icon_item_wanted_01", 20, 20}, {"icon_item_cross_01", 21, 21}, {"icon_item_bible_01", 22, 22},
    {"icon_item_catfood_01", 23, 23}, {"icon_item_catfood_01", 602, 602}, {"icon_item_catbible_01", 24, 24},
    {"icon_item_baggage_01", 25, 25}, {"icon_item_baggage_01", 26, 26}, {"icon_item_whiskey_01", 27, 27},
    {"icon_item_mon_brain_01", 28, 28}, {"icon_item_mon_nerve_01", 29, 29}, {"icon_item_mon_flesh_01", 30, 30},
    {"icon_item_burger_00", 31, 31}, {"icon_item_burger_", 32, 35}, {"icon_item_lp_", 36, 41},
    {"icon_gacha_03", 54, 54}, {"icon_gacha_03", 57, 57}, {"icon_gacha_03", 60, 60}, {"icon_gacha_02", 55, 55}, {"icon_gacha_02", 58, 58},
    {"icon_gacha_02", 61, 61}, {"icon_gacha_06", 56, 56}, {"icon_gacha_06", 59, 59}, {"icon_gacha_06", 62, 62}, {"icon_gacha_04", 63, 63},
    {"icon_gacha_05", 64, 64}, {"icon_xmas_gift_01", 71, 71},
    {"icon_item_mechanical_artifact_", 100, 102}, {"icon_item_jet_engine_01", 103, 103}, {"icon_item_pulse_driver_01", 104, 104},
    {"icon_item_food_sale_", 201, 203}, {"icon_item_steel_sale_", 301, 303}, {"icon_item_uranium_sale_", 401, 403},
    {"icon_item_bottlecap_01", 601, 601}, {"icon_item_craditcard_01", 603, 603}, {"icon_raid_ticket_01", 604, 604},
    {"icon_item_upgradekit_01", 999, 999},
    {"equipment_woozoobakery", 902, 902}, {"equipment_ironworks", 903, 903}, {"equipment_interceptor_factory", 904, 904},
    {"equipment_natter", 906, 906}, {"equipment_marcelline", 907, 907}, {"equipment_swordfish", 908, 908}, {"equipment_badtouch", 909, 909},
    {"equipment_beamby", 910, 910}, {"equipment_hammer", 911, 911}, {"equipment_vulcan", 912, 912}, {"equipment_sunpower", 913, 913},
    {"equipment_no_mercy", 914, 914}, {"equipment_pandatank", 915, 915}, {"equipment_wing_buster", 916, 916},
    {"equipment_aegis_shield", 920, 920}, {"equipment_induction_shield", 921, 921}, {"equipment_power_supply", 926, 926},
    {"equipment_ice_bomb", 1001, 1001}, {"equipment_energy_amplifier", 1002, 1002}, {"equipment_acid_bomb", 1003, 1003},
    {"equipment_virus_grenade", 1004, 1004}, {"equipment_energy_absorbing", 1005, 1005}, {"equipment_explosive_shell", 1006, 1006},
    {"equipment_strong_motor", 1007, 1007}, {"equipment_steel_bulletproof_ver_01", 1008, 1008},
    {"equipment_steel_bulletproof_ver_02", 1009, 1009}, {"equipment_energy_emergency_recovery", 1010, 1010},
    {"equipment_thick_sillicon", 1011, 1011}, {"equipment_energy_shield", 1012, 1012}, {"equipment_demage_absorption_pad", 1013, 1013},
};
// clang-format on

const Sprite* PictureOfItem(int id) {
    // The first row that holds the id wins. Id 9 falls into the row 7 to 12, and 9 - 7 + 1 = 3
    // gives "icon_bp_02_03". A row for a single id uses its name unchanged, so such a name must
    // already carry its number.
    for (const ItemPicture& each : kItemPictures)
        if (id >= each.first && id <= each.last)
            return Sprites::Find(each.first == each.last ? each.name : each.name + TwoDigits(id - each.first + 1));
    return nullptr;
}

// Craft have a picture for each level.
const Sprite* CraftPicture(const char* stem, const char* fourth, int kind, int level) {
    // The order follows kinds 1 to 3, and the level is put straight behind the 0. Kind 2 at level
    // 3 with the stem "interceptor_" becomes "interceptor_macelline_03".
    static constexpr std::array names = {"natter_0", "macelline_0", "swordfish_0"};
    // Kind 4 has the same picture at every level, so it leaves before the table is asked.
    if (kind == 4) return FindPicture(fourth);
    const size_t index = static_cast<size_t>(kind - 1);
    return index < names.size() ? FindPicture(Concat(stem, names[index], level)) : nullptr;
}

// Those who own a holiday dress.
const std::map<int, std::string> kOwnNames = {
    {1, "cha_dondon_01"}, {3, "cha_ellen_01"}, {5, "cha_swarovski_01"}, {16, "cha_swarovski_04"}};

// A flag's picture is called by the country's code; the earth's is "00".
constexpr const char* kCountries[] = {"00", "AR", "AT", "AU", "BE", "BR", "CA", "CH", "CL", "CN", "CO", "CZ", "DE",
                                      "DK", "EE", "EG", "ES", "FI", "FR", "GB", "GR", "HU", "ID", "IE", "IL", "IN",
                                      "IT", "JP", "KR", "LT", "LV", "MX", "MY", "NG", "NL", "NO", "NZ", "PE", "PH",
                                      "PL", "PT", "RO", "RU", "SE", "SG", "TH", "TR", "TW", "UA", "US", "VN", "ZA"};

// The place in this list is the colour's number, counted from 0. GetGuildEmblemColor falls back to
// the first, so white must stay in front.
constexpr const char* kGuildColours[] = {"#ffffff", "#d0284d", "#f2a32e", "#ffd27a", "#5fa04a", "#35c2c6",
                                         "#4c7cc8", "#8a3ad0", "#e08ab0", "#8a6a48", "#a9b7c2", "#2a2a38"};
constexpr int kGuildEmblems = 24, kRumours = 6;

}  // namespace

// Fills the lists that the getters below index by place, so it has to run before them. Several
// lists are only appended to: a second run would double the shop icons, the big portraits, the
// digits and the guild colours. Inserting a name in the middle shifts everything behind it.
void ResManager::NamePictures() {
    // In the order of EResType less one, since GetResIcon takes type 1 from place 0.
    spriteResIcon = Named({"res-food", "res-iron", "res-core", "res-uranium", "res-medal"});
    // The shop list ends up with 12 places: 0 to 2 for food, 3 to 5 for steel and, from the loop
    // below, 6 to 11 for uranium.
    for (const char* goods : {"icon_item_food_sale_", "icon_item_steel_sale_"})
        for (const Sprite* picture : Numbered(goods, 1, 3)) spriteResShopIcon.push_back(picture);
    for (const Sprite* picture : Numbered("icon_bm_uranium_", 1, 6)) spriteResShopIcon.push_back(picture);

    constexpr int kPersons = 33, kBeasts = 3;
    for (int person = 1; person <= kPersons; ++person) {
        // Persons 1, 3, 5 and 16 use the names in kOwnNames; person 2, for example, is "npc-02".
        // Either way one picture is added, so person n stays at place n - 1.
        const auto own = kOwnNames.find(person);
        spriteNpcBig.push_back(Sprites::Find(own == kOwnNames.end() ? "npc-" + TwoDigits(person) : own->second));
    }
    spriteNpcFace = Numbered("face-", 1, kPersons);
    // The beasts follow the 33 persons and so take places 33 to 35. Their names have single
    // digits.
    for (const Sprite* beast : Numbered("face-beast-", 1, kBeasts, false)) spriteNpcFace.push_back(beast);
    spriteNpcSmall = spriteNpcFace;

    // Beasts, then whoever may wait in a cabin; the last ones are colonists, a captain for hire, Haste and Bob.
    spriteNpcProfile =
        Named({"face-beast-1", "face-beast-2", "face-beast-3", "face-26", "face-06", "face-18", "face-07",
               "face-14",      "face-11",      "face-31",      "face-10", "face-12", "face-13", "face-20",
               "face-21",      "face-32",      "face-02",      "face-24", "face-29", "face-17", "face-33",
               "face-27",      "face-23",      "face-22",      "face-25", "face-19"});

    spriteRumor = Numbered("rumor-", 1, kRumours);
    // Ten digits for each kind, one kind after the other, so a digit stands at ten times the
    // kind's place plus its value: the critical 7 is at 27.
    for (const char* kind : {"digit-hit-", "digit-shield-", "digit-critical-", "digit-heal-"})
        for (const Sprite* digit : Numbered(kind, 0, 10, false)) effNum.push_back(digit);

    constexpr int kGrades = 7, kLevels = 3;
    // This list starts with "league-0" and holds eight pictures, so a grade is its own index. The
    // names in spriteTxtEmblem start at grade 1 and stand one place lower.
    spriteEmblem = Numbered("league-", 0, kGrades + 1, false);
    spriteEmblemBadge = Numbered("league-level-", 1, kLevels, false);
    spriteEmblemLevel = spriteEmblemBadge;
    // The badges end up in the list twice, as levels 1, 2, 3, 1, 2, 3. The loop reads
    // spriteEmblemLevel because appending to a vector while walking through it would invalidate
    // the iterators.
    for (const Sprite* badge : spriteEmblemLevel) spriteEmblemBadge.push_back(badge);
    spriteTxtEmblem = Numbered("league-name-", 1, kGrades, false);

    spriteGuildEmblem = Numbered("guild-emblem-", 1, kGuildEmblems);
    spriteGuildPosition = Named({"guild-master", "guild-second-master", "guild-epic"});
    // A colour that can't be parsed becomes white instead of being left out, which keeps the later
    // numbers in place.
    for (const char* colour : kGuildColours) colGuildEmblem.push_back(Colour::Parse(colour).value_or(Colour::White));
}

const Sprite* ResManager::GetSprite(const std::string& name) {
    // An empty name stands for a default background picture. GetSkillIcon uses this for skill 0.
    return Sprites::Find(name.empty() ? "bg_main_parts_detail_01.9" : name);
}

const Sprite* ResManager::GetResIcon(EResType type, bool big) {
    // Only the first four resources have a large picture. The fifth, the medal, gets its normal
    // one even when a big one is asked for.
    static constexpr std::array large = {"icon_food_big_01", "icon_steel_big_01", "icon_core_big_01",
                                         "icon_uranium_big_01"};
    // Type 0 wraps to a huge index here and is caught by the check below.
    const size_t index = static_cast<size_t>(type) - 1;
    if (index >= spriteResIcon.size()) return nullptr;
    return big && index < large.size() ? GetSprite(large[index]) : spriteResIcon[index];
}

const Sprite* ResManager::GetFlag(const std::string& code) {
    const auto known = std::ranges::find(kCountries, code);
    if (known != std::end(kCountries)) return Sprites::Find(*known);
    // The code "01" deliberately yields no flag. Other codes that the list lacks get the earth's
    // flag, "00".
    return code == "01" ? nullptr : Sprites::Find(kCountries[0]);
}

// One entry for each country, in the order of kCountries, with the earth first.
ResManager::Pictures ResManager::GetFlags() {
    Pictures flags;
    for (const char* country : kCountries) flags.push_back(Sprites::Find(country));
    return flags;
}

const Sprite* ResManager::GetChaEvent(const Sprite* portrait) {
    const auto& player = WWWServer::instance()->nx_basic;
    // Outside event 1, or before the player's data are there, the portrait passes through
    // unchanged, and so does a null one.
    if (!portrait || !player || player->id_event != 1) return portrait;
    // The test goes by the picture's name, not by the person, so only the portraits named in
    // kOwnNames can change.
    const bool invited =
        std::ranges::any_of(kOwnNames, [&](const auto& person) { return person.second == portrait->name; });
    if (!invited) return portrait;
    // The dress is a second picture with a suffix: "cha_ellen_01" looks for "cha_ellen_01_ev1". If
    // there is none, the usual portrait stays.
    const Sprite* dressed = FindPicture(portrait->name + "_ev1");
    return dressed ? dressed : portrait;
}

FontMaterial ResManager::GetFontMaterial(EFontMat material) {
    // Entry 0 only fills the place so that the material's number can be the index. Material 0 and
    // unknown ones return a default FontMaterial before the table is read.
    static constexpr std::array outlines = {"#000000", "#7a3a08", "#3c4854", "#1d5a2a"};
    const size_t index = static_cast<size_t>(material);
    if (index == 0 || index >= outlines.size()) return {};
    return {2, Colour::Parse(outlines[index]).value_or(Colour::Black)};
}

// The sources are tried from the most special to the most general: modules of parts, blueprint
// tickets, resources, the item table, and at last the baggage picture for an id that nothing
// knows.
const Sprite* ResManager::GetItemIcon(int id) {
    for (const PartFamily& part : PartFamilies())
        if (part.module.item == id)
            if (const Sprite* icon = IconOfLook(part.kind, part.module.look)) return icon;
    if (id == kBlueprintTicket || id == Trade::kRandomBlueprint) return GetSprite("icon_bp_gacha_01");
    if (Goods::IsResource(id)) return GetResIcon(Goods::ResourceOf(id), true);
    const Sprite* picture = PictureOfItem(id);
    return picture ? picture : GetSprite("icon_item_baggage_01");
}

const Sprite* ResManager::GetDialogItemIcon(int id) {
    // Ids 1 to 15 in order, numbered apart from those in kItemPictures: the cross is 1 here but 21
    // there. Unknown ids show the cross.
    static constexpr std::array names = {
        "item_cross_01",   "item_bible_01",   "item_catfood_01",   "item_catbible_01",  "item_baggage_01",
        "item_baggage_01", "item_whiskey_01", "item_mon_brain_01", "item_mon_nerve_01", "item_mon_flesh_01",
        "item_wanted_01",  "item_burger_00",  "item_burger_01",    "item_burger_03",    "item_lp_01"};
    const Sprite* picture = FromTable(names, id);
    return picture ? picture : Sprites::Find(names.front());
}

const Sprite* ResManager::GetItctIcon(int kind, int level) {
    return CraftPicture("icon_interceptor_", "icon_interceptor_04_01", kind, level);
}
const Sprite* ResManager::GetItctSpriteRenderer(int kind, int level) {
    return CraftPicture("interceptor_", "interceptor_04", kind, level);
}

const Sprite* ResManager::GetCrewTypeIcon(ECrewType crew) {
    // The order follows the crew type and not the number in the picture's name: type 1 shows
    // "icon_crew_06_s".
    static constexpr std::array names = {"icon_crew_06_s", "icon_crew_03_s", "icon_crew_05_s", "icon_crew_01_s",
                                         "icon_crew_04_s", "icon_crew_07_s", "icon_crew_02_s"};
    return FromTable(names, static_cast<int>(crew));
}

const Sprite* ResManager::GetSkillIcon(int skill) {
    static constexpr std::array names = {"", "icon_skill_01", "icon_skill_02", "icon_skill_03", "icon_skill_04"};
    // FromTable would give null for the empty first name. Going through GetSprite gives skill 0
    // the default picture, and only skills outside 0 to 4 have none.
    return skill >= 0 && skill < static_cast<int>(names.size()) ? GetSprite(names[static_cast<size_t>(skill)])
                                                                : nullptr;
}

const Sprite* ResManager::GetSmallSkillIcon(int kind_parts) {
    static constexpr std::array names = {"icon_parts_detail_skill_01", "icon_parts_detail_skill_02",
                                         "icon_parts_detail_skill_03", "icon_parts_detail_skill_04"};
    // The kinds of skill parts follow one another from SKILL_spot_attack, which becomes number 1;
    // the kind two above it becomes 3. Other kinds fall outside the table and give null.
    return FromTable(names, kind_parts - SKILL_spot_attack + 1);
}

const Sprite* ResManager::GetMissileTypeIcon(int kind) {
    const MissileKind& missile = FindMissileKind(kind);
    // FindMissileKind returns a reference, so an unknown kind shows itself by a kind of 0 and not
    // by a null pointer.
    if (!missile.kind) return nullptr;
    return GetSprite(missile.strikesArea ? "icon_dmg_tp_02" : "icon_dmg_tp_01");
}

const Sprite* ResManager::GetDamageTypeIcon(int type) {
    return GetSprite(type == 1 ? "icon_dmg_tp_03" : "icon_dmg_tp_04");
}

const Sprite* ResManager::GetRaidBuffIcon(int buff) {
    // Places 2 and 3 and the last four don't match the numbers in the names: buff 2 shows
    // "icon_buff_03" and buff 5 shows "icon_buff_07".
    static constexpr std::array names = {"icon_buff_01", "icon_buff_03", "icon_buff_02", "icon_buff_04",
                                         "icon_buff_07", "icon_buff_08", "icon_buff_06", "icon_buff_05"};
    return FromTable(names, buff);
}

const Sprite* ResManager::GetEquipKind(int kind) {
    // The temporary array lives until the call has returned, and the names in it are literals, so
    // nothing dangles.
    return FromTable(std::array{"icn_only_legend", "icn_only_attack", "icn_only_all"}, kind);
}
const Sprite* ResManager::GetEquipRank(int rank) {
    return FromTable(std::array{"rank_c", "rank_b", "rank_a", "rank_s"}, rank);
}

const Sprite* ResManager::GetMonsterProfile(int level) {
    // Levels up to 3 show the first beast, 4 to 6 the second, and 7 and above the third.
    return spriteNpcProfile.at(level >= 7 ? 2 : level >= 4 ? 1 : 0);
}
const Sprite* ResManager::GetRandomNPCProfile() {
    // The upper bound of the draw is exclusive, hence the 1 added to include the last captain.
    return spriteNpcProfile.at(static_cast<size_t>(Random::Range(kCaptains.first, kCaptains.last + 1)));
}
const Sprite* ResManager::GetFaceOfCaptain(int id_user) {
    // A user keeps the same face everywhere, because it depends on the id alone. Id 30 gives 30 %
    // 12 = 6 and so place 14. The remainder is taken before abs, so even the lowest int, which has
    // no positive counterpart, is handled.
    const int number = std::abs(id_user % (kCaptains.last - kCaptains.first + 1));
    return spriteNpcProfile.at(static_cast<size_t>(kCaptains.first + number));
}

const Sprite* ResManager::GetNamdProfile(int id) {
    // Places in spriteNpcProfile for ids 10001 to 10009: 10001 takes place 25, "face-19". Ids
    // below or above that range get place 23, "face-22".
    static constexpr std::array<size_t, 9> faces = {25, 23, 23, 0, 23, 13, 5, 2, 5};
    const size_t index = static_cast<size_t>(id - 10001);
    return spriteNpcProfile.at(index < faces.size() ? faces[index] : 23);
}

const Sprite* ResManager::GetColonyProfile(int sub_type) {
    // The three places after the captains' range: type 1 shows "face-33", type 2 "face-27", and
    // any other type "face-23".
    return spriteNpcProfile.at(sub_type == 1 ? 20 : sub_type == 2 ? 21 : 22);
}

const Sprite* ResManager::GetCrewProfile(int crew) {
    // Indexed by the crew number from 0: crew 4 takes place 24, "face-25". Numbers outside the
    // table, negative ones included, show the first beast.
    static constexpr std::array<size_t, 8> faces = {0, 7, 3, 17, 24, 15, 5, 9};
    const size_t index = static_cast<size_t>(crew);
    return spriteNpcProfile.at(index < faces.size() ? faces[index] : 0);
}

// Emblems are numbered from 1, so emblem 1 is at place 0.
const Sprite* ResManager::GetGuildEmblem(int number) { return PictureAt(spriteGuildEmblem, number - 1); }

Colour ResManager::GetGuildEmblemColor(int number) {
    // Colours count from 0, unlike emblems, so nothing is subtracted. A number outside the list, a
    // negative one included, takes colour 0.
    const size_t index = static_cast<size_t>(number);
    return colGuildEmblem.at(index < colGuildEmblem.size() ? index : 0);
}

// Position 1 is the master, 2 the second master and 3 the epic.
const Sprite* ResManager::GetGuildPosition(int position) { return PictureAt(spriteGuildPosition, position - 1); }
