/*
 * Draws a reward row and carries its claim from the tap to the stamp. SetItem or SetFirstInApp
 * fills the row and remembers its kind; the gift that SetItem keeps is what a claim later grants.
 * A tap either sends the claim directly or first offers an advert, whose completion is noted in
 * the preferences before the claim goes out. When the server agrees, ClaimCame credits the gift,
 * once or doubled, redraws the panel and shows what was gained. A random blueprint takes its own
 * way, through the pick screen, because only the reply tells which one it is.
 */
#include "missions/events/ScrollViewNewEvent.h"

#include "boot/sound/SoundManager.h"
#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIResouceInfoPanel.h"
#include "market/ListLimitBreaker.h"
#include "market/Shopping.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "missions/events/UIKivPannel.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/RewardList.h"
#include "resources/ResManager.h"
#include "shared/Trade.h"
#include "shared/replies/EventReplies.h"
#include "ship/PartsManager.h"

template struct Registered<SubUIFirstInappItem>;
template struct Registered<ScrollViewNewEvent>;

namespace {

// Any other result of the advert counts as not earned.
constexpr int kAdvertFinished = 2;
const Colour kClaimedCountColour{0.6f, 0.6f, 0.6f, 1};
constexpr std::array kGiftResourceNames = {"STRKEY#ITEMBP#MIDFOOD", "STRKEY#ITEMBP#MIDIRON", "STRKEY#CORE",
                                           "STRKEY#URANIUM"};
constexpr std::array kGiftResources = {EResType::food, EResType::iron, EResType::core, EResType::uranium};

// An advert that she has watched and got nothing for yet, as when the connection broke. The next gift that one can
// double needs no other.
std::string UnpaidAdvertKey() { return Concat("UNPAID_ADVERT_", WWWServer::instance()->id_user); }
// Saved at once, so that the note outlasts the app being closed before the claim is answered.
void NoteUnpaidAdvert(bool waits) {
    Preferences::SetInt(UnpaidAdvertKey(), waits);
    Preferences::Save();
}

}  // namespace

// Resources go before the item, so a gift of both is pictured by its first resource alone.
Shared<MyItem> EventGift::Shown() const {
    const List<Shared<MyItem>> resources = Rewarding::Resources(food, iron, core, uranium);
    return resources.empty() ? Rewarding::Entry(item, number) : resources.front();
}

// An id that the item table lacks also gives false, and in that case neither the pick screen nor
// the inventory has been touched.
bool ShowPickedBlueprint(int id_item, int item_num) {
    const Shared<LUTItem>* row = WWWServer::instance()->dicLUTItem.Find(id_item);
    if (!row || (*row)->is_bp != 1) return false;
    GameManager::instance()->uiBlueprintPickGame->SetPickItem(id_item);
    PublicFunc::instance()->AddMyItem(id_item, item_num, true);
    return true;
}

void SubUIFirstInappItem::SetItem(const EventGift& gift) {
    ResManager& pictures = *ResManager::instance();
    const Shared<MyItem> shown = gift.Shown();
    const int id = shown->id_lut_item;
    object->SetActive(id > 0);
    if (id <= 0) return;
    // This relies on the four resources having consecutive ids from `Goods::kFood`, in the order
    // of the two arrays above: `kFood + 2` gives 2, the core. An id from `kFood + 4` on gives -1,
    // and one below `kFood` gives a negative number, so the tests for `resource >= 0` treat both
    // as items.
    const int resource = id - Goods::kFood < std::ssize(kGiftResources) ? id - Goods::kFood : -1;
    const bool module = PublicFunc::IsUpgradeModule(id), equipment = Goods::IsEquipment(id);
    imgRewardIcon->sprite =
        resource >= 0 ? pictures.GetResIcon(kGiftResources[resource], true) : pictures.GetItemIcon(id);
    imgRewardIcon->object->SetActive(!module);
    imgBreaker->SetItem(imgRewardIcon->sprite);
    imgBreaker->object->SetActive(module);
    imgGrade->object->SetActive(equipment);
    // For equipment `item_num` holds the rank, not a count, which is why the label below shows x1
    // for it.
    if (equipment) imgGrade->sprite = pictures.GetEquipRank(shown->item_num);
    txtCount->text = "x" + Utills::GetComma1000(equipment ? 1 : shown->item_num);
    if (!txtName) return;
    if (resource >= 0) txtName->text = Localized(kGiftResourceNames[resource]);
    else if (id == Trade::kRandomBlueprint) txtName->text = Localized("STRKEY#RANDOMBLUEPRINT");
    else if (const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(id)) txtName->text = Localized(row->name);
}

