// The touch control of the ships' screens. Each frame it decides whom the finger belongs to: the interface, the camera,
// or the ship, whose parts are tapped, held and dragged.
#pragma once

#include "engine/basics/Colour.h"
#include "ship/TouchCameraControll.h"

class PartsController;
class PartsMoveAndReOder;
class ScrollRectWithDrag;
struct Touch;

class PartsMoveAndSelect : public TouchCameraControll {
public:
    Ref<PartsMoveAndReOder> firstSelectObj;   // under the finger when it went down
    Ref<PartsMoveAndReOder> secondSelectObj;  // selected: the one that is dragged
    bool bPartSelect = false;                 // the finger holds it, or the whole layout
    bool bPartsMove = false;                  // it is being dragged
    bool bLongTouch = false;                  // it was picked by a long press
    bool HoldsParts() const { return bPartSelect || bLongTouch; }
    float touchSwallowMove = 30;  // pixels that a tap may slip, in a window that is 720 high
    float longTouchTime = 2;      // seconds

    // Selects a part as if it had been tapped.
    void ForcedSelectParts(Ref<PartsMoveAndReOder> select);
    // For a part that comes out of a list; `bMoving` while the finger still holds it.
    void ForcedSelectPartsFromInventory(Ref<PartsMoveAndReOder> select, bool bMoving);
    // Drops the selection. A part that is being dragged, or was left on others, goes back to where it came from.
    void ForcedUnSelectParts();
    void PowerSelectParts(Ref<PartsController> pc);  // for the tutorial: the one part that can be grabbed
    void ReSetTouch();

    // An object shrinks a little under the finger, and comes back; the first does both.
    Routine CoPressAnimation(Ref<Object> obj);
    Routine CoPressAnimationPress(Ref<Object> obj);
    Routine CoPressAnimationUp(Ref<Object> obj);

    void OnFrame() override;

    // Nothing calls these at present.
    static void DrawBoundGrid(const Box& bnd, Colour clr);  // for developers
    // How far the line from `cursor` to `cc` has risen at x.
    static float GetCursorPosition(Vec3 cursor, Vec3 cc, float x);
    static void AddLog(const std::string&) {}  // Touches are not logged.

private:
    // Who gets the finger
    bool GetTouchUI();
    bool CheckOpenUI() const;
    bool HasMoved(Vec2 pointer) const;
    void ForgetTouch();

    // Taps and long presses
    Ref<PartsController> GetPartsOnMouse(Vec2 pos);
    void GetMouseDown(Vec2 pointer);
    void TouchBackground(Vec2 pointer);
    void Hold(Vec2 pointer);
    void Release(Vec2 pointer);
    void TapParts(Vec2 pointer);
    void SelectTouchedParts(Vec2 pointer);
    void Grab(Vec2 pointer);
    void LetGoConstructionShip();

    // Dragging one part. The first is true while the camera must keep still.
    bool DragSelectedParts(const Touch& finger);
    void AbortDrag();
    void CheckPartsDrag();
    void CheckPartsDragWithConstruction();

    // Dragging the whole layout
    bool IsTouchShip(Vec2 pos) const;
    void GrabLayout(Vec2 pointer);
    void DragLayout(Vec2 pointer);
    void DropLayout();

    bool bMouseUIClick = false;
    Ref<ScrollRectWithDrag> rectScoll;  // on which the touch went down
    std::optional<int> fingerOnShip;    // the one that went down on the world at home, until it is lifted
    Vec2 v2DownPos{0};                  // pixels; for the whole layout the point of the world
    Vec2 v2AllSelecttPos{0};            // cells that the whole layout has moved
    float touchStartTime = 0;           // when the finger went down on a part
    bool bTouchedBackground = false;    // it went down on empty space
    bool bMovedWindow = false;          // it has moved too far for a tap
    bool bSelectConstructShip = false;  // it rests on the construction ship
};
