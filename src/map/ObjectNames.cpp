/*
 * Turns the kinds, classes and levels of map objects into names. CompleteObject has to run first:
 * it writes missing names, classes, paints and ranks into the record. TitleOf then builds the
 * label from the completed record. A name may be stored as a text key or as finished text, and
 * ShownName accepts both.
 */
#include "map/ObjectNames.h"

#include "core/PublicVar.h"
#include "engine/basics/Format.h"
#include "engine/basics/ReadNumber.h"
#include "engine/widgets/Label.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/ObjectKinds.h"
#include "shared/SectorObject.h"

namespace {

// The first Zeta scout of the story comes without a class.
constexpr int kFirstScoutId = 41, kPlainScout = 31;
constexpr int kChristmasShip = 1;

// By the digits of a ship's `sub_type`
const std::map<int, const char*> kGradeWords = {
    {2, "STRKEY#SHIPADVANCED"}, {3, "STRKEY#SHIPELITE"}, {4, "STRKEY#SHIPHEAVY"}};
const std::map<int, const char*> kHullWords = {{3, "STRKEY#SHIPSCOUT"},     {4, "STRKEY#SHIPFRIGATE"},
                                               {5, "STRKEY#SHIPDESTROYER"}, {6, "STRKEY#SHIPCRUISER"},
                                               {7, "STRKEY#SHIPBATTLE"},    {8, "STRKEY#SHIPBOMBER"}};
const std::map<int, int> kPaintOfWantedShip = {{20035, 732}, {20042, 709}, {20045, 733}, {20049, 731}};

// Indexed by colony type, so the rows must keep the order of the enum; row 0 answers for unknown
// types.
constexpr ColonyKind kColonyKinds[] = {
    {"", "", "", 0},
    {"STRKEY#FOODCOLONY", "STRKEY#FOOD", "icon_food_01", FirstColony},
    {"STRKEY#IRONCOLONY", "STRKEY#IRON", "icon_steel_01", FirstColony + 1},
    {"STRKEY#URANIUMCOLONY", "STRKEY#URANIUM", "icon_uranium_01", LastColony},
};

bool IsTextKey(const std::string& name) { return name.find("STRKEY") != name.npos; }

std::string WordOf(const std::map<int, const char*>& words, int digit) {
    const auto word = words.find(digit);
    return word == words.end() ? "" : Localized(word->second);
}

void CompleteShip(SectorObject& ship) {
    const auto paint = kPaintOfWantedShip.find(ship.pvp_flag);
    // Only a ship without a crew and without a paint of its own gets the paint of its flag.
    if (ship.npc_type == 0 && ship.id_painting == 0 && paint != kPaintOfWantedShip.end())
        ship.id_painting = paint->second;

    // Comes before the return below, which leaves cargo boxes and captains' ships with the name
    // they have by then.
    if (ship.sub_type == kCargoBoxSubType) ship.object_name = Localized("STRKEY#SHIPCARGOBOX");
    if (ship.sub_type < 1 || ship.sub_type >= kCargoBoxSubType || IsCaptainsShip(ship.sub_type)) return;
    // The tens digit picks the hull and the ones digit the grade: 42 joins the words for frigate
    // and advanced. A digit without a word leaves the other alone, so 31 is just a scout; with
    // neither, the name becomes empty.
    const std::string grade = WordOf(kGradeWords, ship.sub_type % 10), hull = WordOf(kHullWords, ship.sub_type / 10);
    ship.object_name =
        grade.empty() || hull.empty() ? grade + hull : Format(Localized("STRKEY#SHIPGRADED"), grade, hull);
}

const char* MonsterKey(int level) {
    if (level < 1 || level > 9) return "";
    return level <= 4 ? "STRKEY#XENOMORPHBROWN" : level <= 6 ? "STRKEY#XENOMORPHBLUE" : "STRKEY#XENOMORPHRED";
}

}  // namespace

void CompleteObject(SectorObject& obj) {
    // Has to precede the switch, where CompleteShip makes a name from the class.
    if (obj.id_object == kFirstScoutId && obj.npc_type == static_cast<int>(ECrewType::zeta) && obj.sub_type == 0)
        obj.sub_type = kPlainScout;
    switch (obj.object_type) {
        case OBJ_npc: CompleteShip(obj); break;
        case OBJ_monster:
            if (obj.pvp_flag < 1 && !IsTextKey(obj.object_name)) obj.object_name = MonsterKey(obj.object_level);
            break;
        case OBJ_colony: {
            const std::string name = ColonyKindOf(obj.sub_type).name;
            obj.object_name = Localized(name.empty() ? "STRKEY#COLONY" : name);
            break;
        }
        // Called for the rank alone, which goes into pvp_flag; the translated name it returns is
        // dropped.
        case OBJ_dummy: LegendName(obj.object_name, obj.pvp_flag); break;  // Its name stays a key, for any language.
        case OBJ_player:
            if (IsNameless(obj.object_name)) obj.object_name = "STRKEY#VAGABOND";
            break;
        case OBJ_event:
            if (obj.npc_type == kChristmasShip) obj.object_name = "STRKEY#EVENTSHIP_XMAS";
            break;
        default: break;
    }
}

