/*
 * Switches off what should not be in the picture, waits until the frame is drawn, reads its pixels
 * and hands them to the listener as PNG. A guard brings back what was switched off, and a timer
 * removes the copy if one was made.
 */
#include "dormant/CanvasScreenShot.h"

#include "core/Finally.h"
#include "engine/drawing/Pixels.h"
#include "engine/drawing/Renderer.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Label.h"

template struct Registered<CanvasScreenShot>;

namespace {

constexpr float kSecondsOfCopy = 1;

template <class T>
void CollectEnabled(const Object& object, List<Ref<Component>>& switchedOff) {
    // Takes just what is enabled now, so that the restoring does not switch on something that was
    // off before.
    for (const Ref<T>& each : object.GetAllInChildren<T>())
        if (each->Enabled()) switchedOff.push_back(each);
}

}  // namespace

void CanvasScreenShot::takeScreenShot(Ref<Canvas> canvas, SCREENSHOT_TYPE type, bool createNewInstance) {
    StartRoutine(&CanvasScreenShot::CoTakeScreenShot, canvas, type, createNewInstance);
}

Routine CanvasScreenShot::CoTakeScreenShot(Ref<Canvas> canvas, SCREENSHOT_TYPE type, bool createNewInstance) {
    object->SetPosition(Vec3(0));
    object->SetAngles(Vec3(0));
    if (createNewInstance) {
        canvas = Instantiate(canvas, object);
        canvas->object->name = "ScreenShotUI";
        CallLater(kSecondsOfCopy, [canvas] {
            if (canvas) canvas->object->Destroy();
        });
    }
    List<Ref<Component>> switchedOff;
    for (Canvas* other : Canvas::AllShown())
        if (other != canvas.Get()) switchedOff.emplace_back(other);
    if (type == SCREENSHOT_TYPE::IMAGE_ONLY) CollectEnabled<Label>(*canvas->object, switchedOff);
    if (type == SCREENSHOT_TYPE::TEXT_ONLY) CollectEnabled<Image>(*canvas->object, switchedOff);
    for (const Ref<Component>& each : switchedOff) each->SetEnabled(false);
    // Runs when the routine's scope is left, by whatever way. Its own copy of the list may hold
    // components that have been destroyed by then, hence the test.
    const Finally restore{[switchedOff] {
        for (const Ref<Component>& each : switchedOff)
            if (each) each->SetEnabled(true);
    }};

    co_await FrameEnd{};
    Pixels picture;
    picture.rgba = Renderer::ReadPixels(picture.width, picture.height);
    if (createNewInstance) canvas->SetEnabled(false);  // or it would cover the screen until it goes
    // Called through a copy, so the listener may replace or clear OnPictureTaken while it runs.
    if (const auto listener = OnPictureTaken; listener && !picture.rgba.empty()) listener(picture.ToPng());
}
