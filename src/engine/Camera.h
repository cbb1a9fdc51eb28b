// Cameras look at the world along z, from the front. The main one fills the screen, others draw into windows of it or
// into a widget; the sky camera turns in a far box of pictures.
#pragma once

#include "engine/Component.h"

class Camera : public Component {
public:
    float size = 11.25f;          // half the height that it sees, in world units
    Area window{{0, 0}, {1, 1}};  // the part of the screen that it fills
    int order = 0;                // larger ones draw later
    std::string layers;           // only these layers, separated by blanks; all when empty
    bool main = true;

    static Ref<Camera> Main();
    float Aspect() const;
    // Pixels of the window from its lower left corner, and back at a given distance in front of the camera.
    Vec2 ToScreen(Vec3 world) const;
    Vec3 ToWorld(Vec2 screen, float distance = 10) const;
    Vec2 ToViewport(Vec3 world) const;  // 0 to 1
    FIELDS(size, order, layers, main)
};

// The sky: a picture all around, seen by a perspective camera that only turns and zooms.
class SkyCamera : public Component {
public:
    const Sprite* sky = nullptr;
    float fieldOfView = 60;  // degrees from top to bottom
    Colour tint;
    FIELDS(sky, fieldOfView, tint)
};
