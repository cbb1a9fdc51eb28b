// Another backdrop: a cube around its object, whose six faces lie on one picture in three columns and two rows. No
// screen uses it. The renderer draws no meshes, so on a sky camera's object it shows its picture as that camera's sky.
#pragma once

#include "engine/objects/Component.h"

class Sprite;

class SpaceBoxST : public Component {
public:
    struct Vertex {
        Vec3 position, normal;
        Vec2 onPicture;  // 0 to 1
    };
    struct Mesh {
        std::vector<Vertex> vertices;
        std::vector<int> triangles;  // three vertices for each
        Box bounds;
    };

    const Sprite* material = nullptr;
    Mesh _meshFilter;
    Ref<Object> _spaceBoxST;  // the cube; it keeps its orientation while its parent turns

    void ChangeSkyBox();

    void OnStart() override;
    void OnLateFrame() override;
    FIELDS(material)
};
