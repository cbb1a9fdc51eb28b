// The bubble over a part of the player's ship, or over a colony's freighter: what it is doing, or what it has ready.
#pragma once

#include "engine/objects/Component.h"

class Button;
class CanvasGroup;
class ColonyPdShip;
class Image;
class Label;
class PartsController;
struct BrokenParts;

enum class ETouchPop { None, Construct, Upgrade, Food, Iron, Core, Uranium, OffPower, ColonyPdShip, Repair, ReadyITCT };

class UITouchPop : public Component {
public:
    // One of two shows: an icon, or the time that is left
    Ref<Button> btnTouch;
    Ref<Image> imgIcon;
    Ref<Image> imgTimePanel, imgTimeProgress, imgTimeIcon;
    Ref<Label> txtTime;
    Ref<PartsController> parts;
    Ref<ColonyPdShip> colonyPdShip;   // in place of a part
    Shared<BrokenParts> brokenParts;  // the repair that it counts down
    ETouchPop eType = ETouchPop::None;
    bool bShowTouchPop = false;  // its owner's wish; the black market, a repair and the zoom may still hide it

    void SettingTouchPop(PartsController& part, ETouchPop type);
    void SettingBrokenParts(Shared<BrokenParts> repair) { brokenParts = std::move(repair); }
    void SettingColonyPdShipTouchPop(Ref<ColonyPdShip> ship, int mailResType);  // 1 food, 2 iron, 3 uranium
    ETouchPop GetUITouchPopType() const { return eType; }
    void SetVisible(bool show);
    bool GetVisible() const { return bShowTouchPop; }
    bool IsFullyShown() const;
    void OnTouch();  // collects what is ready

    void SetProgressBarValue(float val);
    void SetProgressBarSize(const std::string& time);  // the plate grows with its text

    void OnStart() override;
    void OnFixedStep() override;
    void OnLateFrame() override;
    FIELDS(btnTouch, imgIcon, imgTimePanel, imgTimeProgress, imgTimeIcon, txtTime)

private:
    // Seconds left, of how many; none left shows the icon.
    struct Countdown {
        int64_t left = 0, whole = 0;
    };
    Countdown GetCountdown() const;
    bool IsInTheWay() const;
    bool IsWorkDone() const;
    bool ShowsTime() const;
    void MakeWayForOtherTimes();
    void CompleteSelectedParts();
    void ShowMenu();  // of the part
    void ShowIcon(ETouchPop type, bool takesTaps);
    void Appear(bool on);
};
