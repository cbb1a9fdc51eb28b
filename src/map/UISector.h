// The map of the present sector.
#pragma once

#include "core/PlainPanel.h"

class UIButton;

class UISector : public PlainPanel {
public:
    OptionalRef<UIButton> btnBlackMarket;
    OptionalRef<Object> imgBlockSectorTouch;
    int showObjectId = -1;  // to be looked at when it opens
    bool bShowColonyManageMent = false, bShowUniverse = false;
    bool bDetailMode = false;              // one object is looked at closely
    bool bDetailModeAnimationIng = false;  // the camera is on its way there or back

    UISector() : PlainPanel(EUiAnimation::sector_show, EUiAnimation::sector_hide) {}
    void InitSectorIcon() {}
    void ForcedSectorIcon(int /*id_object*/) {}
    void SetCameraDefaultSize() {}
    void StartMoveSectorObject() {}
    void StartSectorObjCoroutine() {}
    void EndDetailMode(bool /*animated*/) { bDetailMode = false; }
    void HideCursor() {}
    void ShowUniverseBtn() {}
    void OnUniverse() {}
    void AncientArchivesHide() {}
    void OnAttackTutorial() {}
    // Closes the target view and covers the screen; then the battle is loaded.
    void StartMyShipBattleEnterAnimation() {}
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    FIELDS(btnBlackMarket, imgBlockSectorTouch)
};