void ScrollViewNewEvent::SetItem(EEventReward type, int key, int value, const EventGift& reward, State state) {
    nMode = type;
    id_lut = key;
    // Kept for the claim: Grant credits from this copy, not from what the slot shows.
    gift = reward;
    txtDay->text =
        type == EEventReward::Levelup
            ? Concat("Lv.", value)
            : Format(Localized(type == EEventReward::Stay ? "STRKEY#EVENTSTAYTIMEMIN" : "STRKEY#EVENTMONTHLYDAY"),
                     value);
    slots.front()->SetItem(gift);
    SetState(state);
}

// The slot after the items shows the resources.
void ScrollViewNewEvent::SetFirstInApp(const NxFirstInApp& first) {
    nMode = EEventReward::FirstPurchase;
    for (size_t index = 0; index < slots.size(); ++index) {
        EventGift shown;
        // With two items, slots 0 and 1 show them, slot 2 the resources, and later slots get an
        // empty gift, which SubUIFirstInappItem::SetItem hides.
        if (index < first.arr_item.size())
            shown = {.item = first.arr_item[index]->id_item, .number = first.arr_item[index]->item_num};
        else if (index == first.arr_item.size() && first.resource)
            shown = {first.resource->food, first.resource->iron, first.resource->core, first.resource->uranium};
        slots[index]->SetItem(shown);
    }
    // ClaimCame writes status 2 after a claim, which lands in the last case here.
    SetState(first.status == 0 ? State::Locked : first.status == 1 ? State::Claimable : State::Claimed);
}

void ScrollViewNewEvent::SetState(State state) {
    imgStamp->object->SetActive(state == State::Claimed);
    btnReward->object->SetActive(state == State::Claimable);
    const bool claimed = state == State::Claimed;
    if (const Ref<Image> background = object->Get<Image>()) background->grey = claimed;
    for (const Ref<SubUIFirstInappItem>& slot : slots) {
        // Hidden pictures are included, so one that is switched on later already has the right
        // shade.
        for (const Ref<Image>& image : slot->object->GetAllInChildren<Image>(Hidden::Include)) image->grey = claimed;
        slot->txtCount->colour = claimed ? kClaimedCountColour : PublicVar::colorDefaultWhite;
    }
    Utills::AddButtonEvent(btnReward, [this] { OnGotReward(); });
    ShowBtsAnim();
}

void ScrollViewNewEvent::ShowBtsAnim() { imgBlink->colour.a = 1; }

void ScrollViewNewEvent::OnFixedStep() {
    if (!btnReward->object->Active()) return;
    float& alpha = imgBlink->colour.a;
    // The direction turns only at the ends: at 1 the difference is -0.5 and the step becomes
    // -0.05, at 0 it becomes +0.05. One way takes about twenty fixed steps.
    if (alpha >= 1 || alpha <= 0) blinkStep = std::copysign(blinkStep, 0.5f - alpha);
    alpha = std::clamp(alpha + blinkStep, 0.0f, 1.0f);
}

