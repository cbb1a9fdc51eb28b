// Ordering craft, calling orders off, and finishing them all for uranium.
#include "base/Advance.h"
#include "base/construction/Repairs.h"
#include "base/craft/CraftOrders.h"
#include "base/craft/UIInterceptorPanel.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "cells/Hangar.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsDetailPanel.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"

namespace {

// CancelOrder tests for this value when its own request is refused, so it has to differ from the
// real lines and from 0, the queue.
constexpr int kRefusedLine = -1;  // of an order that the server never had

// The key of what keeps the factory from taking orders; none when it takes them.
const char* WhyNoOrders() {
    // A missing factory or one below level 1 gives the first message; one that is destroyed or has
    // a repair ordered gives the second.
    const Ref<PartsController> factory = PartsManager::instance()->GetMyItctPdParts(false);
    if (!factory || factory->dataParts->level < 1) return "STRKEY#ERR#NOPRODUCTION#ITCT";
    const bool works = !factory->IsDestroyed() && !Repairs::IsOrdered(factory->dataParts->id_parts);
    return works ? nullptr : "STRKEY#ERR#BUSY#ITCTPRODUCT";
}

}  // namespace

void UIInterceptorPanel::OnItctSelectItem(Shared<GeneralLUTParts> gp, Shared<LUTItct> ic) {
    const Hangar hangar = Hangar::OfPlayer();
    // With no room left nothing is ordered, and only the numbers and cells are brought up to date.
    // A player without a hangar passes this test.
    if (hangar.exists && !hangar.HasRoomFor(ic->population_itct)) return SetPopulation();
    const auto order = IfAlive(this, [this, gp, ic](int uranium) { RealConstructItct(uranium, gp, ic); });
    // When no popup takes over, the order goes ahead at once with 0 uranium; otherwise the popup
    // holds the callback and passes the uranium to it.
    if (!GM()->ShowBuyResByUraniumPopup(gp->itct_food, gp->itct_iron, order)) order(0);
}

void UIInterceptorPanel::RealConstructItct(int isUraniumBuy, Shared<GeneralLUTParts> gp, Shared<LUTItct> ic) {
    // Checked here and not at the tap, since the factory may change while the popup is open. It
    // comes before payment and Add, so a refusal has nothing to undo.
    if (const char* why = WhyNoOrders()) return POPM()->OpenNoticePopup(Localized(why), false);
    SoundManager::instance()->PlaySoundItctProductInSlot();
    // The advance remembers the payment, so that a refusal by the server can take it back.
    const Advance paid = Advance::Pay(gp->itct_food, gp->itct_iron, isUraniumBuy);
    const Shared<PdItct> order = CraftOrders::Add(ic->kind_itct);
    order->isUnanswered = true;
    const auto accepted = [this, order](DoItctFuncOutput& reply) {
        order->isUnanswered = false;
        OrderAccepted(reply);
    };
    const auto refused = [this, paid, order](const DefaultMsg& refusal) {
        paid.TakeBack();
        CraftOrders::Remove(order);
        // The player may have cancelled this order before the refusal came. The mark keeps that
        // cancellation from putting back an order the server never took.
        order->pd_index = kRefusedLine;
        OrderRefused(refusal);
    };
    WWWS()->DoItctConstruct(isUraniumBuy > 0, order->type, order->pd_index, order->queue_index, IfAlive(this, accepted),
                            IfAlive(this, refused));
    ShowChangedOrders();
}

// Uranium that was paid for missing food and iron does not come back.
void UIInterceptorPanel::CancelOrder(const Shared<PdItct>& order) {
    // A tap can come from a cell whose order has since finished or been cancelled; without this
    // test it would be refunded again.
    if (!PM()->GetListPdItct().Contains(order)) return;
    BBM()->ConstructItctCancel();
    const Shared<GeneralLUTParts> study = PM()->GetMyItctStudyParts(order->type);
    const Advance refund = study ? Advance::Refund(study->itct_food, study->itct_iron) : Advance{};
    // The order leaves the list but keeps its line and queue numbers, which the request below
    // sends and PutBack uses.
    CraftOrders::Remove(order);
    const auto accepted = [this, refund](DoItctFuncOutput& reply) {
        OrderAccepted(reply);
        refund.TellOfRest();
    };
    const auto refused = [this, refund, order](const DefaultMsg& refusal) {
        refund.TakeBack();
        if (order->pd_index != kRefusedLine) CraftOrders::PutBack(order);
        OrderRefused(refusal);
    };
    WWWS()->DoItctConstructCancel(order->type, order->pd_index, order->queue_index, IfAlive(this, accepted),
                                  IfAlive(this, refused));
    ShowChangedOrders();
}

void UIInterceptorPanel::OrderAccepted(DoItctFuncOutput& reply) {
    GM()->TakeStocks(reply);
    // While more changes are on their way, this reply describes orders older than those on the
    // screen, so its times are not used.
    if (!WWWS()->MoreChangesAreWaiting()) CraftOrders::TakeLaterEnds(reply.arr_pd_itct);
    // RefreshInterceptor picks this up and sets the reminder by the new total.
    bRefNotification = true;
}

// A server that gives a reason knows the orders better than this panel does.
void UIInterceptorPanel::OrderRefused(const DefaultMsg& refusal) {
    ShowChangedOrders();
    // Without an error code the local undo is all that happens; with one, orders and hangar are
    // fetched and replaced as a whole.
    if (refusal.ecode == 0) return;
    WWWS()->ReqItctConstruct(IfAlive(this, [this](ReqItctConstructOutput& reply) {
        PM()->SetPdItct(reply.arr_pd_itct, reply.arr_pd_itct_queue);
        PM()->SetStrgItct(reply.arr_itct);
        ShowChangedOrders();
    }));
}

void UIInterceptorPanel::ShowChangedOrders() {
    GM()->uiPartsDetail->SetItctStrgList();
    ResetInterceptor();
}

void UIInterceptorPanel::OnInterceptorImmediately() {
    ShowTimes();  // The price of the last second may be out of date.
    if (WWWS()->nx_basic->uranium_num < immediatelyNeedUranium) {
        PublicFunc::instance()->OfferUranium(static_cast<int>(immediatelyNeedUranium));
        return PublicFunc::instance()->AskToBuyUranium();
    }
    // Without orders the price is 0 and the test above passes, so the request has to be stopped
    // here.
    if (PM()->GetListPdItct().empty()) return;
    WWWS()->DoItctConstructFinish(immediatelyNeedUranium, IfAlive(this, &UIInterceptorPanel::StoreAllOrders));
}

// A craft that was finished while the request travelled has been counted and stored already.
void UIInterceptorPanel::StoreAllOrders(const DoItctFuncOutput& reply) {
    GM()->TakeStocks(reply);
    // The list is emptied before the craft are stored, so no order stays behind to be counted
    // again, and the redraw shows free lines.
    const List<Shared<PdItct>> orders = std::exchange(PM()->GetListPdItct(), {});
    BBM()->ConstructItct(orders.Count());
    for (const Shared<PdItct>& order : orders) CraftOrders::StoreInHangar(order->type);
    ShowChangedOrders();
}
