// The player's parts as records: where each one stands, and what the saved formations say of it.
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Log.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"

namespace {

// The first one with an id; null when there is none.
template <class Entries>
auto* FindPart(Entries& entries, int id_parts) {
    // Some lists hold the entries themselves, others hold pointers to them; the right access is
    // picked when compiling. The result points into the list and is good only until the list
    // changes.
    const auto idOf = [](const auto& entry) {
        if constexpr (requires { entry.id_parts; }) return entry.id_parts;
        else return entry->id_parts;
    };
    const auto found = std::ranges::find(entries, id_parts, idOf);
    return found == entries.end() ? nullptr : &*found;
}

// Null stands both for no formation and for a part the formation lacks, so callers need one test.
// The returned handle keeps the entry alive after it is removed from the formation.
Shared<FormationParts> FindEntry(const Shared<FormationInfoNew>& formation, int id_parts) {
    const auto* entry = formation ? FindPart(formation->arr_parts, id_parts) : nullptr;
    return entry ? *entry : nullptr;
}

Shared<FormationEquip> MakeEquip(int id_item, int order) {
    const auto equip = Make<FormationEquip>();
    equip->id_item = id_item;
    equip->index_order = order;
    return equip;
}

// Takes over the id and place only. Whoever needs the equipment in the entry has to add it, as
// FormationCargoOut does.
Shared<FormationParts> MakeEntry(const Parts& part) {
    const auto entry = Make<FormationParts>();
    entry->id_parts = part.id_parts;
    entry->x = part.x;
    entry->y = part.y;
    return entry;
}

// Whether a formation still holds it.
void MarkInFormations(int id_item) {
    // The flag is worked out anew and not just cleared, because another formation may hold the
    // same item. Call this after the item has left a formation, or that formation still counts.
    PublicFunc& common = *PublicFunc::instance();
    if (const Shared<MyItem> item = common.GetMyItemWhithId(id_item))
        item->bused_formation = common.IsEquipParts(*item);
}

// The formation fits out the part; what the player no longer owns leaves the formation.
void FitOut(FormationParts& entry) {
    // Expects all equipment to have been taken off before: an item the formation doesn't mention
    // is not touched here and would stay on its old part.
    std::erase_if(entry.arr_equips, [&](const Shared<FormationEquip>& equip) {
        const Shared<MyItem> item = PublicFunc::instance()->GetMyItemWhithId(equip->id_item);
        if (item) {
            item->id_parts = entry.id_parts;
            item->equip_order = equip->index_order;
        }
        return !item;
    });
}

}  // namespace

// Both lists are filled in the same order, on which ReSetPartsWithFormation relies when it writes
// by index. The ship objects are let go, as they belong to the earlier records.
void PartsManager::SetReqPartsMyShip(const List<Shared<Parts>>& parts) {
    listReqPartsMyShip = parts;
    listVReqPartsMyShip.clear();
    for (const Shared<Parts>& part : parts) listVReqPartsMyShip.push_back({part->id_parts, part->x, part->y});
    objMyShip = nullptr;
    myShip = nullptr;
}

// current_formation counts from 1, the list from 0: a value of 1 gives the first entry. A value of
// 0, one past the end, or missing basic data gives null.
Shared<FormationInfoNew> PartsManager::GetCurrentFormation() const {
    const Shared<NxBasic> basic = WWWServer::instance()->nx_basic;
    const int place = basic ? basic->current_formation - 1 : -1;
    return place >= 0 && place < listFormatonInfoNew.Count() ? listFormatonInfoNew[static_cast<size_t>(place)]
                                                             : nullptr;
}

// With no formation, or one whose parts list is absent, there is nothing to compare with and each
// part counts as in it.
bool PartsManager::IsInFormation(const Parts& data) const {
    const Shared<FormationInfoNew> formation = GetCurrentFormation();
    return !formation || formation->arr_parts.Absent() || FindEntry(formation, data.id_parts);
}

void PartsManager::AddReqPartsMyShip(Shared<Parts> data) {
    listVReqPartsMyShip.push_back({data->id_parts, data->x, data->y});
    if (const auto formation = GetCurrentFormation()) formation->arr_parts.push_back(MakeEntry(*data));
    // Comes last, because the move empties data, which the two lines above still read.
    listReqPartsMyShip.push_back(std::move(data));
}

