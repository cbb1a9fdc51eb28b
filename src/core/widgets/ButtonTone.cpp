/*
 * Gives a button one of three looks by setting its picture, its pressed picture and, if it has a
 * label, the ink.
 */
#include "core/widgets/ButtonTone.h"

#include "engine/basics/Format.h"
#include "engine/widgets/Widgets.h"

void SetButtonTone(Button& button, EButtonTone tone) {
    static constexpr struct {
        const char *picture, *ink;
    } kLooks[] = {{"key-teal", "#04222C"}, {"key-amber", "#2B1503"}, {"key-red", "#FFFBEF"}};
    // The tone is the index, so kLooks must keep the order of EButtonTone.
    const auto& look = kLooks[static_cast<size_t>(tone)];
    button.object->Get<Image>()->sprite = Sprites::Find(look.picture);
    button.pressed = Sprites::Find(Concat(look.picture, "-down"));
    if (button.label) button.label->colour = *Colour::Parse(look.ink);
}
