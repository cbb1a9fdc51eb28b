#include "server/rules/Soundness.h"

#include "server/Accounts.h"
#include "server/rules/Numbers.h"
#include "server/rules/Repairs.h"
#include "server/rules/Ship.h"
#include "server/rules/Story.h"
#include "shared/Limits.h"
#include "shared/PartKinds.h"

namespace {

constexpr int kHighestId = 100'000'000;  // Some are multiplied by ten.
constexpr KindRange kColonyTypes{1, 3}, kCraftTypes{1, 3};

// A part of a level that no table knows has the highest below it.
bool HasRow(OwnPart& part) {
    if (part.level == 0) return Numbers().GetGeneralParts(part.kind, 1) != nullptr;
    while (part.level > 1 && !Numbers().GetGeneralParts(part.kind, part.level)) --part.level;
    return Numbers().GetGeneralParts(part.kind, part.level) != nullptr;
}

bool IsIdField(const std::string& name) { return name == "id" || name == "nextId" || name.starts_with("id_"); }

// Those of real servers may be of any size. Ours begin at 1.
void LimitIds(void* record, const TypeInfo& type) {
    for (const Field& field : type.fields) {
        const FieldType& kind = *field.type;
        void* place = field.In(record);
        if (kind.type == typeid(int) && IsIdField(field.name))
            *static_cast<int*>(place) = std::clamp(*static_cast<int*>(place), -kHighestId, kHighestId);
        if (kind.kind == FieldType::Kind::Record && kind.get(place)) LimitIds(kind.get(place), kind.record());
        if (kind.kind == FieldType::Kind::List && kind.element->kind == FieldType::Kind::Record)
            for (size_t i = 0; i < kind.count(place); ++i)
                if (void* entry = kind.element->get(kind.at(place, i))) LimitIds(entry, kind.element->record());
    }
}

void MakeLayoutsSound(Captain& captain) {
    if (captain.layouts.empty()) captain.layouts.push_back({true, {}});
    captain.layout = std::clamp(captain.layout, 1, captain.layouts.Count());
    for (Layout& layout : captain.layouts)
        std::erase_if(layout.places, [&captain](const Place& place) {
            return std::ranges::count(captain.parts, place.id_parts, &OwnPart::id) == 0;
        });
}

void MakeSound(Captain& captain) {
    Limits::Apply(captain);
    LimitIds(&captain, TypeInfo::Of<Captain>());
    ForgetUnknownRows(captain);
    std::erase_if(captain.parts, [](OwnPart& part) { return !HasRow(part); });
    std::erase_if(captain.colonies, [](const Colony& colony) { return !kColonyTypes.Has(colony.type); });
    std::erase_if(captain.orders, [](const CraftOrder& order) { return !kCraftTypes.Has(order.type); });
    const auto unknown = [](const MyItem& item) { return !Numbers().GetLUTItem(item.id_lut_item); };
    std::erase_if(captain.items, unknown);
    std::erase_if(captain.makings, [&unknown](const Making& making) { return unknown(making.item); });
    MakeLayoutsSound(captain);
    PriceRepairsOfOlderSaves(captain);
}

}  // namespace

bool MakeSound(Accounts& accounts) {
    for (Captain& captain : accounts.captains) MakeSound(captain);
    return std::ranges::all_of(accounts.captains,
                               [](Captain& captain) { return FirstOfKind(captain, Comandcenter) != nullptr; });
}
