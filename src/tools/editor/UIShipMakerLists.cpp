// The stored designs of one kind: asking for them, filtering, drawing and deleting them.
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "tools/editor/PartsMakeServer.h"
#include "tools/editor/ScrollItemPartsMake.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/UIShipMaker.h"

namespace {

// Whether a ship's code is of a hull and a grade, either of which may be `all`.
bool IsOfHullAndGrade(int code, int hull, UIShipMaker::ESubType2 grade) {
    using Grade = UIShipMaker::ESubType2;
    const int ownHull = code - code % 10, ownGrade = code % 10;
    if (ownHull < UIShipMaker::Scouting || ownHull > UIShipMaker::Elysium) return false;
    if (hull != UIShipMaker::all && hull != ownHull) return false;
    if (ownHull != UIShipMaker::CargoBay)
        return grade == Grade::all ? ownGrade >= 1 && ownGrade <= static_cast<int>(Grade::named)
                                   : ownGrade == static_cast<int>(grade);
    if (grade == Grade::all) return ownGrade <= 1;
    if (grade == Grade::named) return ownGrade == 1;
    // Among cargo bays alone, the three grades that they don't have stand for the basic one.
    return ownGrade == 0 && (grade == Grade::basic || hull == UIShipMaker::CargoBay);
}

List<EtObject> SortedByLevel(List<EtObject> designs) {
    std::ranges::sort(designs, {}, [](const EtObject& one) { return std::pair(one.level, one.id_ai_user); });
    return designs;
}

}  // namespace

void UIShipMaker::OnRadioButtonAIType(EKindShip idx) {
    Mark(arrBtnkindType, static_cast<int>(idx));
    // The faction and hull buttons mean something else for each kind.
    if (std::exchange(listedKind, idx) != idx) {
        filterNpcType = idx == EKindShip::evnt ? ENpcType::no : ENpcType::all;
        filterHullButton = 0;
    }
    kindship = idx;
    ++designChoice;
    arrEtObjectlist.reset();
    arrEtColonylist.reset();
    ClearScrollView(false);
    ShowFiltersOfKind();
    objInterceptor->SetActive(kindship != EKindShip::colony);
    ShowItctRows(false);
    RequestList();
}

void UIShipMaker::ShowFiltersOfKind() {
    using enum EKindShip;
    objNpcType->SetActive(kindship == npc || kindship == evnt);
    objSubType->SetActive(kindship == npc || kindship == colony || kindship == monster);
    objSubType2->SetActive(kindship == npc);
    NameButtons(arrBtnNpcType, 0,
                kindship == evnt ? Names{"모두보기", "크리스마스"}
                                 : Names{"모두보기", "세력없음", "제타", "달", "Pellwick", "헤이스트", "몬도글로소",
                                         "핸섬밥", "에일리언88"});
    const Names goods = {Localized("STRKEY#FOOD"), Localized("STRKEY#IRON"), Localized("STRKEY#URANIUM")};
    NameButtons(arrBtnSubType, 1, kindship == colony ? goods : kindship == monster ? kMonsterNames : kHullNames);
    Mark(arrBtnNpcType, static_cast<int>(filterNpcType) + 1);
    Mark(arrBtnSubType, filterHullButton);
    Mark(arrBtnSubType2, static_cast<int>(shipsubtype2));
}

void UIShipMaker::RequestList() {
    const int choice = ++listChoice;
    const auto into = [this, choice](auto& kept, auto list) {
        return IfAlive(this, [this, choice, &kept, list](auto& reply) {
            if (choice != listChoice) return;
            kept = reply.*list;
            ReSetScrollView();
        });
    };
    PartsMakeServer& pms = *PartsMakeServer::instance();
    switch (kindship) {
        case EKindShip::dummy:
            return pms.ReqDummyUserList(into(arrEtObjectlist, &ReqEtDummyUserListOutput::arr_dummy_user));
        case EKindShip::colony: return pms.ReqColonyList(into(arrEtColonylist, &ReqEtColonyListOutput::arr_colony));
        case EKindShip::npc: return pms.ReqNpcList(into(arrEtObjectlist, &ReqEtNpcListOutput::arr_npc));
        case EKindShip::monster: return pms.ReqMonsterList(into(arrEtObjectlist, &ReqEtMonsterListOutput::arr_monster));
        case EKindShip::wanted:
        case EKindShip::etc: return pms.ReqWantedList(into(arrEtObjectlist, &ReqEtWantedListOutput::arr_wanted));
        case EKindShip::evnt: return pms.ReqEventList(into(arrEtObjectlist, &ReqEtNpcListOutput::arr_npc));
    }
}

