// The ship editor's lists, designs and uploads. They need no session; GameServer.cpp says how they travel.
#include "engine/basics/Format.h"
#include "engine/basics/Letters.h"
#include "server/Script.h"
#include "server/rules/Designs.h"
#include "server/rules/Numbers.h"
#include "server/tables/Stages.h"

namespace editor {
namespace {

using Kind = Design::Kind;

// Lets the ship editor list, open, save and delete designs, which are kept behind the functions of
// designs. The scripts are made by EditorScript, which leaves the captain aside and hands the
// request's fields to a rule. An upload passes through ReadDesign, for ships by way of ReadShip;
// then its script adds what is special to the kind, and Keep saves it. Many numbers out of range
// are moved to the nearest allowed one, but a name that is too long or a part that can't be built
// refuses the whole upload before anything is saved.
constexpr int kMostParts = 1000, kMostSectors = 100;
constexpr size_t kLongestDesignName = 60;  // letters
// kMonsterCraft does two jobs in ReadShip: it is the last craft type read from a ship's upload,
// and the type under which a monster's craft are stored.
constexpr int kMonsterCraft = 4, kLastCrew = 7, kLastEvent = 10, kMonsterSorts = 2;

// An upload leaves out what is 0.
template <class Rule>
Script EditorScript(const std::string& name, Rule rule) {
    return {name, [rule](Captain&, const Asked& asked) { return rule(asked.fields); }, Script::For::Anybody};
}

// The pointer to a member says which list of the reply to fill, so one body serves replies whose
// lists have different names. The rows are filled by position and must follow the order of the
// fields in EtObject.
template <class Output>
Script ListScript(const std::string& name, Kind kind, List<EtObject> Output::*list) {
    return EditorScript(name, [=](const JsonValue&) {
        Output reply;
        (reply.*list).MarkSent();
        for (const Design& one : designs::OfKind(kind))
            (reply.*list).push_back({one.id, one.name, one.level, one.crew, one.subType, one.wanted});
        return reply;
    });
}

const Script npcList = ListScript("et_sc_npc_list.php", Kind::Npc, &ReqEtNpcListOutput::arr_npc);
const Script eventList = ListScript("et_sc_eventship_list.php", Kind::Event, &ReqEtNpcListOutput::arr_npc);
const Script monsterList = ListScript("et_sc_monster_list.php", Kind::Monster, &ReqEtMonsterListOutput::arr_monster);
const Script dummyList =
    ListScript("et_sc_dummy_user_list.php", Kind::Dummy, &ReqEtDummyUserListOutput::arr_dummy_user);
const Script wantedList = ListScript("et_sc_wanted_list.php", Kind::Wanted, &ReqEtWantedListOutput::arr_wanted);
// Has its own script because its rows are shorter and differently ordered: the sub type comes
// before the level here, and after it in ListScript.
const Script colonyList = EditorScript("et_sc_editor_colony_list.php", [](const JsonValue&) {
    ReqEtColonyListOutput reply;
    for (const Design& one : designs::OfKind(Kind::Colony))
        reply.arr_colony.push_back({one.id, one.name, one.subType, one.level});
    return reply;
});

// The kinds are handed to the loading, so that each script opens only designs of its own sort. The
// sectors are plain numbers in the design but rows of one field in the reply.
ReqEtNpcOutput Open(const JsonValue& asked, std::initializer_list<Kind> kinds) {
    const Design design = designs::Load(asked["id_ai_user"].AsInt(), kinds);
    ReqEtNpcOutput reply;
    reply.is_show_sector = design.shown;
    reply.arr_parts = design.parts;
    reply.arr_itct = design.craft;
    reply.id_painting = design.painting;
    for (const int sector : design.sectors) reply.arr_appear_sector.push_back({sector});
    return reply;
}

// Wanted ships are opened here too; they have a list and an upload of their own, but no script of
// their own for opening.
const Script npc = EditorScript("et_sc_npc.php", [](const JsonValue& asked) {
    return Open(asked, {Kind::Npc, Kind::Wanted});
});
const Script event =
    EditorScript("et_sc_eventship.php", [](const JsonValue& asked) { return Open(asked, {Kind::Event}); });
const Script monster =
    EditorScript("et_sc_monster.php", [](const JsonValue& asked) { return Open(asked, {Kind::Monster}); });
// The return type is spelled out because Open returns a ReqEtNpcOutput, while this script answers
// with ReqEtDummyUserOutput.
const Script dummy = EditorScript(
    "et_sc_dummy_user.php", [](const JsonValue& asked) -> ReqEtDummyUserOutput { return Open(asked, {Kind::Dummy}); });
const Script colony = EditorScript("et_sc_editor_colony.php", [](const JsonValue& asked) {
    ReqEtColonyOutput reply;
    reply.arr_parts = designs::Load(asked["id_editor_colony"].AsInt(), {Kind::Colony}).parts;
    return reply;
});

// The parts arrive as flat fields with the index behind the key, so a parts_num of 2 reads each
// key with 0 and with 1. The count is checked before the loop, which keeps an absurd number from
// being worked through; a negative one gives no parts.
List<EtParts> ReadParts(const JsonValue& asked) {
    const int count = asked["parts_num"].AsInt();
    if (count > kMostParts) designs::RefuseDesign(Concat("A design has at most ", kMostParts, " parts."));
    List<EtParts> parts;
    for (int i = 0; i < count; ++i) {
        EtParts& part = parts.emplace_back();
        for (const auto& [key, field] : kEtPartsKeys) part.*field = asked[Concat(key, i)].AsInt();
        // The message counts from 1, the keys from 0: "Part 1" is the one whose keys end in 0.
        if (!designs::CanBeBuilt(part)) designs::RefuseDesign(Concat("Part ", i + 1, " can't be built."));
    }
    return parts;
}

// What all uploads have in common.
Design ReadDesign(const JsonValue& asked, Kind kind, const char* idKey, const char* levelKey) {
    // The names of the id and level fields are passed in because colonies call them differently
    // from ships.
    if (!asked.IsObject()) designs::RefuseDesign("The upload can't be read.");
    Design design;
    design.id = asked[idKey].AsInt();
    design.kind = kind;
    design.name = asked["name"].AsText();
    // Measured in letters, not bytes, so a name in a script with long letters may be just as long
    // as any other.
    if (ToLetters(design.name).size() > kLongestDesignName) designs::RefuseDesign("The name is too long.");
    // A level that was left out reads as 0 and becomes 1.
    design.level = std::clamp(asked[levelKey].AsInt(), 1, kStageCount);
    design.parts = ReadParts(asked);
    return design;
}

Design ReadShip(const JsonValue& asked, Kind kind) {
    Design design = ReadDesign(asked, kind, "id_ai_user", "ai_level");
    design.painting = asked["id_painting"].AsInt();
    // A wanted ship is shown whatever the upload says.
    design.shown = kind == Kind::Wanted || asked["is_show_sector"].AsInt() != 0;
    // Sectors beyond the limit are ignored, not refused, unlike parts.
    for (int i = 0; i < std::min(asked["appear_sector_num"].AsInt(), kMostSectors); ++i)
        design.sectors.push_back(asked[Concat("appear_sector_", i)].AsInt());
    // The craft of a monster travel as the first type.
    for (int type = 1; type <= (kind == Kind::Monster ? 1 : kMonsterCraft); ++type) {
        // For a monster only the fields of type 1 are read, and what they hold is stored as type
        // 4. For other ships the types 1 to 4 are read and keep their numbers. A type with neither
        // level nor count is left out of the design.
        const int level = asked[Concat("itct_", type, "_level")].AsInt();
        const int count = std::clamp(asked[Concat("itct_", type, "_num")].AsInt(), 0, designs::kMostCraft);
        if (level > 0 || count > 0)
            design.craft.push_back({kind == Kind::Monster ? kMonsterCraft : type, level, count});
    }
    return design;
}

// The editor lists only ships that have a hull and a grade, so one without gets the nearest.
int ListedSubType(int code) {
    constexpr int kFirstHull = 3, kLastHull = 12, kLastGrade = 5;
    const int hull = std::clamp(code / 10, kFirstHull, kLastHull) * 10;
    // The tens are the hull and the units the grade. 20 becomes 31, as hull 2 is raised to 3 and
    // grade 0 to 1; 47 becomes 45, unless that hull is the cargo box. The cargo box knows only two
    // forms: units of 0 stay 0, anything else becomes 1.
    return hull == kCargoBoxSubType ? hull + (code % 10 != 0) : hull + std::clamp(code % 10, 1, kLastGrade);
}

BaseOutput Keep(const Design& design) {
    designs::Save(design);
    return {};
}

const Script addNpc = EditorScript("et_do_add_npc.php", [](const JsonValue& asked) {
    Design design = ReadShip(asked, Kind::Npc);
    design.crew = std::clamp(asked["npc_type"].AsInt(), 0, kLastCrew);
    design.subType = ListedSubType(asked["npc_sub_type"].AsInt());
    return Keep(design);
});
// Events have a wider range of crews than npcs and set no sub type.
const Script addEvent = EditorScript("et_do_add_eventship.php", [](const JsonValue& asked) {
    Design design = ReadShip(asked, Kind::Event);
    design.crew = std::clamp(asked["npc_type"].AsInt(), 0, kLastEvent);
    return Keep(design);
});
const Script addMonster = EditorScript("et_do_add_monster.php", [](const JsonValue& asked) {
    Design design = ReadShip(asked, Kind::Monster);
    design.subType = std::clamp(asked["monster_sub_type"].AsInt(), 1, kMonsterSorts);
    return Keep(design);
});
const Script addDummy =
    EditorScript("et_do_add_dummy_user.php", [](const JsonValue& asked) { return Keep(ReadShip(asked, Kind::Dummy)); });
const Script addWanted = EditorScript("et_do_add_wanted.php", [](const JsonValue& asked) {
    Design design = ReadShip(asked, Kind::Wanted);
    // Checked before Keep, so a refused id leaves nothing behind. Unlike crew or level it isn't
    // moved to the nearest allowed value, which might be the id of another ship.
    design.wanted = asked["id_wanted"].AsInt();
    // The editor could never open or delete it again.
    if (!kListedWantedIds.Has(design.wanted) && !kListedOtherIds.Has(design.wanted))
        designs::RefuseDesign("A wanted id lies between 20001 and 29999, that of another ship between 1 and 199.");
    return Keep(design);
});
// A colony isn't read by ReadShip, as it has neither painting, sectors nor craft. Its type is held
// between the first and last colony kinds, which relies on the order of that enum.
const Script addColony = EditorScript("et_do_add_editor_colony.php", [](const JsonValue& asked) {
    Design design = ReadDesign(asked, Kind::Colony, "id_editor_colony", "colony_level");
    design.subType = std::clamp<int>(asked["colony_type"].AsInt(), COLONY_food, COLONY_uranium);
    return Keep(design);
});

// Goes by the id alone and names no kind, unlike the scripts that open a design.
const Script deleteDesign = EditorScript("et_do_del_ai_user.php", [](const JsonValue& asked) {
    designs::Delete(asked["id_ai_user"].AsInt());
    return BaseOutput{};
});

}  // namespace
}  // namespace editor
