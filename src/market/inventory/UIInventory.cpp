/*
 * Sorts the player's items into tab lists, and switches between an item page and a workshop page
 * that share one row of tab buttons. SetInvenList, SetCraftList and SetPageAndTap only store and
 * draw nothing. ResetInventory then starts the path that draws, and taps join it at their own
 * level: OnRadioButtonPage, OnRadioButtonTap, CreateScrollView, FitGrids. CreateScrollView reads
 * eInvenPage and eInvenTap to show one subpage and fill it, so both must be set before it.
 */
#include "market/inventory/UIInventory.h"

#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/GridViewCellFit.h"
#include "core/widgets/TabRow.h"
#include "core/widgets/UIButton.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "market/Goods.h"
#include "market/inventory/SubUIInventoryItem.h"
#include "net/WWWServer.h"
#include "partsui/crafting/SubUICraftEquipMake.h"
#include "partsui/crafting/SubUICraftEquipMix.h"
#include "partsui/crafting/SubUICraftItem.h"
#include "partsui/equipment/Equipment.h"
#include "resources/ResManager.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<UIInventory>;

namespace {
// The tab of each type of item: equipment, material, other.
constexpr EInventoryTap kTabOfItemType[] = {EInventoryTap::inven_equip, EInventoryTap::inven_mat, EInventoryTap::etc};
constexpr std::array kItemTabNames = {"STRKEY#INVENTORY#MIDDLETAPALL", "STRKEY#INVENTORY#MATERIALS",
                                      "STRKEY#INVENTORY#EQUIP", "STRKEY#INVENTORY#ETC"};
// The fourth entry pads the array to the size of kItemTabNames: ShowTabs picks one of the two in a
// conditional expression, which needs both to have the same type.
constexpr std::array kCraftTabNames = {"STRKEY#INVENTORY#MATERIALS", "STRKEY#CREATEEQUIP", "STRKEY#MIXEQUIP", ""};

// Blueprints come first, then everything by its number. The upgrader leads the equipment, and of equal pieces the
// better one comes first.
void SortForInventory(List<Shared<MyItem>>& items, const StaticTables& tables) {
    // The keys compare in turn, and false sorts before true, so blueprints lead. Grades count
    // negated: of two pieces with the same number, grade 5 gives -5 and precedes grade 3 with -3.
    // The sort is stable, so items with equal keys keep the order in which they came.
    std::ranges::stable_sort(items, {}, [&tables](const Shared<MyItem>& item) {
        const int id = item->id_lut_item;
        return std::tuple(!item->IsBluePrint(tables), Equipment::IsUpgrader(*item) ? Goods::kFirstEquipment - 1 : id,
                          Goods::IsEquipment(id) ? -item->GetEquipGrade(tables) : 0);
    });
}
}  // namespace

void UIInventory::Init() {
    Utills::AddButtonEvent(btnBack, [this] { GM()->OnBack(); });
    for (int i = 0; i < arrBtnPage.Count(); ++i)
        Utills::AddButtonEvent(arrBtnPage[i]->GetBtn(), [this, i] { OnRadioButtonPage(EInventoryPage(i)); });
    TabRow::Bind(arrBtnTap, [this](int i) { OnRadioButtonTap(EInventoryTap(i)); });

    SetPageAndTap(EInventoryPage::inven, EInventoryTap::all);
    subUIinven->Init(this);
    subUICraft->Init(this);
    subUICraftEquipMake->Init();
    subUICraftEquipMix->Init();
    canvasGroup->alpha = 0;
    InitLocalizing();
}

// Names the two pages. All other fixed labels are text keys in their layouts, and follow the language by themselves.
void UIInventory::InitLocalizing() {
    arrTxtPage[0]->text = Localized("STRKEY#INVENTORY#MIDDLEINVENTORY");
    arrTxtPage[1]->text = Localized("STRKEY#INVENTORY#MIDDLECRAFT");
}

void UIInventory::SetPageAndTap(EInventoryPage page, EInventoryTap tab) {
    eInvenPage = page;
    eInvenTap = tab;
}

void UIInventory::SetInvenList(const List<Shared<MyItem>>& items) {
    const Ref<WWWServer> tables = WWWS();
    const auto listOf = [this](EInventoryTap tab) -> auto& { return listInvenMyItem[static_cast<size_t>(tab)]; };
    listInvenMyItem = {};
    for (const Shared<MyItem>& item : items) {
        const Shared<LUTItem> row = tables->GetLUTItem(item->id_lut_item);
        // Without a row in the tables, or with a count below 1, an item appears in no tab.
        if (!row || item->item_num < 1) continue;
        listOf(EInventoryTap::all).push_back(item);
        // Types count from 1: type 1 reads entry 0, inven_equip, and type 3 reads entry 2, etc. An
        // item of another type is listed only under `all`.
        if (row->item_type >= 1 && row->item_type <= std::ssize(kTabOfItemType))
            listOf(kTabOfItemType[row->item_type - 1]).push_back(item);
    }
    SortForInventory(listOf(EInventoryTap::all), *tables);
    SortForInventory(listOf(EInventoryTap::inven_equip), *tables);
}

void UIInventory::SetCraftList() {
    listCraft = {};
    for (const auto& [id, recipe] : WWWS()->dicLUTItemMix)
        if (const Shared<LUTItem> product = WWWS()->GetLUTItem(recipe->id_lut_item);
            product && EItemType{product->item_type} == EItemType::material)
            listCraft[0].push_back(recipe);
}

