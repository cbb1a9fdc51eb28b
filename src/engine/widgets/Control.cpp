/*
 * Keeps the pressed and the switched-off look of a control. Pointer events only change `lowered`
 * through Lower; OnLateFrame then settles the picture and calls ShowOff when `interactable` has
 * changed.
 */
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"

bool Control::Works() const { return interactable && Shown() && CanvasGroup::Above(*object).interactable; }

void Control::OnPointerDown(const Pointer&) {
    if (Works()) Lower(true);
}

void Control::OnPointerUp(const Pointer&) { Lower(false); }

void Control::OnPointerLeave(const Pointer&) { Lower(false); }

void Control::OnDisable() { Lower(false); }

const Sprite* Control::Look() const { return !interactable ? off : lowered ? pressed : nullptr; }

// Game code sets `interactable`, pictures and colours at any time, so the look follows once a frame.
void Control::OnLateFrame() {
    if (lowered && !interactable) Lower(false);
    if (looksOff != !interactable) ShowOff(!interactable);
    if (!image) image = object->Get<Image>();
    if (!image) return;
    // A picture that is none of the looks was set by game code and becomes the usual one to return
    // to.
    if (!image->sprite || !IsLook(image->sprite)) usual = image->sprite;
    const Sprite* look = Look();
    image->sprite = look ? look : usual;
}

void Control::ShowOff(bool isOff) {
    looksOff = isOff;
    if (whileOff) whileOff->SetActive(isOff);
    if (offColour.a <= 0) return;
    const auto change = [&](Graphic* graphic, Colour& before) {
        if (!graphic) return;
        // The off colour itself is never remembered as the usual one, while a colour set meanwhile
        // survives switching on.
        if (graphic->colour != offColour) before = graphic->colour;
        graphic->colour = isOff ? offColour : before;
    };
    change(label.Get(), usualLabel);
    change(icon.Get(), usualIcon);
}

void Control::Lower(bool down) {
    // Without this a second release would move the face by `sink` again.
    if (lowered == down) return;
    lowered = down;
    if (face) face->at.y += down ? -sink : sink;
}
