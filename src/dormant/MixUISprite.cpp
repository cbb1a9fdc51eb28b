/*
 * Has CanvasScreenShot take a picture of the canvas and writes the PNG it hands back to the
 * documents folder. sssStart sets the shared callback before it asks for the picture, since the
 * result comes back only through that callback.
 */
#include "dormant/MixUISprite.h"

#include "core/RTLOG.h"
#include "dormant/CanvasScreenShot.h"
#include "engine/storage/Documents.h"

template struct Registered<MixUISprite>;

static void SaveScreenShot(const std::string& png) {
    constexpr const char* kFile = "CanvasScreenShot.png";
    RTLOG::CLOGN("Picture taken");
    if (Documents::Write(kFile, png)) RTLOG::CLOGN((Documents::Folder() / kFile).string());
}

void MixUISprite::OnEnable() {
    // Compares by type: a plain function of this signature is taken off, a lambda stays.
    if (CanvasScreenShot::OnPictureTaken.target<decltype(&SaveScreenShot)>()) CanvasScreenShot::OnPictureTaken = {};
}

void MixUISprite::sssStart() {
    CanvasScreenShot::OnPictureTaken = SaveScreenShot;
    const Ref<CanvasScreenShot> camera = Object::FindAnywhere("CanvasScreenShot")->Get<CanvasScreenShot>();
    camera->takeScreenShot(canvasToSreenShot, SCREENSHOT_TYPE::IMAGE_ONLY, false);
}
