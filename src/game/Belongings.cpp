/*
 * Writes down the player's state as a set of text lines, gathered by four functions that each add
 * their part to the same set. As the set sorts its lines, two results can be compared whatever
 * order the lists came in. It reads the managers and changes nothing, but needs the basic data and
 * the ship to be there already.
 */
#include "game/Belongings.h"

#include "base/construction/Repairs.h"
#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "shared/CraftFields.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/PartReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/tables/ItemRecords.h"
#include "ship/PartsManager.h"

namespace {

using Lines = std::set<std::string>;

void ListStocksAndRoom(Lines& lines) {
    const NxBasic& basic = *WWWServer::instance()->nx_basic;
    lines.merge(
        Lines{Concat("food ", basic.food_num), Concat("iron ", basic.iron_num), Concat("cores ", basic.core_num),
              Concat("uranium ", basic.uranium_num),
              Concat("sector ", basic.id_sector, ", flag ", basic.national_flag, ", paint ", basic.id_painting,
                     ", construction ship ", basic.spt_level),
              Concat("room for ", basic.cargo_max_population, " in the hold and for ", basic.inven_num, " items"),
              Concat("layout ", basic.current_formation, " of ", basic.max_index_formation)});
}

std::string Describe(const Parts& part) {
    // Damage is left out while a repair is ordered, since its end would change the line though the
    // player has lost nothing.
    const bool damaged = part.durability < 100 && !Repairs::IsOrdered(part.id_parts);  // A repair may end meanwhile.
    return Concat("part ", part.id_parts, " of kind ", part.kind_parts, ", level ", part.level, " ", part.parts_name,
                  part.is_complete ? "" : ", under work", part.use_skill ? "" : ", skill off",
                  damaged ? Concat(", at ", part.durability, " %") : "");
}

void ListPartsAndCraft(Lines& lines) {
    PartsManager& ships = *PartsManager::instance();
    for (const PartsController& part : ships.myShip->AllParts())
        lines.insert(Concat(Describe(*part.dataParts), " at ", part.dataParts->x, " ", part.dataParts->y));
    // Parts in the hold have no place on the ship, so their lines carry no coordinates.
    for (const Shared<Parts>& part : ships.myShip->listCargo) lines.insert(Describe(*part) + " in the hold");
    std::array<int, 4> craft{};
    for (const size_t kind : kBuiltCraft) craft[kind] = CraftCountOf(*ships.strgItct, kind);
    // An order counts like a finished craft, so the sum stays the same when it is completed in
    // between: 3 built and 1 ordered give 4, as do 4 built. A type outside 0 to 3 makes at()
    // throw.
    for (const Shared<PdItct>& order : ships.GetListPdItct()) ++craft.at(order->type);
    lines.insert(Concat("craft, with those on order: ", craft[1], " ", craft[2], " ", craft[3]));
}

void ListLayouts(Lines& lines) {
    for (const Shared<FormationInfoNew>& layout : PartsManager::instance()->listFormatonInfoNew)
        for (const Shared<FormationParts>& place : layout->arr_parts) {
            // The pieces pass through a set of their own, so their order in the reply does not
            // alter the line. They sort as text, with 10 before 2.
            Lines equipment;
            for (const Shared<FormationEquip>& piece : place->arr_equips)
                equipment.insert(Concat(" ", piece->index_order, ":", piece->id_item));
            std::string line =
                Concat("layout ", layout->index_formation, ": part ", place->id_parts, " at ", place->x, " ", place->y);
            for (const std::string& piece : equipment) line += piece;
            lines.insert(line);
        }
}

void ListItems(Lines& lines) {
    // An item with an id of its own is a single piece and gets a line with its value and part. One
    // with id 0 is a stack, told by its number, and an empty stack is left out.
    for (const Shared<MyItem>& item : PublicFunc::instance()->listMyItem)
        if (item->id_item != 0)
            lines.insert(Concat("equipment ", item->id_item, " of kind ", item->id_lut_item, " with ",
                                item->equip_value_1, " on part ", item->id_parts));
        else if (item->item_num > 0) lines.insert(Concat(item->item_num, " of item ", item->id_lut_item));
}

}  // namespace

std::set<std::string> Belongings() {
    Lines lines;
    ListStocksAndRoom(lines);
    ListPartsAndCraft(lines);
    ListLayouts(lines);
    ListItems(lines);
    return lines;
}
