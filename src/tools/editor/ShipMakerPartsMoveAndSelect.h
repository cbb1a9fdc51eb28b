// Turns the pointer into the editor's actions: a press selects a part and a drag moves it; a second tap, or one on
// empty space, lets it go. On empty space the pointer pans the camera, and two fingers or the wheel zoom.
#pragma once

#include "engine/objects/Component.h"

class PartsMoveAndReOder;
class ShipMakerManager;
struct Touch;

class ShipMakerPartsMoveAndSelect : public Component {
public:
    Ref<ShipMakerManager> mgr;
    float touchSwallowMove = 30;  // pixels that a press may travel and still be a tap
    float longTouchTime = 2;
    float m_moveSensitivityx = 1, m_moveSensitivityy = 1;
    bool m_updatezoomsensitivity = true;  // keeps both sensitivities at 1
    bool invertmovex = false, invertmovey = false;
    float m_orthozoomspeed = 0.05f;       // camera size for each pixel that the fingers part
    float minzoom = 1;                    // the smallest camera size
    float inertiaduration = 1;            // seconds of gliding
    float minimumscrollvelocity = 100;    // cells a second; slower swipes stop at once
    float mapwidth = 40, mapheight = 40;  // cells; the grid lines outline this area, to judge sizes by
    float cameraScale = 1;                // 1 at the normal zoom, 2 when everything is twice as large

    void ForcedUnSelectParts();
    void ForcedSelectParts(Ref<PartsMoveAndReOder> mover);
    void ForcedSelectPartsFromInventory(Ref<PartsMoveAndReOder> mover);  // and arms it for dragging
    // The selected part was built anew.
    void HandOverSelection(const PartsMoveAndReOder& from, PartsMoveAndReOder& to);

    void OnFrame() override;
    FIELDS(mgr, touchSwallowMove, longTouchTime, m_moveSensitivityx, m_moveSensitivityy, m_updatezoomsensitivity,
           invertmovex, invertmovey, m_orthozoomspeed, minzoom, inertiaduration, minimumscrollvelocity, mapwidth,
           mapheight)

    // Nothing calls these at present.
    void ReSetTouch();

private:
    enum class Press { None, Began, Held, Ended };
    Ref<PartsMoveAndReOder> m_ofirstselectobj;   // pressed, and not released yet
    Ref<PartsMoveAndReOder> m_osecondselectobj;  // the one that a drag moves
    bool m_ispartselect = false;                 // a part is armed for dragging
    bool bPartsMove = false;                     // and is being dragged
    bool bPressedSelection = false;              // the pressed part was selected already
    bool bTouchedBackground = false, bMovedWindow = false;
    bool bMouseUIClick = false;  // the press began on a widget
    bool bZoom = false;          // two fingers are, or were, down
    float touchTime = 0;
    Vec2 v2DownPos{0};
    float scrollvelocity = 0, timetouchphaseended = 0, m_mousedeltatime = 0;
    Vec2 scrolldirection{0}, m_vpremouse{0};

    static Press ReadPress();
    bool GetTouchUI(Press press);
    bool HasMoved() const;
    void DragArmedPart();
    void ReleaseArmedPart();
    void BeginPress();
    void HoldPress();
    void EndPress();
    void CheckPartsDrag(Vec2 pointer);
    void CameraUpdate(Press press);
    void Glide();
    void Pinch(const Touch& one, const Touch& other);
    void Pan(Press press);
};
