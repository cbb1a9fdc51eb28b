// Rows about interceptors: to be ordered, in the queue, in the hangar, at a colony and with an enemy.
#include "battle/parts/PartsController.h"
#include "cells/Hangar.h"
#include "cells/ScrollViewItem.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/UIButton.h"
#include "net/WWWServer.h"
#include "shared/replies/BattleReplies.h"
#include "ship/PartsManager.h"

namespace {

// Leaves txtCostValue3 out of the prices of a craft.
constexpr int kCraftCostSlots = 2;
constexpr float kAlphaWithoutStudy = 0.5f;

struct CraftPicture {
    Vec2 size, place;
};
constexpr std::array<CraftPicture, 3> kColonyCraft = {
    {{{125, 125}, {50, 50}}, {{150, 150}, {60, 30}}, {{240, 150}, {35, 40}}}};  // By kind, from 1.
constexpr CraftPicture kSmallCraft{{60, 60}, {30, 30}};

void LayOutCraft(const Image& picture, const CraftPicture& layout) {
    picture.object->rect->size = layout.size;
    picture.object->rect->at = layout.place;
}

// A study in the hold, or one that is being built or upgraded, makes nothing.
bool HasWorkingStudy(int kind_itct) {
    // While there is no ship, no study counts as working.
    const Shared<ShipData> ship = PartsManager::instance()->myShip;
    return ship && std::ranges::any_of(ship->AllParts(), [kind_itct](const PartsController& part) {
               const Shared<GeneralLUTParts> row = part.generalLutParts;
               return row && kStudyParts.Has(row->kind_parts) && row->itct_pd_type == kind_itct &&
                      !part.dataParts->IsBuildAndUpgrade();
           });
}

}  // namespace

// A craft has the level of the study that makes it. Orders and craft may outlast their study, and then show level 1.
void ScrollViewItem::ShowCraftOfStudy(int kind_itct, Action callback) {
    const Shared<GeneralLUTParts> study = PartsManager::instance()->GetMyItctStudyParts(kind_itct);
    SetItemItct(WWWServer::instance()->GetLUTItct(kind_itct, study ? study->level : 1), std::move(callback));
}

void ScrollViewItem::SetItctQueue(const Shared<PdItct>& lut, Action callback) {
    // The callback is copied here because the next line moves it away. This second button keeps it
    // even when the craft has no row and the cell's own button loses it.
    Utills::AddButtonEvent(btn2, callback);
    ShowCraftOfStudy(lut->type, std::move(callback));
}

void ScrollViewItem::SetItctStrg(int kind_itct, Action callback) { ShowCraftOfStudy(kind_itct, std::move(callback)); }

void ScrollViewItem::SetItctQueueCount(int number) {
    count = number;
    txtPercentage->text = Format("x{0}", count);
}

// Needs both the craft's row and its study's row `gp`, which holds the prices. If either is
// missing the cell goes blank and `orderCraft` is empty, so neither a tap nor holding the button
// orders anything.
void ScrollViewItem::SetItct(Shared<LUTItct> lut, const Shared<GeneralLUTParts>& gp, Action callback, float delayTime) {
    orderCraft = lut && gp ? std::move(callback) : Action();
    orderDelay = delayTime;
    SetItemItct(gp ? lut : nullptr, orderCraft);
    // Runs before the blank check on purpose: a reused cell must also drop the notice and the held
    // action of its former craft.
    CheckProductItct();
    if (!m_data_Interceptor) return;
    ShowNewMark(PublicFunc::instance()->CheckITCTNewMark(lut->kind_itct));
    txtPercentage->text = Concat(lut->population_itct);
    // There are four possible prices for two slots. With food 100, iron 0, core 5 and uranium 2,
    // the row shows food and core.
    ShowCosts({{EResType::food, gp->itct_food},
               {EResType::iron, gp->itct_iron},
               {EResType::core, gp->itct_core},
               {EResType::uranium, gp->itct_uranium}},
              kCraftCostSlots);
}

// Works out afresh whether the craft can be ordered, from the stored row, the ship's studies and
// the room in the hangar, so it can be repeated without filling the row again. A missing study
// outranks a full hangar. It relies on `orderCraft` and `orderDelay`, which SetItct sets first.
void ScrollViewItem::CheckProductItct() {
    const Shared<LUTItct> craft = m_data_Interceptor;
    const bool studied = craft && HasWorkingStudy(craft->kind_itct);
    if (!craft) btnAction = {};
    else if (!studied) btnAction = StudyPartNeedNotice;
    else if (!Hangar::OfPlayer().HasRoomFor(craft->population_itct)) btnAction = ItctPopuplationMaxNotice;
    else btnAction = {};

    if (btnAction) {
        SetGrayScale(btnAction, false);
    } else {
        UnSetGrayScale(false);
        // UnSetGrayScale leaves the notice on the button, so the order has to be attached again.
        Utills::AddButtonEvent(btnItem, orderCraft);
    }
    // Tells the two refusals apart: without a working study the row is grey and half transparent,
    // with a full hangar it is grey but opaque.
    SetAlpha(studied ? 1 : kAlphaWithoutStudy);
    // Holding the button must do the same as a tap, so it gets the notice or the order too.
    if (const Ref<UIButton> held = btnItem->object->Get<UIButton>())
        held->SetPressedBtnCallback(btnAction ? btnAction : orderCraft, orderDelay);
}

void ScrollViewItem::SetSectorBatched(const Shared<ItctYou>& item) {
    if (!item) return;
    SetItemItct(WWWServer::instance()->GetLUTItct(item->itct_type, item->itct_level), {});
    // Has to follow SetItemItct, which gives the picture its native size and its usual place. The
    // same order holds in SetColonyBatched.
    LayOutCraft(*imgSlider, kSmallCraft);
    txtPercentage->text = Format("x{0}", item->itct_num);
}

void ScrollViewItem::SetColonyBatched(int type, int level, Action callback) {
    SetItemItct(WWWServer::instance()->GetLUTItct(type, level), std::move(callback));
    // Type 3 gives index 2, a picture of 240 by 150 at {35, 40}. Type 0 wraps to a huge index and,
    // like type 4, gets the small layout.
    const auto index = static_cast<size_t>(type - 1);
    LayOutCraft(*imgSlider, index < kColonyCraft.size() ? kColonyCraft[index] : kSmallCraft);
}
