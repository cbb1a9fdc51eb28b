// The screen of all widgets, states and effects, for whoever builds screens: ./play --screen Gallery. The arrow keys
// and the digits turn its pages.
#pragma once

#include "engine/widgets/Widgets.h"

class Gallery : public Component {
public:
    List<Ref<Object>> page;
    OptionalRef<Button> held;        // shown as if a finger lay on it
    OptionalRef<InputField> typing;  // has the focus
    OptionalRef<Label> spoken;       // types itself

    void OnStart() override;
    void OnFrame() override;
    void Turn(int to);
    FIELDS(page, held, typing, spoken)
    OPERATIONS(Turn)

private:
    int open = 0;
    Routine CoSpeak();
};
