/*
 * Applies the margins once, at creation, so PublicVar must hold them by then.
 */
#include "dormant/UICanvasSizeNotch.h"

#include "base/construction/UIConstructionPanel.h"
#include "base/hold/UICargoPanel.h"
#include "core/PublicVar.h"

template struct Registered<UICanvasSizeNotch>;
template struct Registered<UICanvasSizeNotchBottom>;

static constexpr Vec2 kHoldButtonPlace{-97, 50}, kUpgradeButtonPlace{-170, 75};

void UICanvasSizeNotch::OnCreate() {
    Rect& area = canvasRect ? *canvasRect : *object->rect;
    const Vec2 margin(PublicVar::marginUIX, 0);
    // If both flags are set, the title's direction wins.
    if (bTitle || bResInfo) {
        area.at = bTitle ? margin : -margin;
        return;
    }
    if (const auto* hold = dynamic_cast<UICargoPanel*>(uiBase.Get()))
        hold->btnShip->object->rect->at = kHoldButtonPlace - margin;
    if (const auto* builder = dynamic_cast<UIConstructionPanel*>(uiBase.Get()))
        builder->btnConstructionUpgrade->object->rect->at = kUpgradeButtonPlace - margin;
    // A negative width insets an area stretched across its parent: a margin of 40 gives -80, which
    // is 40 from each side.
    area.size.x = -2 * margin.x;
}

void UICanvasSizeNotchBottom::OnCreate() {
    Rect& area = canvasRect ? *canvasRect : *object->rect;
    // The side margin decides whether there is a notch, even though the lift uses the other
    // margin.
    const bool notch = PublicVar::marginUIX > 0;
    if (!bFirstScene)
        return area.SetOffsets({area.OffsetMin().x, notch ? PublicVar::marginUIY : 0}, {area.OffsetMax().x, 0});
    if (!notch) return;
    area.at = {0, PublicVar::marginUIY};
    // This shift adds to the present place, unlike the assignments above, so running it twice
    // would move it twice.
    if (rectEtc) rectEtc->at.x -= PublicVar::marginUIX;
}
