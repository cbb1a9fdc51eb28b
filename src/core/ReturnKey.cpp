/*
 * Clicks a button when typing in a field ends with Return, provided the button is shown at that
 * moment.
 */
#include "core/ReturnKey.h"

#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"

void ClickOnReturn(Ref<InputField> field, Ref<Button> button, bool keepTyping) {
    field->onEnd = [field, button, keepTyping](const std::string&) {
        if (!Input::KeyPressed("Return") || !button->object->Shown()) return;
        button->Click();
        if (keepTyping) field->Focus();
    };
}
