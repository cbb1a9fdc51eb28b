// Another backdrop: a cube around its object, whose six faces lie on one picture in three columns and two rows. The
// sky's camera sees it from inside. No screen uses it.
#pragma once

#include "engine/objects/Component.h"

class Mesh;
class Sprite;

class SpaceBoxST : public Component {
public:
    const Sprite* material = nullptr;
    Ref<Mesh> _meshFilter;
    Ref<Object> _spaceBoxST;  // the cube; it keeps its orientation while its parent turns

    void ChangeSkyBox();

    void OnStart() override;
    void OnLateFrame() override;
    FIELDS(material)
};
