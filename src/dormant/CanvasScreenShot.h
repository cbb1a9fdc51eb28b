// Takes a picture of one canvas without the others, as large as the window.
#pragma once

#include <functional>

#include "engine/widgets/Canvas.h"

enum class SCREENSHOT_TYPE { IMAGE_AND_TEXT, IMAGE_ONLY, TEXT_ONLY };

class CanvasScreenShot : public Component {
public:
    // Gets each picture as the bytes of a PNG file.
    inline static std::function<void(const std::string& png)> OnPictureTaken;

    // At the end of this frame. With a copy, the canvas itself is not touched but for being hidden in that frame.
    void takeScreenShot(Ref<Canvas> canvas, SCREENSHOT_TYPE type, bool createNewInstance);

private:
    Routine CoTakeScreenShot(Ref<Canvas> canvas, SCREENSHOT_TYPE type, bool createNewInstance);
};
