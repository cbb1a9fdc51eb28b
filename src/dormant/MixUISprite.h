// For artists: saves the images of a canvas, without its texts, as one picture in the documents folder.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"

class MixUISprite : public Component {
public:
    List<Ref<Image>> arrImage;  // those below it
    Ref<Canvas> canvasToSreenShot;

    // Needs an object named "CanvasScreenShot" with that component.
    void sssStart();
    void OnStart() override { arrImage = object->GetAllInChildren<Image>(); }
    void OnEnable() override;
    FIELDS(canvasToSreenShot)
    OPERATIONS(sssStart)
};
