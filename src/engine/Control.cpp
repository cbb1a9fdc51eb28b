/*
 * Keeps a control's lowered and off looks in step with its state. Pointer events move the face at
 * once through Lower, while OnLateFrame picks the sprite and the off colours.
 */
#include "engine/Canvas.h"
#include "engine/Widgets.h"

bool Control::Works() const { return interactable && Shown() && CanvasGroup::Above(*object).interactable; }

void Control::OnPointerDown(const Pointer&) {
    held = true;
    if (Works()) Lower(true);
}

void Control::OnPointerUp(const Pointer&) {
    held = false;
    Lower(false);
}

void Control::OnPointerLeave(const Pointer&) {
    held = false;
    Lower(false);
}

void Control::OnDisable() {
    held = false;
    Lower(false);
}

const Sprite* Control::Look() const {
    if (!interactable) return off;
    return lowered && pressed ? pressed : normal;
}

// Game code sets `interactable` and sprites at any time, so the look follows once a frame and only where it changes.
void Control::OnLateFrame() {
    if (lowered && !interactable) Lower(false);
    if (looksOff == interactable) ShowOff(!interactable);
    const Sprite* wanted = Look();
    if (wanted == look) return;
    // A null look is remembered too, but the image keeps its last sprite.
    look = wanted;
    if (!image) image = object->Get<Image>().Get();
    if (wanted && image) image->sprite = wanted;
}

void Control::ShowOff(bool isOff) {
    looksOff = isOff;
    if (whileOff) whileOff->SetActive(isOff);
    if (offColour.a <= 0) return;
    const auto change = [&](Graphic* graphic, Colour& usual) {
        if (!graphic) return;
        // OnLateFrame calls this only when the state flips; a second call with true would save
        // offColour as the usual colour.
        if (isOff) usual = graphic->colour;
        graphic->colour = isOff ? offColour : usual;
    };
    change(label.Get(), labelColour);
    change(icon.Get(), iconColour);
}

void Control::Lower(bool down) {
    // Without this check a release followed by a leave would raise the face twice.
    if (lowered == down) return;
    lowered = down;
    if (face) face->at.y += down ? -sink : sink;
}
