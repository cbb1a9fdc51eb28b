/*
 * Changes which pieces sit in which part, first in the local records and then on the server. Each
 * change is a step built from TakeOff and PutOn, which keep the item's own place and the formation
 * in PartsManager in line. RefitAhead notes the step together with its undo, runs it and returns
 * two answers, which the caller hands to the server request. After a step or an undo, ShowRefitted
 * brings the numbers and the panels up to date. The lookups of row, grade and slot work on the
 * same shared items.
 */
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
#include "ship/ChangesAhead.h"
#include "ship/PartsManager.h"

namespace {

// Grades 1 to 4 use entries 0 to 3, so the two lowest grades share a frame.
constexpr std::array kFramesByGrade = {"item-common", "item-common", "item-rare", "item-epic"};

// The part's id is read before the item's own TakeOff can change it. For a spare piece it is 0 and
// the formation is left alone, so PutOn may call this for a piece that sits nowhere.
void TakeOff(MyItem& item) {
    const int id_parts = item.id_parts;
    item.TakeOff();
    if (id_parts != 0) PartsManager::instance()->FormationEquipRemove(id_parts, item.id_item);
}

// What was in the slot before goes back to the player's things. A piece that she no longer has is left alone, and so is
// one for a part that has gone into the hold.
void PutOn(const Shared<MyItem>& item, int id_parts, int slot) {
    const Ref<PublicFunc> inventory = PublicFunc::instance();
    const Ref<PartsManager> ships = PartsManager::instance();
    const auto part = std::ranges::find(ships->listReqPartsMyShip, id_parts, &Parts::id_parts);
    const bool onShip = part != ships->listReqPartsMyShip.end() && ships->IsInFormation(**part);
    // An undo replays an older state, so the piece or the part may have gone since. Leaving here,
    // before anything is taken off, keeps the slot's present piece in place.
    if (!onShip || !inventory->listMyItem.Contains(item)) return;
    // Both ends are cleared before the new place is written: the piece that holds the slot, and
    // the new piece's old place if it comes from another part.
    if (const Shared<MyItem> before = inventory->GetMyEquipItem(id_parts, slot)) TakeOff(*before);
    TakeOff(*item);
    item->id_parts = id_parts;
    item->equip_order = slot;
    ships->FormationEquipAdd(id_parts, item->id_item, slot);
}

// Which pieces are fitted, and where.
struct Fitted {
    // The place is copied, because the item is shared and its own id_parts and equip_order change
    // with the next refit.
    Shared<MyItem> item;
    int id_parts, slot;
};
List<Fitted> AllFitted() {
    List<Fitted> all;
    for (const Shared<MyItem>& item : PublicFunc::instance()->listMyItem)
        if (item->id_parts != 0) all.push_back({item, item->id_parts, item->equip_order});
    return all;
}
// Everything comes off first, so that a piece fitted since then doesn't stay in a slot that was
// empty before. If A was in slot 1 and B has since gone into slot 2, both come off and only A
// returns.
void Restore(const List<Fitted>& before) {
    for (const Fitted& now : AllFitted()) TakeOff(*now.item);
    for (const Fitted& piece : before) PutOn(piece.item, piece.id_parts, piece.slot);
}

// Works out the numbers of all parts anew, and shows them.
void ShowRefitted() {
    PublicFunc::instance()->RefreshMyItem();
    const Ref<GameManager> game = GameManager::instance();
    const Ref<PartsManager> ships = game->PM();
    const Ref<PartsController> part = game->uiPartsSideInfo->partsController;
    if (ships->bEquipMode) game->uiEquip->ResetMyEquip();
    game->uiPartsSideInfo->SetParts(part, true);

    // Only a power part goes on to the check of the supply and its effect; without a selected part
    // the work ends here as well.
    if (!part || part->kind_parts != POWER_system) return;
    ships->myShip->CheckPowerSuplyEquip(true);
    ships->ShowEffectPowerSuply(*part);
}

// The refused change belongs to a formation that is no longer in force.
void FetchFormations() {
    WWWServer::instance()->ReqFormationNew([](ReqFormationNewOutput& reply) {
        PartsManager::instance()->SetForamtionInfo(reply.arr_formation);
        PublicFunc::instance()->RefreshFormationMyEquipItem();
    });
}

// Pieces move from part to part, so all their changes that are on their way build on each other.
ChangesAhead refitsAhead;
constexpr int kAllParts = 0;

// Makes a change at once, and returns what to do with the server's answer.
ChangesAhead::Answers RefitAhead(const Action& change) {
    // The formation is remembered as it was when the change was made. The step and its undo both
    // compare it with the current one when they run, and fetch the formations instead of touching
    // the wrong one.
    const int formation = WWWServer::instance()->nx_basic->current_formation;
    const auto show = [=](const Action& step) {
        return IfAlive(GameManager::instance().Get(), [=] {
            if (formation != WWWServer::instance()->nx_basic->current_formation) return FetchFormations();
            step();
            ShowRefitted();
        });
    };
    const Action refit = show(change);
    // AllFitted runs while the arguments for Note are built, so the undo holds the state before
    // the change. With refit() called any earlier, it would restore the changed state.
    const ChangesAhead::Answers answers =
        refitsAhead.Note(kAllParts, refit, show([before = AllFitted()] { Restore(before); }));
    refit();
    return answers;
}

// The server's callbacks pass a reply, while the answers take nothing; this drops the reply,
// whatever its type.
auto OnReply(const Action& answer) {
    return [answer](const auto&) { answer(); };
}

}  // namespace