void UIInventory::ResetInventory() {
    subUIinven->ResetSubInventory();
    subUIinven->ShowInvenSituation();
    // Passing the current page keeps the current tab, since only a change of page goes back to the
    // first one.
    OnRadioButtonPage(eInvenPage);
    CheckInventoryNewMark();
}

void UIInventory::RefreshInventory() {
    // These three are read before the reset, which builds the cells and the selection anew. The
    // shared pointer keeps the item even if the lists no longer hold it.
    const Shared<MyItem> selected = subUIinven->SelectedItem();
    const Vec2 scrolled = subUIinven->scrollrect->content->at;
    const int crafts = subUICraft->objSlider->Active() ? 1 : subUICraft->nCraftCount;  // After a craft it begins anew.
    ResetInventory();
    if (!GM()->IsOpen(this)) return;
    subUIinven->SelectAgain(selected, scrolled);
    subUICraft->SetCount(crafts);
}

bool UIInventory::CheckInventoryNewMark() {
    const bool anyNew = std::ranges::any_of(PublicFunc::instance()->listMyItem, [](const Shared<MyItem>& item) {
        return item->bNew && item->item_num > 0;  // What has been used up isn't listed.
    });
    GM()->uiMain->m_btn_inventory->object->Get<UIButton>()->newMark->SetActive(anyNew);
    arrBtnPage[0]->newMark->SetActive(anyNew);
    return anyNew;
}

void UIInventory::OnRadioButtonPage(EInventoryPage page) {
    TabRow::ChooseButton(arrBtnPage, static_cast<int>(page));
    if (page != eInvenPage) {
        subUIinven->ResetSubInventory();
        // Must precede OnRadioButtonTap, which reads the page. `all` and craft_mat are both 0, so
        // this means the first tab on either page.
        SetPageAndTap(page, EInventoryTap::all);
    }
    OnRadioButtonTap(eInvenTap);
    GM()->ShowEquipCraftNewMark();
}

void UIInventory::OnRadioButtonTap(EInventoryTap tab) {
    TabRow::Choose(arrBtnTap, static_cast<int>(tab));
    eInvenTap = tab;
    if (eInvenPage == EInventoryPage::inven) subUIinven->ChangeTap();
    // The pages are also filled while the inventory is closed, as after each reward.
    if (Crafts(EInventoryTap::craft_make) && GM()->IsOpen(this) && GM()->homeNotice) {
        PublicFunc::instance()->SetEquipCraftNewMark(GM()->homeNotice->list_equip_craft_notice);
        GM()->ShowEquipCraftNewMark();
    }
    // inven_equip and craft_mix are both 2, so the tab alone can't tell the pages apart;
    // Crafts(tab) is true here only on the craft page. There CreateScrollView resets the mix
    // itself.
    if (tab == EInventoryTap::inven_equip && !Crafts(tab)) subUICraftEquipMix->ResetMix();
    CreateScrollView();
    FitGrids();
}

void UIInventory::CreateScrollView() {
    ShowTabs();
    subUIinven->object->SetActive(eInvenPage == EInventoryPage::inven);
    subUICraft->object->SetActive(Crafts(EInventoryTap::craft_mat));
    subUICraftEquipMake->object->SetActive(Crafts(EInventoryTap::craft_make));
    subUICraftEquipMix->object->SetActive(Crafts(EInventoryTap::craft_mix));

    if (eInvenPage == EInventoryPage::inven) subUIinven->CreateScrollview(eInvenTap);
    if (Crafts(EInventoryTap::craft_mat)) subUICraft->CreateScrollview(eInvenTap);
    if (Crafts(EInventoryTap::craft_mix)) subUICraftEquipMix->ResetMix();
    // These slots come from the server, so the page is already shown when they arrive; a failure
    // is passed on to the page too.
    if (Crafts(EInventoryTap::craft_make))
        WWWS()->ReqEquipCreate(
            IfAlive(this, [this](ReqEquipCreateOutput& slots) { subUICraftEquipMake->CreateScrollView(slots); }),
            IfAlive(this, [this](const DefaultMsg&) { subUICraftEquipMake->TellThatNoListCame(); }));
}

void UIInventory::ShowTabs() {
    const bool crafts = eInvenPage == EInventoryPage::craft;
    const bool equipmentKnown = GM()->home && GM()->home->is_menu_equip == 1;
    // The item page has 4 tabs. The craft page has 3 when is_menu_equip is 1, and otherwise, or
    // while `home` is null, only the first.
    const size_t shown = !crafts ? 4 : equipmentKnown ? 3 : 1;
    for (size_t i = 0; i < arrBtnTap.size(); ++i) {
        arrBtnTap[i]->object->SetActive(i < shown);
        // Hidden tabs get a text too, and at() throws beyond the fourth name, so there may be at
        // most four buttons.
        arrTxtTap[i]->text = Localized((crafts ? kCraftTabNames : kItemTabNames).at(i));
    }
}

void UIInventory::FitGrids() {
    for (const Ref<GridViewCellFit>& grid : object->GetAllInChildren<GridViewCellFit>(Hidden::Include))
        grid->InitScrollview();
}

void UIInventory::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    PlayOpening({EUiAnimation::main_hide, EUiAnimation::inventory_show});
}

void UIInventory::ClosePopAnimation(Action action) {
    // Comes before the closing animation, so that no craft runs on while the screen closes.
    subUICraft->StopCraft();
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::inventory_hide, EUiAnimation::main_show});
}
