/*
 * Runs the notice drawer by keeping records and cards apart. The setters for missions and for
 * server notices change only records and can raise bRefModalPopScrollView; the next fixed step
 * then refills the cards from them, reusing those it has. ForcedOpenClose likewise records only a
 * wish, which AutoOpenModal compares with bOpen in each fixed step before it starts a slide. What
 * needs a finished layout comes later: RevealUnseen scrolls to news in OnFrame, and OnLateFrame
 * fits the frame to its cards.
 */
#include "popups/drawer/ModalPopScrollView.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/storage/Preferences.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "map/UISector.h"
#include "map/colonies/ColonyPdShip.h"
#include "missions/BlackBoxManager.h"
#include "popups/PopupManager.h"
#include "popups/drawer/Modalpop.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<ModalPopScrollView>;

static constexpr float kOpenX = -321, kClosedX = 0;
static constexpr float kStillClosed = -5, kStillOpen = -315;
static constexpr float kDrawerSlideSeconds = 0.3f;
static constexpr const char* kLeftOpenKey = "OPENMODALPOP";
static constexpr float kAlphaPerUnit = 0.01f;
// Heights of the frame; its middle and its lowest edge count from the foot of the drawer.
static constexpr float kDrawerLeast = 124, kDrawerMost = 359, kDrawerRims = 20, kDrawerHandle = 211, kDrawerFoot = 128;

// Goals that follow each other share a card: 0 for all others.
static int ChainOf(int goal) {
    if (goal >= 6 && goal <= 8) return 1;
    if (goal >= 95 && goal <= 102) return 2;
    return goal >= 103 && goal <= 110 ? 3 : 0;
}

void ModalPopScrollView::OnCreate() {
    // Without a stored choice the drawer counts as left open.
    isLeftOpen = Preferences::GetInt(kLeftOpenKey, 1) != 0;
    for (const Ref<Button>& arrow : {btnArrow, Ref<Button>(btnArrowNotch)})
        Utills::AddButtonEvent(arrow, [this] { OnArrow(); });
}

// Adds a record for each goal of an unfinished mission that has none yet, then drops those whose
// mission is complete. Existing records are kept, so a goal is announced as news only once.
void ModalPopScrollView::SetModalPopScrollViewQuestOnly() {
    const Ref<BlackBoxManager> missions = BlackBoxManager::instance();
    const auto isKnown = [this](int goal) {
        return std::any_of(listQuestModal.begin(), listQuestModal.end(),
                           [&](const auto& card) { return card->id_lut_modal == goal; });
    };
    for (const auto& mission : missions->arrBlackBox) {
        if (mission->is_complete != 0) continue;
        for (const auto& goal : mission->arr_black_box_goal) {
            if (isKnown(goal->id_lut_black_box_goal)) continue;
            const auto card = Make<QuestModal>();
            card->id_modal = listQuestModal.Count() + 1;
            card->id_lut_black_box = mission->id_lut_black_box;
            card->id_lut_modal = goal->id_lut_black_box_goal;
            // False during the first call, so goals found then are not news; goals added by later
            // calls are.
            card->bOpenAnimation = knowsMissions;
            listQuestModal.push_back(card);
        }
    }
    knowsMissions = true;
    // A record whose mission cannot be found stays.
    std::erase_if(listQuestModal, [&](const auto& card) {
        const auto mission = missions->GetBlackBox(card->id_lut_black_box);
        return mission && mission->is_complete == 1;
    });
    bRefModalPopScrollView = true;
}

void ModalPopScrollView::SetModalPopScrollViewServerOnly(const List<Shared<ServerModal>>& notices) {
    // Stored in reverse because ShowServerNotices puts each card on top of the last: notices A, B,
    // C are stored as C, B, A and read A, B, C from the top.
    listServerModal.assign(notices.rbegin(), notices.rend());
    if (!notices.empty()) bRefModalPopScrollView = true;
}

// Frees all cards, hands them out again to the current records and hides the ones left over.
void ModalPopScrollView::ResetModalPopScrollView() {
    bRefModalPopScrollView = false;
    wasRefilled = true;
    for (const auto& card : listModalPop) {
        card->ResetModal();
        card->bUsed = false;
    }
    const int knownRewards = listComQuestModal.Count();
    GetCompleteQuest();
    // More rewards than before means a new one. The flag is kept across refills until RevealUnseen
    // has shown it.
    hasUnseenReward |= listComQuestModal.Count() > knownRewards;
    // The order matters: notices go to the top, goals to the end, and rewards last of all to the
    // top, above the notices.
    ShowServerNotices();
    ShowQuests();
    ShowRewards();
    imgNewMark->object->SetActive(!listComQuestModal.empty());
    for (const auto& card : listModalPop) {
        if (card->bUsed) continue;
        card->object->SetActive(false);
        card->object->SetAsLastSibling();
    }
}