Shared<LUTEquip> Equipment::RowOf(const MyItem& item) {
    const Shared<LUTEquip>* row = WWWServer::instance()->dicLUTEquip.Find(item.id_lut_item);
    return row ? *row : nullptr;
}

// Upgraders count as the best grade without a look at the tables. A piece without a row gets 0,
// which FrameOf raises to 1.
int Equipment::GradeOf(MyItem& item) {
    if (IsUpgrader(item)) return kBestGrade;
    const Shared<LUTEquip> row = RowOf(item);
    return row ? item.GetEquipGrade(*row) : 0;
}

// Upgraders are asked for by name, so they are listed whether or not they have a row.
List<Shared<MyItem>> Equipment::Spare() {
    return PublicFunc::instance()->GetMyItemList(
        [](const MyItem& item) { return item.id_parts == 0 && (IsUpgrader(item) || RowOf(item)); });
}

// A null sprite hides the image, and a null image is skipped, so a caller can ask for one badge
// alone.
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

// Slot 3 reads entry 2. A number outside the list gives null, just as an empty slot does.
Shared<MyItem> Equipment::InSlot(const PartsController& part, int slot) {
    const List<Shared<MyItem>>& slots = part.dataParts->arr_my_item;
    return slot >= 1 && slot <= slots.Count() ? slots[static_cast<size_t>(slot - 1)] : nullptr;
}

// The step keeps the part's id and not the controller, because refitsAhead may hold it for longer
// than this call lasts.
void Equipment::PutIn(PartsController& part, const Shared<MyItem>& item, int slot) {
    const int id_parts = part.dataParts->id_parts;
    const ChangesAhead::Answers answers = RefitAhead([=] { PutOn(item, id_parts, slot); });
    WWWServer::instance()->DoEquipAddParts(item->id_item, id_parts, slot, OnReply(answers.accepted),
                                           OnReply(answers.refused));
}

void Equipment::Change(PartsController& part, const Shared<MyItem>& item, int slot) {
    // Asked before the refit, after which the slot would be taken. The local step is the same
    // either way, since PutOn clears the slot itself; only the server request differs.
    if (!InSlot(part, slot)) return PutIn(part, item, slot);
    const int id_parts = part.dataParts->id_parts;
    const ChangesAhead::Answers answers = RefitAhead([=] { PutOn(item, id_parts, slot); });
    WWWServer::instance()->DoEquipChangeParts(item->id_item, id_parts, slot, OnReply(answers.accepted),
                                              OnReply(answers.refused));
}

void Equipment::TakeOut(PartsController& part, const Shared<MyItem>& item) {
    const int id_parts = part.dataParts->id_parts;
    const ChangesAhead::Answers answers = RefitAhead([=] { TakeOff(*item); });
    // The part's id comes before the item's here, the other way round than in the requests for
    // adding and changing.
    WWWServer::instance()->DoEquipRemoveParts(id_parts, item->id_item, OnReply(answers.accepted),
                                              OnReply(answers.refused));
}

void Equipment::TakeAllOut(PartsController& part) {
    const int id_parts = part.dataParts->id_parts;
    const ChangesAhead::Answers answers = RefitAhead([id_parts] {
        // AllFitted returns a list of its own, so pieces can be taken off during the loop. Each
        // item's own record is cleared here, and the formation is then cleared for the part as a
        // whole.
        for (const Fitted& piece : AllFitted())
            if (piece.id_parts == id_parts) TakeOff(*piece.item);
        PartsManager::instance()->FormationEquipAllRemove(id_parts);
    });
    WWWServer::instance()->DoEquipAllRemoveParts(id_parts, OnReply(answers.accepted), OnReply(answers.refused));
}
