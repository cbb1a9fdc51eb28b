/*
 * Keeps a captain's parts and her layouts in step, and turns them into what the game is told. A
 * part carries its own place and a `stored` mark, while the layout in use holds a second copy of
 * the place, so adding, moving, stowing and switching layouts must change both. Tell builds the
 * record of one part relative to the captain's clock, TellShip gathers these records, and
 * PackShort shortens such a list to text.
 */
#include "server/rules/Ship.h"

#include "server/rules/Craft.h"
#include "server/rules/Factories.h"
#include "server/rules/Items.h"
#include "shared/PartKinds.h"
#include "shared/Rules.h"

OwnPart& PartOf(Captain& captain, int id) {
    for (OwnPart& part : captain.parts)
        if (part.id == id) return part;
    Refuse(0, Why::WrongState);
}

// With `onShip` set, parts in the hold are passed over. Null when none is left.
OwnPart* FirstOfKind(Captain& captain, int kind, bool onShip) {
    for (OwnPart& part : captain.parts)
        if (part.kind == kind && !(onShip && part.stored)) return &part;
    return nullptr;
}

int CentreLevel(const Captain& captain) {
    // The cast only serves the lookup; nothing is changed through the pointer. A centre in the
    // hold does not count, and without one the level is 1.
    const OwnPart* centre = FirstOfKind(const_cast<Captain&>(captain), Comandcenter);
    return centre ? std::max(1, centre->level) : 1;
}

Shared<GeneralLUTParts> RowOf(const OwnPart& part) {
    auto row = Numbers().GetGeneralParts(part.kind, std::max(1, part.level));
    // A blank row stands in for a missing one, so callers can read its fields without a check.
    return row ? row : Make<GeneralLUTParts>();
}
Shared<GeneralLUTParts> NextRowOf(const OwnPart& part) {
    auto row = Numbers().GetGeneralParts(part.kind, part.level + 1);
    if (!row) Refuse(21, Why::TopLevel);
    return row;
}

int CountOfKind(const Captain& captain, int kind) {
    return static_cast<int>(std::count_if(captain.parts.begin(), captain.parts.end(),
                                          [kind](const OwnPart& part) { return part.kind == kind; }));
}

int GunStepsLeft(const Captain& captain) {
    int steps = 0;
    for (const OwnPart& part : captain.parts) {
        if (!Rules::TakesWeaponEquipment(part.kind)) continue;
        // Counts levels, not guns: one at level 3 whose rows 4 and 5 fit the centre, but not row
        // 6, adds 2. Guns in the hold count too.
        for (int level = part.level + 1;; ++level, ++steps) {
            const auto next = Numbers().GetGeneralParts(part.kind, level);
            if (!next || next->cc_level_limit > CentreLevel(captain)) break;
        }
    }
    return steps;
}

int Population(const Captain& captain, bool inHold) {
    int sum = 0;
    for (const OwnPart& part : captain.parts)
        if (part.stored == inHold) sum += RowOf(part)->population_parts;
    return sum;
}

int BusyRobots(const Captain& captain) {
    return static_cast<int>(
        std::count_if(captain.parts.begin(), captain.parts.end(), [](const OwnPart& part) { return part.working; }));
}

// Layouts are numbered from 1, so `captain.layout` must be at least 1 and no more than their
// count.
Layout& PresentLayout(Captain& captain) { return captain.layouts[static_cast<size_t>(captain.layout - 1)]; }

Place* PlaceOf(Layout& layout, int id_parts) {
    for (Place& place : layout.places)
        if (place.id_parts == id_parts) return &place;
    return nullptr;
}

void CheckPlace(int x, int y) {
    constexpr int reach = 34;  // from the middle of the grid
    // The grid is half open: -34 to 33 on both axes.
    if (std::min(x, y) < -reach || std::max(x, y) >= reach) Refuse(55);
}

OwnPart& AddPart(Captain& captain, int kind, int level, int x, int y) {
    CheckPlace(x, y);
    OwnPart part;
    part.id = captain.NewId();
    part.kind = kind;
    part.level = level;
    part.x = x;
    part.y = y;
    // Tell reports the time since `harvested`, so a new part starts at zero.
    part.harvested = captain.now;
    captain.parts.push_back(part);
    PresentLayout(captain).places.push_back({part.id, x, y, {}});
    return captain.parts.back();
}

