/*
 * Turns the text in which a reply packs a ship's parts into a list of Parts. Layouts without
 * equipment go through Read, which puts six common fields before those of the layout and leaves
 * the rest to Packed. Layouts with equipment go through ReadEquipped, which first cuts each part
 * from its pieces of equipment. The order of the members in a call is the order of the fields in
 * the text, so moving one shifts the meaning of those around it.
 */
#include "requests/PackedParts.h"

#include "core/PublicVar.h"
#include "engine/basics/Split.h"
#include "requests/Packed.h"

namespace {

constexpr char kBetweenEquipment = '#';

template <class... Members>
List<Shared<Parts>> Read(std::string_view text, const Members&... members) {
    // For example, "12_3_5_100_4_7" is part 12 of kind 3 at level 5, with durability 100, at 4, 7.
    return Packed::Records<Parts>(text, &Parts::id_parts, &Parts::kind_parts, &Parts::level, &Parts::durability,
                                  &Parts::x, &Parts::y, members...);
}

// No text means an empty slot and isn't logged. A piece that can't be read leaves its slot empty
// too, but the part stays.
Shared<MyItem> ReadEquipment(std::string_view text) {
    if (text.empty()) return {};
    auto item = Make<MyItem>();
    if (Packed::Fill(*item, text, &MyItem::id_item, &MyItem::id_lut_item, &MyItem::equip_order, &MyItem::equip_value_1,
                     &MyItem::equip_value_2, &MyItem::equip_value_3))
        return item;
    Log::Error("A packed piece of equipment can't be read.");
    return {};
}

// Each part's text is followed by those of its equipment.
template <class ReadPart>
List<Shared<Parts>> ReadEquipped(std::string_view text, const ReadPart& readPart) {
    List<Shared<Parts>> parts;
    if (text.empty()) return parts;
    // Marked before anything is read, so a list whose parts all fail still differs from one that
    // wasn't sent.
    parts.MarkSent();
    for (const std::string_view piece : Split<std::string_view>(text, '@')) {
        if (parts.size() == Limits::MostEntries(TypeInfo::Of<Parts>())) break;
        const std::vector<std::string_view> entries = Split<std::string_view>(piece, kBetweenEquipment);
        auto part = Make<Parts>();
        if (!readPart(*part, entries[0])) {
            Log::Error("A packed part can't be read.");
            continue;
        }
        part->arr_my_item.resize(PublicVar::nMaxItemSlotNum);
        // The place in the text decides the slot, not `equip_order`: the first piece after the
        // part goes into slot 0. Slots without a piece stay empty, and pieces beyond the last slot
        // are dropped.
        for (size_t slot = 0; slot < part->arr_my_item.size() && slot + 1 < entries.size(); ++slot)
            part->arr_my_item[slot] = ReadEquipment(entries[slot + 1]);
        parts.push_back(std::move(part));
    }
    return parts;
}

}  // namespace

List<Shared<Parts>> PackedParts::OfRedesign(std::string_view text) {
    constexpr Packed::Skip kUnused{};
    // The two skipped fields hold the places 9 and 10, so that the end of the charge is read from
    // the eleventh.
    return Read(text, &Parts::is_in_cargo, &Parts::is_complete, kUnused, kUnused, &Parts::dt_skill_charge_end);
}

List<Shared<Parts>> PackedParts::OfBattleEnd(std::string_view text) {
    constexpr Packed::Skip kUnused{};
    // Here `is_complete` comes before `is_in_cargo`, the other way round than in OfRedesign.
    List<Shared<Parts>> parts = Read(text, &Parts::dt_upgrade_end, &Parts::dt_pd, &Parts::is_complete,
                                     &Parts::is_in_cargo, kUnused, kUnused, &Parts::dt_skill_charge_end);
    // An empty text counts as a list here: the ship has no parts, and this must not look like a
    // reply without the list.
    parts.MarkSent();
    return parts;
}

List<Shared<Parts>> PackedParts::OfWantedShip(std::string_view text) {
    return Read(text, &Parts::dt_upgrade_end, &Parts::dt_pd, &Parts::is_complete);
}

List<Shared<Parts>> PackedParts::OfOpponent(std::string_view text) {
    List<Shared<Parts>> parts = ReadEquipped(text, [](Parts& part, std::string_view entry) {
        // This layout carries neither durability nor completion, so each part is taken as whole
        // and finished.
        part.durability = 100;
        part.is_complete = 1;
        return Packed::Fill(part, entry, &Parts::id_parts, &Parts::kind_parts, &Parts::level, &Parts::x, &Parts::y);
    });
    // Empty slots come as equipment without a kind.
    for (const Shared<Parts>& part : parts)
        for (Shared<MyItem>& item : part->arr_my_item)
            if (item && item->id_lut_item <= 0) item = nullptr;
    return parts;
}

List<Shared<Parts>> PackedParts::OfRankedShip(std::string_view text) {
    // The text has nine fields for each part, durability and completion among them, so nothing is
    // filled in beforehand.
    return ReadEquipped(text, [](Parts& part, std::string_view entry) {
        return Packed::Fill(part, entry, &Parts::id_parts, &Parts::kind_parts, &Parts::level, &Parts::durability,
                            &Parts::x, &Parts::y, &Parts::dt_upgrade_end, &Parts::dt_pd, &Parts::is_complete);
    });
}
