#pragma once

#include "engine/basics/Ref.h"

class Button;
class InputField;

// Return in a field of one line clicks the button that belongs to it. Leaving the field in any other way does not.
// With `keepTyping` the field takes the next line at once.
void ClickOnReturn(Ref<InputField> field, Ref<Button> button, bool keepTyping = false);