void PartsManager::DelReqPartsMyShip(const Parts& data) {
    // Copied first, since data may be one of the records that the next line erases and perhaps
    // frees.
    const int id = data.id_parts;
    std::erase_if(listReqPartsMyShip, [id](const Shared<Parts>& record) { return record->id_parts == id; });
    std::erase_if(listVReqPartsMyShip, [id](const CReqPartsOriginPos& place) { return place.id_parts == id; });
    for (const Shared<FormationInfoNew>& formation : listFormatonInfoNew) {
        const Shared<FormationParts> entry = FindEntry(formation, id);
        if (!entry) continue;
        // The entry goes before its items are marked, so that this formation no longer counts as
        // holding them. The local handle keeps its equipment list readable.
        formation->arr_parts.Remove(entry);
        for (const Shared<FormationEquip>& equip : entry->arr_equips) {
            const Shared<MyItem> item = PublicFunc::instance()->GetMyItemWhithId(equip->id_item);
            if (item && item->id_parts == id) item->TakeOff();  // in the present formation it may be on another part
            MarkInFormations(equip->id_item);
        }
    }
    if (GameManager::IsCreate()) GameManager::instance()->uiFormationSideBtn->InitFormationBtns();
}

// Changes the record and its kept place together, so a later ReSetReqPartsMyShip doesn't bring the
// part back to where it stood before. An unknown id changes nothing.
void PartsManager::PartsMoveAndChangePos(int id, int posx, int posy) {
    if (const auto* record = FindPart(listReqPartsMyShip, id)) {
        (*record)->x = posx;
        (*record)->y = posy;
    }
    if (auto* place = FindPart(listVReqPartsMyShip, id)) {
        place->x = posx;
        place->y = posy;
    }
}

// Only the present formation learns the new place; the others keep theirs.
void PartsManager::FormationUpdatePos(const Parts& p) {
    if (const auto entry = FindEntry(GetCurrentFormation(), p.id_parts)) {
        entry->x = p.x;
        entry->y = p.y;
    }
}

// Puts a part into the hold: its slots are emptied, the present formation forgets it and its items
// come off. Other formations still list it, so their items are checked again and not simply
// released.
void PartsManager::FormationCargoIn(Parts& partsData) {
    const int id = partsData.id_parts;
    if (const auto* record = FindPart(listReqPartsMyShip, id))
        (*record)->arr_my_item.assign(PublicVar::nMaxItemSlotNum, {});
    if (const auto formation = GetCurrentFormation())
        if (const auto entry = FindEntry(formation, id)) formation->arr_parts.Remove(entry);
    for (const Shared<MyItem>& item : PublicFunc::instance()->listMyItem)
        if (item->id_parts == id) {
            item->TakeOff();
            MarkInFormations(item->id_item);
        }
    // Covers items that only the given data carries. If it is the same record as above, its slots
    // are empty by now and nothing happens here.
    for (const Shared<MyItem>& item : partsData.arr_my_item)
        if (item) item->TakeOff();
}

// The reverse of FormationCargoIn. The new entry takes its equipment from the items that name this
// part at the moment, so they must be assigned before the call. It doesn't look for an earlier
// entry, so the part must not have one.
void PartsManager::FormationCargoOut(PartsController& p) {
    const auto formation = GetCurrentFormation();
    if (!formation) return;
    const auto entry = MakeEntry(*p.dataParts);
    for (const Shared<MyItem>& item : PublicFunc::instance()->listMyItem)
        if (item->id_parts == entry->id_parts) entry->arr_equips.push_back(MakeEquip(item->id_item, item->equip_order));
    formation->arr_parts.push_back(entry);
}

void PartsManager::FormationEquipAdd(int id_parts, int id_item, int equip_order) {
    if (const auto entry = FindEntry(GetCurrentFormation(), id_parts))
        entry->arr_equips.push_back(MakeEquip(id_item, equip_order));
    if (const Shared<MyItem> item = PublicFunc::instance()->GetMyItemWhithId(id_item)) item->bused_formation = true;
}

// Swaps the item in the slot with the given order. With slots 0 and 1 filled, order 1 replaces the
// second item, while order 2 finds no slot and changes nothing.
void PartsManager::FormationEquipChange(int id_parts, int id_item, int equip_order) {
    const auto entry = FindEntry(GetCurrentFormation(), id_parts);
    if (!entry) return;
    if (entry->arr_equips.empty()) return entry->arr_equips.push_back(MakeEquip(id_item, equip_order));
    const auto slot =
        std::ranges::find(entry->arr_equips, equip_order, [](const auto& equip) { return equip->index_order; });
    if (slot == entry->arr_equips.end()) return;
    // The new id goes in before the old item is checked, or this formation would still be found to
    // hold the old one.
    const int before = std::exchange((*slot)->id_item, id_item);
    MarkInFormations(before);
    if (const Shared<MyItem> item = PublicFunc::instance()->GetMyItemWhithId(id_item)) item->bused_formation = true;
}