void UIShipMaker::OnRadioButtonNpcType(ENpcType type) {
    filterNpcType = type;
    ShowFiltersOfKind();
    ReSetScrollView();
}

void UIShipMaker::OnRadioButtonSubType(int index) {
    filterHullButton = index;
    ShowFiltersOfKind();
    ReSetScrollView();
}

void UIShipMaker::OnRadioButtonSubType2(ESubType2 type) {
    shipsubtype2 = type;
    ShowFiltersOfKind();
    ReSetScrollView();
}

bool UIShipMaker::PassesFilters(const EtObject& design) const {
    if (kindship == EKindShip::wanted) return kListedWantedIds.Has(design.id_wanted);
    if (kindship == EKindShip::etc) return kListedOtherIds.Has(design.id_wanted);
    if (kindship == EKindShip::monster) return filterHullButton == 0 || design.npc_sub_type == filterHullButton;
    if (kindship != EKindShip::npc) return true;
    if (mgr->bHideOldShip && design.id_ai_user < kFirstNewDesignId) return false;
    if (filterNpcType != ENpcType::all && design.npc_type != static_cast<int>(filterNpcType)) return false;
    return IsOfHullAndGrade(design.npc_sub_type, filterHullButton == 0 ? all : HullAt(filterHullButton - 1),
                            shipsubtype2);
}

void UIShipMaker::ReSetScrollView() {
    if (arrEtColonylist) {
        List<EtColony> listEtColony = *arrEtColonylist;
        if (filterHullButton != 0)
            std::erase_if(listEtColony, [this](const EtColony& one) { return one.colony_type != filterHullButton; });
        return CreateColonyScrollView(listEtColony);
    }
    if (!arrEtObjectlist) return;
    if (kindship == EKindShip::evnt) return ReSetEventScrollView();
    List<EtObject> listEtObject = *arrEtObjectlist;
    std::erase_if(listEtObject, [this](const EtObject& one) { return !PassesFilters(one); });
    if (kindship == EKindShip::wanted) std::ranges::stable_sort(listEtObject, {}, &EtObject::id_wanted);
    CreateScrollView(kindship == EKindShip::npc ? SortedByLevel(listEtObject) : listEtObject);
}

void UIShipMaker::ReSetEventScrollView() {
    if (arrEtObjectlist) CreateScrollView(SortedByLevel(*arrEtObjectlist));
}

void UIShipMaker::ClearScrollView(bool staysEmpty) {
    scrollviewRect->DestroyChildrenNow();
    txtEmptyList->text = staysEmpty ? "No designs." : "";
    if (staysEmpty && kindship == EKindShip::npc && mgr->bHideOldShip)
        txtEmptyList->text += "\nThe server's own ships are hidden by the switch at the top.";
}

void UIShipMaker::CreateScrollView(const List<EtObject>& designs) {
    ClearScrollView(designs.empty());
    for (const EtObject& design : designs) {
        const Ref<ScrollItemPartsMake> cell = scrollItem->CopyInto(scrollviewRect);
        const Action select = [this, design] { OnButtonEtObject(design); };
        const Action revise = [this, design] { OnButtonReviseEtObject(design); };
        const Action remove = [this, design] { OnDelecteDummyUser(design); };
        if (kindship == EKindShip::evnt) cell->SetItemEvent(design, select, revise, remove);
        else cell->SetItem(design, select, revise, remove);
    }
}

void UIShipMaker::CreateColonyScrollView(const List<EtColony>& colonies) {
    ClearScrollView(colonies.empty());
    for (const EtColony& colony : colonies)
        scrollItem->CopyInto(scrollviewRect)
            ->SetItem(
                colony, [this, colony] { OnButtonEtColony(colony); },
                [this, colony] { OnButtonReviseEtColony(colony); });
}

void UIShipMaker::OnDelecteDummyUser(const EtObject& etobj) {
    const int id = etobj.id_ai_user;
    const Action deleted = IfAlive(this, [this, id] {
        if (!arrEtObjectlist) return;
        std::erase_if(*arrEtObjectlist, [id](const EtObject& design) { return design.id_ai_user == id; });
        ReSetScrollView();
    });
    const char* title = kindship == EKindShip::monster ? "몬스터 삭제"
                        : kindship == EKindShip::dummy ? "더미유저삭제"
                        : kindship == EKindShip::npc   ? "NPC 삭제"
                                                       : "";
    PopupManager::instance()->OpenBaseSelectPopup(
        title, ScrollItemPartsMake::NameOf(etobj) + "를(을) 삭제 하시겠습니까?", "예", "아니오",
        [id, deleted] { PartsMakeServer::instance()->DoDelDummyUser(id, deleted); }, {}, {}, EUraniumBuyType::None, 0,
        EButtonTone::Destroys);
}
