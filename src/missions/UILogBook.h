// Missions, battles and mail.
#pragma once

#include "core/PlainPanel.h"

class UIButton;

// The base panel gets the logbook's show and hide animations and `Ship::Fades`; the methods here
// add no state of their own.
class UILogBook : public PlainPanel {
public:
    enum ETab { eBlackBox, eBattleLog, eMailBox };

    List<Ref<UIButton>> btnsRadioTap;
    UILogBook() : PlainPanel(EUiAnimation::logbook_show, EUiAnimation::logbook_hide, Ship::Fades) {}
    void ResetLogBook(int /*tab*/, bool) {}
    void ShowBattleLogShipAnimation(Action /*shown*/) {}
    // Nothing is animated, so `hidden` runs before this call returns.
    void HideLegendShipAnimation(Action hidden) { hidden(); }
    void StartRebuildComment() {}
    void AddBattleLogComment() {}
};