// Marks the item even when no entry was found, as its flag depends on all formations and not on
// this one alone.
void PartsManager::FormationEquipRemove(int id_parts, int id_item) {
    if (const auto entry = FindEntry(GetCurrentFormation(), id_parts)) {
        const auto equip =
            std::ranges::find(entry->arr_equips, id_item, [](const auto& each) { return each->id_item; });
        if (equip != entry->arr_equips.end()) entry->arr_equips.erase(equip);
    }
    MarkInFormations(id_item);
}

void PartsManager::FormationEquipAllRemove(int id_parts) {
    const auto entry = FindEntry(GetCurrentFormation(), id_parts);
    if (!entry) return;
    // The exchange empties the entry before the loop begins, so none of the items is found here
    // again while it is being marked.
    for (const Shared<FormationEquip>& equip : std::exchange(entry->arr_equips, {})) MarkInFormations(equip->id_item);
}

// Lays the ship out after a formation. A negative idx means the present one; otherwise it counts
// from 0, unlike current_formation. With two formations an idx of 2 is past the end and changes
// nothing.
void PartsManager::ReSetPartsWithFormation(int idx) {
    const auto formation = idx < 0                             ? GetCurrentFormation()
                           : idx < listFormatonInfoNew.Count() ? listFormatonInfoNew[static_cast<size_t>(idx)]
                                                               : nullptr;
    if (!formation || formation->arr_parts.Absent()) return;
    // Must come after the check above, so that a missing formation leaves the equipment on, and
    // before FitOut, which only puts items on.
    PublicFunc::instance()->AllEquipTakeOff();
    for (size_t i = 0; i < listReqPartsMyShip.size(); ++i) {
        Parts& record = *listReqPartsMyShip[i];
        const auto entry = FindEntry(formation, record.id_parts);
        // A part the formation lacks goes to the hold and loses its place.
        record.is_in_cargo = !entry;
        record.is_in_tempLayout = 0;
        record.x = entry ? entry->x : 0;
        record.y = entry ? entry->y : 0;
        if (entry) FitOut(*entry);
        // Written by position, not by id: both lists must be in the same order. The size test
        // covers places that are missing at the end.
        if (i < listVReqPartsMyShip.size()) listVReqPartsMyShip[i] = {record.id_parts, record.x, record.y};
    }
}

void PartsManager::RestartProduction(Parts& data) {
    // Without a formation IsInFormation answers yes, so nothing restarts then.
    if (!kProducerParts.Has(data.kind_parts) || IsInFormation(data)) return;
    data.GetTimeSet();
    data.SetTimeDtPD();
}

// Keeps the present places as those to which ReSetReqPartsMyShip returns. Places of parts that
// have no record any more are left in the list.
void PartsManager::SavePartsPosition() {
    for (const Shared<Parts>& record : listReqPartsMyShip) {
        const CReqPartsOriginPos place{record->id_parts, record->x, record->y};
        if (auto* known = FindPart(listVReqPartsMyShip, record->id_parts)) *known = place;
        else listVReqPartsMyShip.push_back(place);
    }
}

// The error says that no position was kept.
void PartsManager::ReSetReqPartsMyShip() {
    for (const Shared<Parts>& record : listReqPartsMyShip) {
        if (const auto* place = FindPart(listVReqPartsMyShip, record->id_parts)) {
            record->x = place->x;
            record->y = place->y;
        } else Log::Error("cp 없음..", record->id_parts, "  /  ", listVReqPartsMyShip.size());
    }
}

// Gives the lowest durability, not the mean: 80, 35 and 60 give 35. Parts under work don't count,
// and with none left the answer is 100.
float PartsManager::GetAverageDurability() {
    int least = 100;
    for (PartsController& part : myShip->AllParts())
        if (!part.IsUnderWork()) least = std::min(least, part.dataParts->durability);
    return static_cast<float>(least);
}

// The most precious ones first.
void PartsManager::SortDescendingCargo(List<Shared<Parts>>& list) {
    // Compared from left to right: grade decides first, then kind, level and durability. A part of
    // grade 3 at level 1 comes before one of grade 2 at level 9.
    const auto worth = [](const Shared<Parts>& part) {
        // A part of level 0 is looked up as level 1 to find its grade. Without a row the grade is
        // 0, which puts the part behind the graded ones.
        const Shared<GeneralLUTParts> row =
            WWWServer::instance()->GetGeneralParts(part->kind_parts, std::max(part->level, 1));
        return std::tuple(row ? row->grade : 0, part->kind_parts, part->level, part->durability);
    };
    std::ranges::stable_sort(list, std::greater{}, worth);
}
