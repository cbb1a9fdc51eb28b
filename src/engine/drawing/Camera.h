// Cameras look at the world along z, from the front. The main one fills the screen, others draw into windows of it or
// into a widget; the sky camera turns in a far box of pictures.
#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/objects/Component.h"

class Camera : public Component {
public:
    float size = 11.25f;          // half the height that it sees, in world units
    Area window{{0, 0}, {1, 1}};  // the part of the screen that it fills
    int order = 0;                // larger ones draw later
    std::string layers;           // only these layers, separated by blanks; all when empty
    bool main = true;
    bool onScreen = true;  // otherwise only a CameraView shows what it sees

    // The shown one that is marked so and was shown first.
    static Ref<Camera> Main();
    float Aspect() const;
    // Pixels of the window from its lower left corner, and back at a given distance in front of the camera.
    Vec2 ToScreen(Vec3 world) const;
    Vec3 ToWorld(Vec2 screen, float distance = 10) const;

    // From the world to an area that its picture fills.
    Mat4 View(Area area) const;
    // Those that draw on the screen, the last in front.
    static std::vector<const Camera*> Drawn();
    void OnEnable() override;
    void OnDisable() override;
    FIELDS(size, order, layers, main, onScreen)
};

// The sky: a picture all around, seen by a perspective camera that only turns and zooms.
class SkyCamera : public Component {
public:
    const Sprite* sky = nullptr;
    float fieldOfView = 60;  // degrees from top to bottom
    Colour tint;

    static void DrawSky(class DrawList& list, Vec2 window);
    void OnEnable() override;
    void OnDisable() override;
    FIELDS(sky, fieldOfView, tint)

private:
    void Draw(DrawList& list, Vec2 window);
    Quat drawnTurn{1, 0, 0, 0};
    Vec2 shift{0};  // of the picture, in its widths and heights
};
