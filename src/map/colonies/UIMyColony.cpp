/*
 * Fills one slot of the colony panel and adds up what the colony withstands and deals. Init keeps
 * the colony, writes its labels and icon, and sums the hp and firepower of its parts and its
 * guard; the getters only format those sums and the colony's store. GetProduct and GetFillTime
 * read the colony unchecked, so Init must first have been given one. The sums don't follow later
 * changes of the guard until Init runs again.
 */
#include "map/colonies/UIMyColony.h"

#include "core/Utills.h"
#include "map/ObjectNames.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/CraftFields.h"
#include "shared/Firepower.h"
#include "shared/replies/SectorReplies.h"
#include "ship/AddedFirepower.h"

template struct Registered<UIMyColony>;

void UIMyColony::Init(Shared<MyColony> data) {
    colonyData = std::move(data);
    object->SetActive(colonyData != nullptr);
    if (!colonyData) return;
    MyColony& colony = *colonyData;
    // The loop over the guard dereferences this pointer. The empty guard is put into the shared
    // colony itself, not into a copy.
    if (!colony.arr_colony_itct) colony.arr_colony_itct = Make<ColonyItct>();
    const ColonyKind& kind = ColonyKindOf(colony.colony_type);
    txtLv->text = Concat("Lv.", colony.colony_level);
    txtName->text = Localized(kind.name);
    imgIcon->sprite = ResManager::instance()->GetPartsIcon(kind.kind_parts, colony.colony_level);

    const StaticTables& tables = *WWWServer::instance();
    sumHp = sumDps = 0;
    for (const Shared<Parts>& part : colony.arr_parts) {
        const auto row = part ? tables.GetGeneralParts(part->kind_parts, part->level) : nullptr;
        if (!row) continue;
        sumHp += row->hp;
        sumDps += AddedFirepower(*row);
    }
    for (const int craftKind : kBuiltCraft) {
        const int64_t count = CraftCountOf(*colony.arr_colony_itct, craftKind);
        // A level of 0 is looked up as level 1.
        const int level = std::max(1, CraftLevelOf(*colony.arr_colony_itct, craftKind));
        const auto row = tables.GetLUTItct(craftKind, level);
        if (!row) continue;
        sumHp += count * row->hp;
        sumDps += count * Firepower::OfCraft(tables, *row);
    }
}

std::string UIMyColony::GetHp() const { return Utills::GetComma1000(sumHp); }

std::string UIMyColony::GetDps() const { return Utills::GetComma1000(sumDps); }

std::string UIMyColony::GetProduct() const {
    return Format("{0} ({1})", Utills::GetComma1000(colonyData->strg_num), GetFillTime());
}

std::string UIMyColony::GetFillTime() const {
    return Utills::GetTime(ColonyFillSeconds(colonyData->strg_num, colonyData->pd_num, colonyData->pd_sec));
}