std::string TitleOf(const SectorObject& obj) {
    const bool landmark = KindRange{NAMED_prison, NAMED_robot}.Has(obj.pvp_flag) || obj.pvp_flag == NAMED_collector;
    const std::string plain = Format("Lv {0}. {1}", obj.object_level, ShownName(obj.object_name));
    switch (obj.object_type) {
        case OBJ_my_ship: return Localized("STRKEY#SECTOR#NAME#MYSHIP");
        case OBJ_collector: return Localized("STRKEY#COLLECTOREXCHANGE");
        case OBJ_npc: {
            const std::string* crew = PublicVar::dicNpcTypeName().Find(obj.npc_type);
            if (landmark || obj.npc_type == 0 || !crew) return plain;
            return Format("Lv {0}. [{1}] {2}", obj.object_level, Localized(*crew), ShownName(obj.object_name));
        }
        case OBJ_named: return landmark ? plain : "";
        case OBJ_monster:
        case OBJ_player:
        case OBJ_colony:
        case OBJ_event:
        case OBJ_dummy: return plain;
        default: return "";
    }
}

std::string ShownName(const std::string& name) {
    if (IsTextKey(name)) {
        const std::string text = Localized(name);
        // A text that still holds a key is tried as a legend's name. Without a rank above 0 it is
        // shown as it stands, escaped.
        if (!IsTextKey(text)) return text;
        int rank = 0;
        const std::string legend = LegendName(text, rank);
        return Label::Escape(rank > 0 ? legend : text);
    }
    constexpr std::string_view opening = "<color=", closing = "</color>";
    const size_t inside = name.find('>') + 1;
    // The length test comes before the cutting, for names whose first ">" belongs to the closing
    // tag. With a colour of seven characters and the name Mira, inside is 15, and only the 4
    // characters from there on are escaped.
    if (!name.starts_with(opening) || !name.ends_with(closing) || inside + closing.size() > name.size() ||
        !Colour::Parse(name.substr(opening.size(), inside - 1 - opening.size())))
        return Label::Escape(name);
    return Concat(name.substr(0, inside), Label::Escape(name.substr(inside, name.size() - closing.size() - inside)),
                  closing);
}

std::string ColonyOwnerText(int id_have_user, const std::string& have_user_name) {
    const Ref<WWWServer> server = WWWServer::instance();
    return Format(Localized("STRKEY#APOSTROPHES"),
                  ShownName(id_have_user == server->id_user ? server->GetUserName() : have_user_name));
}

// A colour code may contain a "#" too, so a name with a colour tag doesn't count.
bool IsNameless(const std::string& name) { return name.find('#') != name.npos && name.find("<color=") == name.npos; }

std::string LegendName(const std::string& name, int& rank) {
    const size_t first = name.find('#');
    // Two "#" are needed: in "STRKEY#DESTROYER#7" the key ends before the second, and the number
    // runs from there to a third or to the end. With fewer, the name comes back unchanged and rank
    // is untouched.
    const size_t second = first == name.npos ? first : name.find('#', first + 1);
    if (second == name.npos) return name;
    const std::string number = name.substr(second + 1, name.find('#', second + 1) - second - 1);
    ReadNumber(number, rank);
    return Format("{0} #{1}", Localized(name.substr(0, second)), number);
}

const ColonyKind& ColonyKindOf(int colony_type) {
    return kColonyKinds[colony_type >= COLONY_food && colony_type <= COLONY_uranium ? colony_type : 0];
}

int64_t ColonyFillSeconds(int strg_num, int pd_num, int pd_sec) {
    // Counts whole rounds of production: a store of 100 at 30 per 60 seconds gives 3 rounds, so
    // 180 seconds. Widening before the multiplication keeps the product from overflowing an int.
    return pd_num > 0 ? int64_t{strg_num / pd_num} * pd_sec : 0;
}

int CentreKindOfCrew(int npc_type) {
    constexpr std::array kinds = {1, 8, 4, 7, 5, 6, 3, 2};
    // Crew 1 gives 8 and crew 2 gives 4; a number outside 0 to 7 gets the plain centre.
    return npc_type >= 0 && npc_type < std::ssize(kinds) ? kinds[static_cast<size_t>(npc_type)] : Comandcenter;
}
