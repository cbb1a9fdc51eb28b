/*
 * Shows the player's colonies and moves interceptors from the hangar to guard them. SetMyColony
 * fills the slots and selects one; OnClickMyColony then draws its facts and starts a fresh draft
 * from the colony's record and the hangar. Taps on the lists change only the draft, and SendGuard
 * sends the difference to the server. Only an accepted change reaches the real records and the
 * sector view, and either answer ends in selecting the colony anew, which drops whatever was left
 * of the draft.
 */
#include "map/colonies/UIColonyPanel.h"

#include "cells/Hangar.h"
#include "cells/ScrollViewItem.h"
#include "core/IfAlive.h"
#include "core/Utills.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "map/ObjectNames.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/colonies/UIMyColony.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/CraftFields.h"
#include "shared/replies/SectorReplies.h"
#include "ship/FitPicture.h"
#include "ship/PartsManager.h"

template struct Registered<UIColonyPanel>;

namespace {

// A craft takes the room of its first level, whatever its own is.
int RoomOfCraft(int kind) {
    const auto row = WWWServer::instance()->GetLUTItct(kind, 1);
    // A kind without a row takes no room, so it does not block the rest.
    return row ? row->population_itct : 0;
}

int64_t RoomOfAllCraft(ColonyItct& craft) {
    int64_t room = 0;
    // Widened before the multiplication, so that large counts do not overflow. Three craft of room
    // 2 and one of room 5 make 11.
    for (const int kind : kBuiltCraft) room += int64_t{CraftCountOf(craft, kind)} * RoomOfCraft(kind);
    return room;
}

}  // namespace

UIColonyPanel::UIColonyPanel() = default;

void UIColonyPanel::Init() {
    ShowPage(objPageInfo);
    Utills::AddButtonEvent(btnBack, [this] { OnBack(); });
    Utills::AddButtonEvent(btnDeploy, [this] { OnDeploy(); });
    Utills::AddButtonEvent(btnConfirm, [this] { OnConfirm(); });
    // Cancelling selects the same colony again. That returns to the facts and rebuilds the draft
    // from the records, so the moved craft go back.
    Utills::AddButtonEvent(btnCancel, [this] { OnClickMyColony(selectidx); });
    Utills::AddButtonEvent(btnGiveUp, [this] { OnGiveUp(); });
    // The number of buttons collected so far is the index of the next slot, so the list must start
    // empty and each handler must be made before its button is added.
    arrBtnMyColony.clear();
    for (const Ref<UIMyColony>& slot : arrMyColony) {
        Utills::AddButtonEvent(slot->object->Get<Button>(),
                               [this, idx = arrBtnMyColony.Count()] { OnClickMyColony(idx); });
        arrBtnMyColony.push_back(slot->object->Get<Button>());
    }
}

void UIColonyPanel::SetMyColony(const ReqMyColonyOutput& output) {
    colonyOutput = Make<ReqMyColonyOutput>(output);
    const List<Shared<MyColony>>& colonies = colonyOutput->arr_my_colony;
    const Shared<SectorObject>& onMap = STM()->selectSectorObj;
    // The first colony is the choice unless the map's target is one of the player's colonies.
    selectidx = 0;
    for (int idx = 0; idx < arrMyColony.Count(); ++idx) {
        const Shared<MyColony> colony = idx < colonies.Count() ? colonies[idx] : nullptr;
        // Slots beyond the last colony get none, so that they do not keep an old one.
        arrMyColony[idx]->Init(colony);
        if (colony && onMap && colony->id_colony == onMap->id_object) selectidx = idx;
    }
    OnClickMyColony(selectidx);
}

void UIColonyPanel::OnClickMyColony(int idx) {
    const UIMyColony& slot = *arrMyColony[idx];
    // A slot without a colony changes nothing, not even the selection. This also covers a player
    // who has no colony at all.
    if (!slot.colonyData) return;
    selectidx = idx;
    selectConlonyId = slot.colonyData->id_colony;
    // The selected button is switched off, which marks it and keeps a second tap from throwing the
    // draft away.
    for (int i = 0; i < arrBtnMyColony.Count(); ++i) arrBtnMyColony[i]->interactable = i != idx;
    ShowPicture(slot);
    ShowFacts(slot);
    ShowPage(objPageInfo);
    SetColonyItct(slot.colonyData->arr_colony_itct);
}

void UIColonyPanel::ShowPage(const Ref<Object>& page) {
    objPageInfo->SetActive(page == objPageInfo);
    objPageItct->SetActive(page == objPageItct);
}