// Takes the first free card and creates one only when all are in use, so the list grows to the
// largest number needed at once. The caller must place the card among its siblings.
Ref<Modalpop> ModalPopScrollView::GetScrollPrefabs() {
    auto card = std::find_if(listModalPop.begin(), listModalPop.end(), [](const auto& each) { return !each->bUsed; });
    if (card == listModalPop.end()) {
        card = listModalPop.insert(card, Instantiate<Modalpop>("Prefabs/Pop/ModalPop", objModalPopParent));
        (*card)->object->SetAsFirstSibling();
    }
    (*card)->bUsed = true;
    (*card)->object->SetActive(true);
    return *card;
}

// The last one first, each above the one before.
void ModalPopScrollView::ShowServerNotices() {
    for (const auto& notice : listServerModal) {
        const Ref<Modalpop> card = GetScrollPrefabs();
        card->object->SetAsFirstSibling();
        card->SetServerModalPop(notice);
    }
}

// ResetModal has cleared questModal on all cards, so only a card filled earlier in the same refill
// can match.
Ref<Modalpop> ModalPopScrollView::FindChained(int goal) {
    for (const auto& card : listModalPop)
        if (ChainOf(goal) != 0 && card->object->Active() && card->questModal &&
            ChainOf(card->questModal->id_lut_modal) == ChainOf(goal))
            return card;
    return {};
}

void ModalPopScrollView::ShowQuests() {
    bool isNews = false;
    for (const auto& quest : listQuestModal) {
        const auto mission = BlackBoxManager::instance()->GetBlackBox(quest->id_lut_black_box);
        if (mission && mission->is_complete == 1) continue;
        Ref<Modalpop> card = FindChained(quest->id_lut_modal);
        if (!card) {
            card = GetScrollPrefabs();
            // The flag is cleared as it is read, so a later refill doesn't open the drawer again
            // for the same goal.
            if (quest->id_lut_modal >= 1 && std::exchange(quest->bOpenAnimation, false)) {
                isNews = true;
                unseenQuest = quest;
            }
        }
        // A shared card moves to the end with each goal of its chain and is filled anew, so the
        // last of them decides what it shows.
        card->object->SetAsLastSibling();
        if (quest->id_lut_modal >= 1) card->SetQuestModalPop(quest);
        else card->object->SetActive(false);
    }
    if (isNews) ForcedOpenClose(true);
}

void ModalPopScrollView::ShowHideModalPop(bool open) {
    bOpen = open;
    if (open) {
        List<Ref<Object>>& windows = GameManager::instance()->m_uistackSide;
        // Removed before it is added, so the drawer stands on the stack once and on top.
        windows.Remove(object);
        windows.push_back(object);
    }
    RestartRoutine(&ModalPopScrollView::CoSlide, open ? kOpenX : kClosedX);
}

Routine ModalPopScrollView::CoSlide(float to) {
    // Starting from the present place lets a slide be reversed halfway without a jump.
    const float from = moveRect->at.x;
    for (float passed = FixedStep::kLength; passed < kDrawerSlideSeconds; passed += FixedStep::kLength) {
        moveRect->at = {Lerp(from, to, passed / kDrawerSlideSeconds), 0};
        co_await FixedStep{};
    }
    // Sets the exact end, which the steps may miss; RevealUnseen compares the position with kOpenX
    // for equality.
    moveRect->at = {to, 0};
}

// The map opens without it. Whoever opens it there finds it again after a look at a ship.
void ModalPopScrollView::ForcedOpenClose(bool open) {
    // Changes no position itself. The map's own wish is set only if the map is open at this
    // moment.
    const Ref<GameManager> game = GameManager::instance();
    isLeftOpen = open;
    isLeftOpenOnMap = open && game->IsOpen(game->uiSector);
    isOpenedByHer = false;
}

// Panels, a target's view and a chosen part need its place, and a colony's freighter would lie behind it.
bool ModalPopScrollView::ShouldBeOpen() const {
    const Ref<GameManager> game = GameManager::instance();
    if (!game->IsLookingAround() || game->PlacingPart()) return false;
    if (!game->IsMain()) return isLeftOpenOnMap;
    const auto isThere = [](const Ref<ColonyPdShip>& freighter) { return freighter->colonyMail != nullptr; };
    // A freighter with mail keeps the drawer closed on the main view, unless she opened it with
    // the arrow.
    return isLeftOpen && (isOpenedByHer || std::ranges::none_of(game->listColonyPDShip, isThere));
}

// Closing happens at once, but opening waits until CheckShowModalPop allows it; the wish stays, so
// it is tried again in the next step.
void ModalPopScrollView::AutoOpenModal() {
    const bool open = ShouldBeOpen();
    if (open != bOpen && (!open || CheckShowModalPop())) ShowHideModalPop(open);
}

