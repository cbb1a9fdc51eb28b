// Ship layouts as text: a record of six numbers for each part, joined by "_", the records by "@".
#include <charconv>

#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Split.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"

namespace {

// A part 12 of kind 3 at x 4, y -1, on the ship at level 2, becomes "12_3_4_-1_0_2".
// GetListPartsFormation relies on this order of fields.
std::string RecordOf(const Parts& part, int is_in_cargo) {
    return Concat(part.id_parts, "_", part.kind_parts, "_", part.x, "_", part.y, "_", is_in_cargo, "_", part.level);
}

// Parts on the ship come first. A ship whose parts all lie in the hold has a text that begins with "@".
std::string WriteFormation(List<Shared<Parts>> placed, List<Shared<Parts>> cargo) {
    std::string text;
    for (auto* group : {&placed, &cargo}) {
        // Sorting by number makes the text independent of the order the parts came in. Both lists
        // are copies, so the caller's order stays.
        std::ranges::stable_sort(*group, {}, [](const Shared<Parts>& part) { return part->id_parts; });
        for (const Shared<Parts>& part : *group) {
            // Only the first placed part goes without "@": placed 5 and 7 with cargo 6 give the
            // records 5@7@6. The test for cargo comes first, so front() isn't called on an empty
            // list.
            if (group == &cargo || part != placed.front()) text += '@';
            text += RecordOf(*part, group == &cargo);
        }
    }
    return text;
}

// Six whole numbers, or none.
std::optional<std::array<int, 6>> Numbers(std::string_view record) {
    std::array<int, 6> numbers{};
    for (size_t i = 0; i < numbers.size(); ++i) {
        const auto [end, fault] = std::from_chars(record.data(), record.data() + record.size(), numbers[i]);
        const bool last = i + 1 == numbers.size();
        const bool closed = end == record.data() + record.size();
        // The record must end exactly with the sixth number: "1_2_3" fails at the third, and a
        // seventh number fails at the sixth. A number too large for int fails as well. By the time
        // *end is read, the earlier tests have ruled out the end of the text.
        if (fault != std::errc() || closed != last || (!last && *end != '_')) return {};
        // Drops the number and the "_" after it.
        if (!last) record.remove_prefix(static_cast<size_t>(end - record.data()) + 1);
    }
    return numbers;
}

}  // namespace

// The ship's own lists are left in order of their numbers.
std::string PublicFunc::GetPartsFormationString() {
    ShipData& ship = *PartsManager::instance()->myShip;
    const auto number = [](const Ref<PartsController>& part) {
        // Parts without a record get the largest int and so go to the end.
        return part && part->dataParts ? part->dataParts->id_parts : std::numeric_limits<int>::max();
    };
    std::ranges::stable_sort(ship.listParts, {}, number);
    std::ranges::stable_sort(ship.listCargo, {}, [](const Shared<Parts>& part) { return part->id_parts; });
    List<Shared<Parts>> placed;
    for (PartsController& part : ship.AllParts())
        if (part.dataParts) placed.push_back(part.dataParts);
    return WriteFormation(placed, ship.listCargo);
}

std::string PublicFunc::GetPartsFormationString(const List<Shared<Parts>>& parts) {
    List<Shared<Parts>> placed, cargo;
    // Any value above 0 counts as cargo and is written as 1.
    for (const Shared<Parts>& part : parts) (part->is_in_cargo > 0 ? cargo : placed).push_back(part);
    return WriteFormation(placed, cargo);
}

List<Shared<Parts>> PublicFunc::GetListPartsFormation(const std::string& formation) {
    List<Shared<Parts>> parts;
    for (const std::string& record : Split(formation, '@', Pieces::Filled)) {
        const auto numbers = Numbers(record);
        if (!numbers) {
            Log::Error("A part of a saved layout can't be read and is left out.");
            continue;
        }
        const auto part = Make<Parts>();
        // tuple_cat turns the array into a tuple that the tie can be assigned from.
        std::tie(part->id_parts, part->kind_parts, part->x, part->y, part->is_in_cargo, part->level) =
            std::tuple_cat(*numbers);
        // The text has no field for this, so each part read from it is marked complete.
        part->is_complete = 1;
        parts.push_back(part);
    }
    return parts;
}

// Only places change. What the layout does not know waits beside it.
void PublicFunc::SetListPartsFormation(const std::string& formation, List<Shared<Parts>>& inEditorParts) {
    // A working copy that shrinks with each match. Records left at the end belong to parts the
    // player doesn't have and are ignored; kind and level in a record aren't applied.
    List<Shared<Parts>> layout = GetListPartsFormation(formation);
    for (const Shared<Parts>& own : PartsManager::instance()->listReqPartsMyShip) {
        const auto saved =
            std::ranges::find(layout, own->id_parts, [](const Shared<Parts>& part) { return part->id_parts; });
        own->is_in_tempLayout = saved == layout.end();
        if (saved == layout.end()) {
            // Appended to what the caller's list already holds; it isn't cleared here.
            inEditorParts.push_back(own);
            continue;
        }
        own->x = (*saved)->x;
        own->y = (*saved)->y;
        own->is_in_cargo = (*saved)->is_in_cargo;
        // Must come after the copying, as erasing invalidates `saved`. A record thus serves one
        // part only.
        layout.erase(saved);
    }
}

void PublicFunc::SetListPartsFormation(const FormationInfo& formation, List<Shared<Parts>>& inEditorParts) {
    SetListPartsFormation(formation.str_formation, inEditorParts);
}

List<Shared<Parts>> PublicFunc::GetListPartsFormation(const FormationInfo& formation) {
    return GetListPartsFormation(formation.str_formation);
}
