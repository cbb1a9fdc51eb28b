// A window of the interface that shows what a camera sees, such as a close-up of a part in battle.
#pragma once

#include "engine/drawing/Camera.h"
#include "engine/widgets/Graphic.h"

class CameraView : public Graphic {
public:
    Ref<Camera> camera;
    void Draw(DrawList& list, const Mat4& matrix, float alpha) override;
    FIELDS(camera)
};