void ScrollViewNewEvent::OnGotReward() {
    // Only rewards of the month and of time played offer the advert; the rest are claimed at once,
    // undoubled.
    if (nMode != EEventReward::AttendMonthly && nMode != EEventReward::Stay) return SendGotRwd(false);
    const Shared<MyItem> shown = gift.Shown();
    PopupManager::instance()->OpenShowAdSelectPopup(shown->id_lut_item, shown->item_num,
                                                    IfAlive(this, [this] { WatchAdvert(); }),
                                                    IfAlive(this, [this] { SendGotRwd(false); }));
}

void ScrollViewNewEvent::WatchAdvert() {
    // An advert already watched but not yet paid for is used up first, so no second one is shown.
    if (Preferences::GetInt(UnpaidAdvertKey()) != 0) return SendGotRwd(true);
    // AdMob is preferred; the other source is asked only when AdMob has nothing ready, and without
    // either the player gets a notice and no claim is sent.
    const bool first = PublicFunc::instance()->IsAbleAdMobAd();
    if (!first && !PublicFunc::instance()->IsAbleShowLutcAd())
        return PopupManager::instance()->OpenNoticePopup("STRKEY#NOAD", false);
    // Both outcomes close the loading popup. The note is written before the claim is sent, so that
    // a claim lost on the way still leaves the advert to be used.
    const std::function<void(bool)> ended = IfAlive(this, [this](bool earned) {
        PopupManager::instance()->CloseLoadingPopup();
        if (!earned) return;
        NoteUnpaidAdvert(true);
        SendGotRwd(true);
    });
    // The captured `hold` lives as long as this callback does, so the screen stays held while the
    // session check is under way.
    const auto show = IfAlive(this, [first, ended, hold = PopupManager::instance()->HoldScreen()](BaseOutput&) {
        if (!first)
            return PublicFunc::instance()->ShowLutcAd([ended](int result) { ended(result == kAdvertFinished); });
        PublicFunc::instance()->adMobADCloseDel = ended;
        PublicFunc::instance()->ShowADMobAd();
    });
    PopupManager::instance()->OpenLoadingPopup(0);
    // The session is checked before the advert starts, so nobody watches one for a session that
    // the server refuses. A refusal ends like an unearned advert.
    WWWServer::instance()->DoSesCheck(show, [ended](const DefaultMsg&) { ended(false); });
}

// Nothing is credited before the server has agreed, so a refusal leaves nothing to take back.
void ScrollViewNewEvent::SendGotRwd(bool show_ad) {
    // The pick screen opens before the request goes out, so a refusal has to cancel it again.
    const bool picks = Trade::IsRandomBlueprint(gift.item);
    if (picks) GameManager::instance()->ShowBluePlrintPick(true);
    const auto came = [=, this](DoEventGotRewardOutput& reply) {
        // The note is cleared only once the server has agreed; after a refusal it stays and the
        // next claim that asks for an advert can use it.
        if (show_ad) NoteUnpaidAdvert(false);
        ClaimCame(reply, show_ad ? 2 : 1);
    };
    const auto refused = [=](const DefaultMsg&) {
        if (picks) GameManager::instance()->uiBlueprintPickGame->CancelPick();
        GameManager::instance()->sendReqEvent = false;  // The rewards are told anew: the month may have ended.
    };
    WWWServer::instance()->DoEventGotReward(nMode, id_lut, show_ad, IfAlive(this, came), IfAlive(this, refused));
}