void UIColonyPanel::ShowPicture(const UIMyColony& slot) {
    Vec2 size(0);
    // Back to full size before the parts are built, or the scale for the last colony would still
    // apply while this one is measured.
    rectColonyIcon->object->SetLocalScale(1);
    PM()->Create2DShipParts(slot.colonyData->arr_parts, rectColonyIcon->object, list2DParts, size.x, size.y, true, 0,
                            0);
    rectColonyIcon->object->SetLocalScale(ScaleToFit(size, *rectColonyIcon, 1));
}

void UIColonyPanel::ShowFacts(const UIMyColony& slot) {
    const MyColony& colony = *slot.colonyData;
    const ColonyKind& kind = ColonyKindOf(colony.colony_type);
    txtColonyName->text = Format("Lv.{0} {1}", colony.colony_level, Localized(kind.name));
    txtValuePd->text = slot.GetProduct();
    txtValueDp->text = slot.GetDps();
    txtValueHp->text = slot.GetHp();
    imgIconPd->sprite = RESM()->GetSprite(kind.icon);
    txtDescript->text = Format(Localized("STRKEY#COLONYMANAGEMENT#DESCRIPTION#PRODUCT"), slot.GetFillTime(),
                               Utills::GetComma1000(colony.strg_num), Localized(kind.resource));
}

// Three records work together: strgItct is a draft of the hangar, colonyItct a draft of the guard,
// and arrTempColonyItct the guard as the server knows it. The last is shared with the colony's
// data and not copied, and it must exist, since the draft is copied from it.
void UIColonyPanel::SetColonyItct(Shared<ColonyItct> arr_colony_itct) {
    const StrgItct hangar = PM()->strgItct ? *PM()->strgItct : StrgItct{};
    strgItct = Make<ColonyItct>();
    for (const int kind : kBuiltCraft) {
        CraftCountOf(*strgItct, kind) = CraftCountOf(hangar, kind);
        CraftLevelOf(*strgItct, kind) = MyCraftLevel(kind);
    }
    arrTempColonyItct = std::move(arr_colony_itct);
    colonyItct = Make<ColonyItct>(*arrTempColonyItct);
    RefreshScrollView();
}

void UIColonyPanel::RefreshScrollView() {
    // All three counters show the room taken against the room of the player's hangar, which limits
    // a colony too.
    const auto counter = [](const char* key, ColonyItct& craft) {
        return Concat(Localized(key), RoomOfAllCraft(craft), " / ", Hangar::OfPlayer().room);
    };
    txtColonyInfoCount->text = counter("STRKEY#COLONYMANAGEMENT#DEPLOYEDITCT", *colonyItct);
    txtColonyDeployCount->text = counter("STRKEY#COLONYMANAGEMENT#DEPLOY#INCOLONY", *colonyItct);
    txtGarageCount->text = counter("STRKEY#COLONYMANAGEMENT#DEPLOY#INGARAGE", *strgItct);
    // The information page and the deploy page list the same draft with the same handler, which
    // ignores taps while the information page is open.
    FillCraftList(objListItctColonyInfo, *colonyItct, &UIColonyPanel::SectBatchedItct);
    FillCraftList(objListItctColonyDeploy, *colonyItct, &UIColonyPanel::SectBatchedItct);
    FillCraftList(objListItctGabage, *strgItct, &UIColonyPanel::SectBatchItct);
}

void UIColonyPanel::FillCraftList(const Ref<ScrollViewItem>& pattern, ColonyItct& craft,
                                  void (UIColonyPanel::*tapped)(int)) {
    List<int> kinds;
    for (const int kind : kBuiltCraft)
        if (CraftCountOf(craft, kind) > 0) kinds.push_back(kind);
    FillRows(pattern, kinds, [&](ScrollViewItem& cell, int kind) {
        // Copies its values, because the tap comes long after this call has ended.
        const auto onTap = [this, tapped, kind] { (this->*tapped)(kind); };
        const int level = std::max(1, CraftLevelOf(craft, kind));
        if (pattern == objListItctGabage) cell.SetColonyBatch(kind, level, onTap);
        else cell.SetColonyBatched(kind, level, onTap);
        cell.SetItctQueueCount(CraftCountOf(craft, kind));
    });
    pattern->object->Parent()->Find("txtEmpty")->SetActive(kinds.empty());
}

// Moves one craft per tap from the hangar's draft to the colony's. With room for 20 and 18 taken,
// a craft of 2 still fits, while one of 3 is refused with a notice.
void UIColonyPanel::SectBatchItct(int type) {
    if (!colonyItct || CraftCountOf(*strgItct, type) <= 0) return;
    // A colony holds as many craft as the player's hangar does.
    if (Hangar::OfPlayer().room < RoomOfAllCraft(*colonyItct) + RoomOfCraft(type))
        return POPM()->OpenNoticePopup(Localized("STRKEY#COLONYMANAGEMENT#NOABLEINPUTITCT"), false);
    ++CraftCountOf(*colonyItct, type);
    --CraftCountOf(*strgItct, type);
    RefreshScrollView();
}

