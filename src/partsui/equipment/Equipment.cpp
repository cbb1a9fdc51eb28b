#include "partsui/equipment/Equipment.h"

#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsSideInfo.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "resources/ResManager.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"

namespace {

constexpr std::array kFramesByGrade = {"item-common", "item-common", "item-rare", "item-epic"};

// A piece goes into a slot of a part, or comes out of it.
struct Refit {
    Shared<MyItem> item;
    int slot;
    bool goesIn;
};

// A piece that has moved on meanwhile, or whose slot is taken, is left alone.
void ApplyRefit(int id_parts, const Refit& refit) {
    const Ref<PublicFunc> inventory = PublicFunc::instance();
    MyItem& item = *refit.item;
    if (refit.goesIn) {
        if (item.id_parts != 0 || !inventory->listMyItem.Contains(refit.item)) return;
        if (inventory->GetMyEquipItem(id_parts, refit.slot)) return;
        item.id_parts = id_parts;
        item.equip_order = refit.slot;
        PartsManager::instance()->FormationEquipAdd(id_parts, item.id_item, refit.slot);
    } else if (item.id_parts == id_parts) {
        item.TakeOff();
        PartsManager::instance()->FormationEquipRemove(id_parts, item.id_item);
    }
}

// Works out the numbers of all parts anew, and shows them.
void ShowRefitted(const List<Refit>& refits) {
    PublicFunc::instance()->RefreshMyItem();
    const Ref<GameManager> game = GameManager::instance();
    const Ref<PartsManager> ships = game->PM();
    const Ref<PartsController> part = game->uiPartsSideInfo->partsController;
    if (ships->bEquipMode) game->uiEquip->ResetMyEquip();
    game->uiPartsSideInfo->SetParts(part, true);

    const auto supply =
        std::ranges::find(refits, ePower_supply, [](const Refit& each) { return each.item->id_lut_item; });
    if (supply == refits.end() || !part || part->kind_parts != POWER_system) return;
    const bool fitted = supply->item->id_parts == part->dataParts->id_parts;
    ships->myShip->CheckPowerSuplyEquip(fitted);
    if (fitted) ships->ShowEffectPowerSuply(*part);
    else ships->HideEffectPowerSuply(0);
}

// The refused change belongs to a formation that is no longer in force.
void FetchFormations() {
    WWWServer::instance()->ReqFormationNew([](ReqFormationNewOutput& reply) {
        PartsManager::instance()->SetForamtionInfo(reply.arr_formation);
        PublicFunc::instance()->RefreshFormationMyEquipItem();
    });
}

// Makes the changes at once, and returns what takes them back.
Refused RefitAhead(int id_parts, const List<Refit>& refits) {
    for (const Refit& refit : refits) ApplyRefit(id_parts, refit);
    ShowRefitted(refits);
    const int formation = WWWServer::instance()->nx_basic->current_formation;
    return IfAlive(GameManager::instance().Get(), [=](const DefaultMsg&) {
        if (formation != WWWServer::instance()->nx_basic->current_formation) return FetchFormations();
        for (auto refit = refits.rbegin(); refit != refits.rend(); ++refit)
            ApplyRefit(id_parts, {refit->item, refit->slot, !refit->goesIn});
        ShowRefitted(refits);
    });
}

}  // namespace

Shared<LUTEquip> Equipment::RowOf(const MyItem& item) {
    const Shared<LUTEquip>* row = WWWServer::instance()->dicLUTEquip.Find(item.id_lut_item);
    return row ? *row : nullptr;
}

int Equipment::GradeOf(MyItem& item) {
    if (IsUpgrader(item)) return kBestGrade;
    const Shared<LUTEquip> row = RowOf(item);
    return row ? item.GetEquipGrade(*row) : 0;
}

List<Shared<MyItem>> Equipment::Spare() {
    return PublicFunc::instance()->GetMyItemList(
        [](const MyItem& item) { return item.id_parts == 0 && (IsUpgrader(item) || RowOf(item)); });
}

void Equipment::ShowBadges(MyItem& item, Ref<Image> kind, Ref<Image> rank) {
    const auto show = [](const Ref<Image>& image, const Sprite* sprite) {
        if (!image) return;
        image->sprite = sprite;
        image->object->SetActive(sprite != nullptr);
        if (sprite) image->SetNativeSize();
    };
    const Shared<LUTEquip> row = RowOf(item);
    show(kind, row ? ResManager::instance()->GetEquipKind(row->kind_equip) : nullptr);
    show(rank, ResManager::instance()->GetEquipRank(GradeOf(item)));
}

const Sprite* Equipment::FrameOf(MyItem& item) {
    return ResManager::instance()->GetSprite(
        kFramesByGrade[static_cast<size_t>(Clamp(GradeOf(item), 1, kBestGrade) - 1)]);
}

Shared<MyItem> Equipment::InSlot(const PartsController& part, int slot) {
    const List<Shared<MyItem>>& slots = part.dataParts->arr_my_item;
    return slot >= 1 && slot <= slots.Count() ? slots[static_cast<size_t>(slot - 1)] : nullptr;
}

void Equipment::PutIn(PartsController& part, const Shared<MyItem>& item, int slot) {
    const int id_parts = part.dataParts->id_parts;
    const Refused undo = RefitAhead(id_parts, {{item, slot, true}});
    WWWServer::instance()->DoEquipAddParts(item->id_item, id_parts, slot, {}, undo);
}

void Equipment::Change(PartsController& part, const Shared<MyItem>& item, int slot) {
    const Shared<MyItem> old = InSlot(part, slot);
    if (!old) return PutIn(part, item, slot);
    const int id_parts = part.dataParts->id_parts;
    const Refused undo = RefitAhead(id_parts, {{old, slot, false}, {item, slot, true}});
    WWWServer::instance()->DoEquipChangeParts(item->id_item, id_parts, slot, {}, undo);
}

void Equipment::TakeOut(PartsController& part, const Shared<MyItem>& item) {
    const int id_parts = part.dataParts->id_parts;
    const Refused undo = RefitAhead(id_parts, {{item, item->equip_order, false}});
    WWWServer::instance()->DoEquipRemoveParts(id_parts, item->id_item, {}, undo);
}

void Equipment::TakeAllOut(PartsController& part) {
    const int id_parts = part.dataParts->id_parts;
    List<Refit> refits;
    for (const Shared<MyItem>& item : part.dataParts->arr_my_item)
        if (item) refits.push_back({item, item->equip_order, false});
    PartsManager::instance()->FormationEquipAllRemove(id_parts);
    const Refused undo = RefitAhead(id_parts, refits);
    WWWServer::instance()->DoEquipAllRemoveParts(id_parts, {}, undo);
}
