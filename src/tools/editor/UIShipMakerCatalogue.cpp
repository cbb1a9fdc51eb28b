// The parts that a design may use, in eight tabs, and the sheet that shows all their icons.
#include "core/CellPool.h"
#include "core/widgets/UIListTestIcon.h"
#include "net/WWWServer.h"
#include "tools/editor/ScrollItemPartsMake.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/UIShipMaker.h"

namespace {

using CatalogueTab = std::optional<UIShipMaker::EPartsTaps>;  // none: the kind is not listed

constexpr int kFirstMonsterKind = 1000, kFirstCrewKind = 2000, kLastColonyKind = 4000;

CatalogueTab TabOfHangar(const LUTItctStrgParts& row) {
    if (row.kind_parts == IC_hangar) return UIShipMaker::EPartsTaps::fun;
    if (row.kind_parts == MON_IC_hangar) return UIShipMaker::EPartsTaps::mon;
    return {};
}

CatalogueTab TabOfWeaponOrArmour(const LUTAtkParts& row) {
    using enum UIShipMaker::EPartsTaps;
    const int kind = row.kind_parts;
    if (row.missile_kind > 0) return kind < kFirstMonsterKind ? atk : kind < FirstColony ? mon : cln;
    if (kind == DEF_physical_flare || kind == DEF_energy_flare) return {};
    if (kind < kFirstMonsterKind) return def;
    return kind < kFirstCrewKind ? mon : kind < FirstColony ? npc : kind <= kLastColonyKind ? cln : etc;
}

CatalogueTab TabOfSkill(const LUTSkillParts& row) {
    return row.kind_parts < kFirstMonsterKind ? CatalogueTab(UIShipMaker::EPartsTaps::ski) : std::nullopt;
}

}  // namespace

void UIShipMaker::ReceivedLoadData() {
    const StaticTables& tables = *WWWServer::instance();
    const auto take = [&](const auto& table, const auto& tabOf) {
        for (const auto& [key, row] : table)
            if (const CatalogueTab tab = tabOf(*row); tab && row->level == 1)
                listParts[static_cast<size_t>(*tab)].push_back(tables.GetGeneralParts(row->kind_parts, 1));
    };
    const auto fun = [](const auto&) { return EPartsTaps::fun; };
    listParts = {};
    take(tables.dicLUTCCParts, fun);
    take(tables.dicLUTItctPdParts, fun);
    take(tables.dicLUTItctStrgParts, TabOfHangar);
    take(tables.dicLUTItctStudyParts, fun);
    take(tables.dicLUTPdParts, fun);
    take(tables.dicLUTAtkParts, TabOfWeaponOrArmour);
    take(tables.dicLUTSkillParts, TabOfSkill);
}

void UIShipMaker::OnRadioButtonPartsType(EPartsTaps tap) {
    Mark(arrBtnParts, static_cast<int>(tap));
    CreatePartsScrollView(listParts[static_cast<size_t>(tap)]);
}

void UIShipMaker::CreatePartsScrollView(const List<Shared<GeneralLUTParts>>& rows) {
    partsScrollviewRect->DestroyChildrenNow();
    listMakePartsList.clear();
    for (const Shared<GeneralLUTParts>& row : rows) {
        listMakePartsList.push_back(partsScrollItem->CopyInto(partsScrollviewRect));
        listMakePartsList.back()->SetItem(row, [this, row] { OnButtonSelectParts(*row); });
    }
}

void UIShipMaker::OnButtonSelectParts(const GeneralLUTParts& row, int level) {
    mgr->PutBackOverlappingPart();  // The new part could take the place to which it returns.
    mgr->CreatePartsController(row, level);
}

void UIShipMaker::RefreshPartsScrollViewItem() {
    mgr->RefeshShipInfo();  // The cells compare with the totals.
    for (const Ref<ScrollItemPartsMake>& cell : listMakePartsList) cell->RefreshItem();
    CheckMakeItct();
}

void UIShipMaker::OnShowIcons() {
    rectIconTest->SetActive(!rectIconTest->Active());
    if (!rectIconTest->Active()) return;
    rectContents->DestroyChildrenNow();
    std::set<int> kinds;
    for (const auto& [kind, row] : WWWServer::instance()->dicLUTParts) kinds.insert(kind);
    for (const int kind : kinds) {
        const Ref<UIListTestIcon> row = AddCell(uiListTestIcon, rectContents);
        row->SetItem(kind);
    }
}