// Credits the gift `factor` times and returns the list for the reward popup. The row itself stays
// unchanged, but the player's stores and inventory do not.
List<Shared<MyItem>> ScrollViewNewEvent::Grant(int factor) const {
    // The 64-bit factor makes the products below 64-bit too, so doubling a large amount cannot
    // overflow an int.
    const int64_t times = factor;
    const auto store = [times](EResType resource, int amount) { return Shopping::Store(resource, amount * times); };
    // The list is built from what Store returns, not from the gift's own amounts.
    List<Shared<MyItem>> gained =
        Rewarding::Resources(store(EResType::food, gift.food), store(EResType::iron, gift.iron),
                             store(EResType::core, gift.core), store(EResType::uranium, gift.uranium));
    // A random blueprint is left out here; ClaimCame adds the real one, whose id comes with the
    // reply.
    if (gift.item <= 0 || Trade::IsRandomBlueprint(gift.item)) return gained;
    if (nMode == EEventReward::Levelup && Goods::IsEquipment(gift.item)) {
        // `gift.number` is the rank here, so it is not multiplied. ClaimCame puts the piece into
        // the inventory; adding it here too would count it twice.
        gained.push_back(Rewarding::Entry(gift.item, 1, gift.number));  // The reply brings the piece itself.
    } else {
        gained.push_back(Rewarding::Entry(gift.item, gift.number * times));
        PublicFunc::instance()->AddMyItem(gift.item, gift.number * factor, true);
    }
    return gained;
}

void ScrollViewNewEvent::ClaimCame(const DoEventGotRewardOutput& reply, int factor) {
    WWWServer& server = *WWWServer::instance();
    GameManager& game = *GameManager::instance();
    const List<Shared<MyItem>> gained = Grant(factor);
    if (nMode == EEventReward::AttendNewbie && id_lut == 1) server.SendEventSingular("Newbie_Reward");
    if (nMode == EEventReward::FirstPurchase) {
        // The kept reply is updated by hand before Redraw, so that the purchase shows as claimed
        // without asking the server again.
        server.tempEventoutput->arr_event->first->status = 2;
        game.uiKiv->SetPage(UIKivPannel::eMontly);
    }
    game.uiKiv->Redraw();

    // Returns whether the reply holds this page, not whether a popup opened: true ends the chain
    // of calls below even when `gained` is empty.
    const auto show = [&](const auto& page) {
        if (!page) return false;
        if (Trade::IsRandomBlueprint(gift.item)) {  // Any other blueprint has been granted like an item.
            if (ShowPickedBlueprint(page->id_item, page->item_num)) return true;
            // The reply named no blueprint to pick, so the screen that SendGotRwd opened is closed
            // before the ordinary popup.
            game.uiBlueprintPickGame->CancelPick();
        }
        if (!gained.empty()) PopupManager::instance()->OpenItemRwdPopup(gained, [] {});  // or else it came by mail
        return true;
    };
    // A reply without events becomes an empty record, so the tests below need no further null
    // check and end in the plain message.
    const SubRewEvent told = reply.arr_event ? *reply.arr_event : SubRewEvent();
    if (told.levelup && told.levelup->arr_item && Goods::IsEquipment(told.levelup->id_item)) {
        // The count is set to 1 before the piece is added, as a level's equipment is always a
        // single piece.
        told.levelup->arr_item->item_num = 1;
        PublicFunc::instance()->AddMyItem(told.levelup->arr_item, true);
    }
    // The first page that the reply holds wins, and later ones are not shown.
    if (!show(told.attend_newbie) && !show(told.attend_monthly) && !show(told.levelup) && !show(told.stay))
        PopupManager::instance()->OpenBasePopup(Localized("STRKEY#WANTED#RECIVED#REWARD"));

    game.uiResouce->ShowResInfo();
    game.uiMain->ShowGageInfo(game.PM()->myShip);
    SoundManager::instance()->PlayEffSound(EAudioClip::Event_Thump);
    // The stamp is animated only while the row is visible.
    if (object->Shown()) StartRoutine(&ScrollViewNewEvent::CoStamp);
}

Routine ScrollViewNewEvent::CoStamp() {
    constexpr int kSteps = 25;
    // Runs 26 fixed steps. The stamp shrinks from 1.5 times its size to 1 and is fully opaque from
    // step 20 on, when it still stands at 1.1.
    for (int step = 0; step <= kSteps; ++step) {
        imgStamp->alpha = std::min(1.0f, 0.05f * static_cast<float>(step));
        imgStamp->object->SetLocalScale(1 + 0.02f * static_cast<float>(kSteps - step));
        co_await FixedStep{};
    }
}