void ModalPopScrollView::OnArrow() {
    const Ref<GameManager> game = GameManager::instance();
    if (game->PlacingPart()) return;  // Let go of, a legend's part could be neither built nor declined.
    const bool open = !bOpen;
    ForcedOpenClose(open);
    // Must follow ForcedOpenClose, which clears this flag.
    isOpenedByHer = open;
    if (game->selectParts) game->DropSelection();
    ShowHideModalPop(open);
    PublicFunc::instance()->SetOpenModalPop(open);
    Preferences::SetInt(kLeftOpenKey, open);
    Preferences::Save();
}

// Sets bOpen from the real position, with a wide band in which it keeps its value. At x = -100 an
// open drawer still counts as open and a closed one as closed; only near the ends, above -5 or
// below -315, does it change.
bool ModalPopScrollView::IsOpenModalPopObject() {
    const float x = moveRect->at.x;
    bOpen = bOpen ? x <= kStillClosed : x < kStillOpen;
    return bOpen;
}

// Nothing moves, nothing is told, and the home view or the sector map lies open.
bool ModalPopScrollView::CheckShowModalPop() {
    const Ref<GameManager> game = GameManager::instance();
    const Ref<PopupManager> popups = PopupManager::instance();
    if (game->bChangeUIAnimation || popups->IsShowEffectLoading() || popups->GetShowingNotice() ||
        popups->IsScreenTaken())
        return false;
    if ((game->uiSector && game->uiSector->bDetailMode) || PublicVar::tutoIdx > 0) return false;
    return game->m_uistack.empty() || (game->uiSector && game->m_uistack.back() == game->uiSector->object);
}

// Fades in over the first 100 units: x = -50 gives 0.5, and from -100 on it is opaque.
void ModalPopScrollView::ChatViewAlpha(float x) { cg->alpha = std::min(std::abs(x) * kAlphaPerUnit, 1.0f); }

// The arrow points to where the drawer would go.
void ModalPopScrollView::TurnArrow() {
    // Mirrored once the drawer is more than half open, beyond -160.5.
    if (btnArrow->icon) btnArrow->icon->object->SetLocalScale(Vec3(moveRect->at.x < kOpenX / 2 ? -1 : 1, 1, 1));
}

// A reward joins the top of the list and a new goal its end, where they may be out of sight. Rewards come first.
void ModalPopScrollView::RevealUnseen() {
    // Only a fully open drawer scrolls; until then, and during a drag, the news stays marked and
    // is tried again in the next frame.
    if (moveRect->at.x != kOpenX || !(hasUnseenReward || unseenQuest)) return;
    ScrollView& list = *objModalPopParent->GetInParents<ScrollView>();
    if (list.Dragging()) return;
    // While any reward waits, a new goal is not scrolled to; it keeps its turn until the rewards
    // are gone.
    if (!listComQuestModal.empty()) {
        if (std::exchange(hasUnseenReward, false)) list.Reveal(*listComQuestModal.back()->modalpop->rectT);
        return;
    }
    if (!unseenQuest) return;
    for (const auto& card : listModalPop)
        if (card->questModal == unseenQuest) list.Reveal(*card->rectT);
    // Forgotten even if no card holds it, as when a later goal of its chain took over the card.
    unseenQuest = nullptr;
}

void ModalPopScrollView::OnFrame() {
    if (!std::exchange(wasRefilled, false)) RevealUnseen();
}

void ModalPopScrollView::OnFixedStep() {
    // The starting value of lastposx matches no real position, so the first step sets the alpha
    // and the arrow.
    if (moveRect->at.x != lastposx) {
        ChatViewAlpha(lastposx = moveRect->at.x);
        TurnArrow();
    }
    // Comes before AutoOpenModal, so that news found in the refill can open the drawer in the same
    // step.
    if (bRefModalPopScrollView) ResetModalPopScrollView();
    AutoOpenModal();
}

// The frame grows with its cards, at first evenly around its handle and then upwards.
void ModalPopScrollView::OnLateFrame() {
    Rect& frame = *cg->object->rect;
    frame.size.y = Clamp(objModalPopParent->rect->Height() + kDrawerRims, kDrawerLeast, kDrawerMost);
    // With a height of 124 the lower edge lies at 211 - 62 = 149. At 166 it reaches 128 and stays
    // there, so further growth goes upwards.
    frame.at.y = std::max(kDrawerHandle - frame.size.y / 2, kDrawerFoot);
    txtEmpty->object->SetActive(
        std::ranges::none_of(listModalPop, [](const auto& card) { return card->object->Active(); }));
}

// A slide doesn't go on while the drawer is disabled, so it is put at its goal at once.
void ModalPopScrollView::OnDisable() { moveRect->at = {bOpen ? kOpenX : kClosedX, 0}; }
