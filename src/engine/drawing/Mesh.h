// Textured triangles in space. The sky's camera sees them in perspective, in front of its own picture and behind the
// world. Meant for backdrops around that camera: nothing is sorted by depth, and what lies behind it is left out.
#pragma once

#include "engine/objects/Component.h"

class DrawList;
class SkyCamera;
class Sprite;

class Mesh : public Component {
public:
    struct Vertex {
        Vec3 place{0};     // from the object
        Vec2 onSprite{0};  // 0 to 1 of the whole picture, from the lower left
    };
    const Sprite* sprite = nullptr;
    std::vector<Vertex> vertices;
    std::vector<int> triangles;  // three vertices for each

    static void DrawShown(DrawList& list, Vec2 window, const SkyCamera& camera);
    void OnEnable() override;
    void OnDisable() override;

private:
    void Draw(DrawList& list, Vec2 window, const SkyCamera& camera) const;
};