void UIColonyPanel::SectBatchedItct(int type) {
    if (!colonyItct || objPageInfo->Active()) return;
    // Only craft added in this draft can go back. With 5 on record and 7 in the draft, two taps
    // work and the third does nothing, so the differences sent later are not negative.
    if (CraftCountOf(*colonyItct, type) <= CraftCountOf(*arrTempColonyItct, type)) return;
    --CraftCountOf(*colonyItct, type);
    ++CraftCountOf(*strgItct, type);
    RefreshScrollView();
}

void UIColonyPanel::OnConfirm() {
    POPM()->OpenBaseSelectPopup(Localized("STRKEY#COLONYMANAGEMENT#DEPLOY#CONFIRM#CAUTION"),
                                IfAlive(this, &UIColonyPanel::SendGuard), {}, EButtonTone::Spends);
}

void UIColonyPanel::SendGuard() {
    if (!colonyItct) return;
    ShowPage(objPageInfo);
    // What the draft adds to the record: 7 against 5 gives 2. It reads both records at the moment
    // it is called, so its result falls to 0 once the record has been overwritten.
    const auto more = [this](int kind) {
        return CraftCountOf(*colonyItct, kind) - CraftCountOf(*arrTempColonyItct, kind);
    };
    // Fills the slot from its record and selects it again, which also starts a new draft. After a
    // refusal the record is unchanged, so the craft appear back in the hangar.
    const auto showRecords = [this] {
        arrMyColony[selectidx]->Init(arrMyColony[selectidx]->colonyData);
        OnClickMyColony(selectidx);
    };
    const auto arrived = [this, more, showRecords](ReqColonyItctOutput&) {
        NewItctYou shown;
        // The hangar must pay before the record takes over the draft, because the difference would
        // be 0 afterwards. The record is overwritten in place, so the colony's data, which shares
        // it, shows the new guard too.
        for (const int kind : kBuiltCraft) {
            CraftCountOf(shown, kind) = CraftCountOf(*colonyItct, kind);
            CraftLevelOf(shown, kind) = CraftLevelOf(*colonyItct, kind);
            if (PM()->strgItct) CraftCountOf(*PM()->strgItct, kind) -= more(kind);
        }
        *arrTempColonyItct = *colonyItct;
        GM()->uiSector->ShowColonyGuard(selectConlonyId, shown);
        showRecords();
    };
    // Sends the differences and not the new totals.
    WWWS()->DoColonyItctChange(selectConlonyId, more(1), more(2), more(3), IfAlive(this, arrived),
                               IfAlive(this, [showRecords](const DefaultMsg&) { showRecords(); }));
}

void UIColonyPanel::OnGiveUp() {
    // Keeps the id of the colony that the question was about. The panel may close while the
    // question or the request is open, so both callbacks are bound to its life.
    const auto giveUp = [this, id = selectConlonyId] {
        WWWS()->DoColonyWithdraw(id, IfAlive(this, &UIColonyPanel::WithdrawColonyEnd));
    };
    POPM()->OpenBaseSelectPopup(Localized("STRKEY#GIVEUPCOLONY"), IfAlive(this, giveUp), {}, EButtonTone::Destroys);
}

void UIColonyPanel::WithdrawColonyEnd(ReqColonyOutput& output) {
    // The sector view deals with the withdrawal first, then the panel is opened again.
    GM()->uiSector->WithdrawColonyEnd(output);
    GM()->OpenMyColony();
}

// It may be refused, so the colony stays selected until the panel closes.
void UIColonyPanel::OnBack() { GM()->OnBack(); }

// The screen around the panel stays as the clips leave it, so the panel stack's own set-up is not kept.
void UIColonyPanel::OpenPopAnimation(Action) {
    UIBase::OpenPopAnimation({});
    // Remembers where the panel was opened from, so that closing brings back the same screen that
    // the opening clip hid.
    bFromShowMain = !GM()->IsOpen(GM()->uiSector);
    PlayOpening({bFromShowMain ? EUiAnimation::main_hide : EUiAnimation::sector_hide_colonymanage,
                 EUiAnimation::mycolony_show});
}

void UIColonyPanel::ClosePopAnimation(Action action) {
    UIBase::ClosePopAnimation(std::move(action));
    // Cleared only here and not in OnBack, where the panel may yet stay open with its colony.
    selectConlonyId = 0;
    PlayClosing({EUiAnimation::mycolony_hide,
                 bFromShowMain ? EUiAnimation::main_show : EUiAnimation::sector_show_colonymanage});
}
