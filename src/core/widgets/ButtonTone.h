// The colour of a bright button tells what it does: teal goes on, amber spends, red destroys.
#pragma once

class Button;

enum class EButtonTone { GoesOn, Spends, Destroys };

// For a TextButton of the usual size whose meaning changes with what it is asked.
void SetButtonTone(Button& button, EButtonTone tone);