void RemovePart(Captain& captain, int id) {
    std::erase_if(captain.parts, [id](const OwnPart& part) { return part.id == id; });
    for (Layout& layout : captain.layouts)
        std::erase_if(layout.places, [id](const Place& place) { return place.id_parts == id; });
}

// A part that was dragged out of the hold is reported only by its new place.
void MovePart(Captain& captain, OwnPart& part, int x, int y) {
    CheckPlace(x, y);
    // The time spent in the hold must not count towards the harvest.
    if (part.stored) part.harvested = captain.now;
    part.stored = false;
    part.x = x;
    part.y = y;
    Layout& layout = PresentLayout(captain);
    if (Place* place = PlaceOf(layout, part.id)) {
        place->x = x;
        place->y = y;
    } else {
        layout.places.push_back({part.id, x, y, {}});
    }
}

void IntoHold(Captain& captain, OwnPart& part) {
    EmptyFactory(captain, part);
    part.stored = true;
    // Other layouts keep their place for the part, so switching to one of them brings it back.
    std::erase_if(PresentLayout(captain).places, [&part](const Place& place) { return place.id_parts == part.id; });
}

// Whatever the layout does not mention goes into the hold. Places are taken as they come, without
// CheckPlace.
void ApplyLayout(Captain& captain, int number, Layout layout) {
    for (OwnPart& part : captain.parts) {
        const Place* place = PlaceOf(layout, part.id);
        if (place && part.stored) part.harvested = captain.now;
        if (!place) EmptyFactory(captain, part);  // while it has its equipment
        part.stored = !place;
        if (!place) continue;
        part.x = place->x;
        part.y = place->y;
    }
    // The number has to change first, because PresentLayout picks the slot to overwrite by it.
    captain.layout = number;
    PresentLayout(captain) = std::move(layout);
    SettleCraft(captain);  // The craft factory may be back.
}

Shared<Parts> Tell(const Captain& captain, const OwnPart& part) {
    auto told = Make<Parts>();
    told->id_parts = part.id;
    told->kind_parts = part.kind;
    told->level = part.level;
    told->durability = part.durability;
    told->x = part.x;
    told->y = part.y;
    // Ends become time left: work ending at 1000 is told as 60 at 940, and as 0 once overdue.
    told->dt_upgrade_end = part.working ? std::max<int64_t>(0, part.workEnd - captain.now) : 0;
    told->dt_pd = captain.now - part.harvested;
    told->dt_skill_charge_end = std::max<int64_t>(0, part.charged - captain.now);
    told->is_in_cargo = part.stored;
    told->is_complete = !part.working;
    told->use_skill = part.defends;
    told->parts_name = part.name;
    told->arr_my_item = Fitted(captain, part.id);
    return told;
}

// Parts in the hold are included, marked by `is_in_cargo`.
List<Shared<Parts>> TellShip(const Captain& captain) {
    List<Shared<Parts>> ship;
    for (const OwnPart& part : captain.parts) ship.push_back(Tell(captain, part));
    return ship;
}

std::string PackShort(const List<Shared<Parts>>& ship) {
    std::string text;
    for (const auto& part : ship) {
        if (part->is_in_cargo) continue;
        if (!text.empty()) text += '@';
        text += Join({part->id_parts, part->kind_parts, part->level, part->x, part->y}, '_');
        // Three slots are always written, empty ones as zeros, so each part has the same number of
        // fields.
        for (size_t slot = 0; slot < 3; ++slot) {
            const Shared<MyItem> item = slot < part->arr_my_item.size() ? part->arr_my_item[slot] : Shared<MyItem>();
            text += '#';
            text += item ? Join({item->id_item, item->id_lut_item, item->equip_order, item->equip_value_1,
                                 item->equip_value_2, item->equip_value_3},
                                '_')
                         : "0_0_0_0_0_0";
        }
    }
    return text;
}
