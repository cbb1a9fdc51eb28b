/*
 * Keeps count of the cards that lie open in a draw. InitBpSet comes first and makes them
 * transparent and locked; SetItem then hands out the items with a callback, through which each
 * turned card raises opencnt. The last one swaps the skip button for the back button.
 */
#include "market/picks/SubUIBPPick.h"

#include "core/Utills.h"
#include "game/GameManager.h"
#include "market/picks/ListBPPick.h"

template struct Registered<SubUIBPPick>;

static constexpr float kSecondsBetweenCards = 0.1f;

void SubUIBPPick::InitBpSet() {
    Utills::AddButtonEvent(btnBack, [] { GameManager::instance()->OnBack(); });
    Utills::AddButtonEvent(btnSkip, [this] { OnSkip(); });
    ShowButtons(false);
    for (const Ref<ListBPPick>& card : listBp) {
        card->canvasGroup->alpha = 0;
        card->btnOpen->interactable = true;
    }
    bEndGacha11OpenAnimation = false;
}

void SubUIBPPick::SetItem(const List<int>& arr_lut_item) {
    opencnt = 0;
    // With 5 items and 11 cards maxcnt is 5; the other 6 cards are hidden and aren't waited for.
    maxcnt = std::min(arr_lut_item.Count(), listBp.Count());
    for (int i = 0; i < listBp.Count(); ++i) {
        listBp[i]->object->SetActive(i < maxcnt);
        if (i < maxcnt) listBp[i]->SetListBpPick(arr_lut_item[i], [this] { FlipOpenCallBack(); });
    }
}

void SubUIBPPick::FlipOpenCallBack() {
    if (++opencnt == maxcnt) ShowButtons(true);
}

void SubUIBPPick::ShowButtons(bool allOpen) {
    btnBack->object->SetActive(allOpen);
    btnSkip->object->SetActive(!allOpen);
}

Routine SubUIBPPick::CoSkip() {
    for (int i = 0; i < maxcnt; ++i) {
        // A card that the player has turned meanwhile costs no pause.
        if (!listBp[i]->btnOpen->interactable) continue;
        listBp[i]->OnFlipCard();
        co_await Seconds{kSecondsBetweenCards};
    }
}
