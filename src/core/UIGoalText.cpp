/*
 * Puts a goal and its progress into two text fields.
 */
#include "core/UIGoalText.h"

static const Registered<UIGoalText> registered;

void UIGoalText::SetScript(const std::string& goal, const std::string& progress) {
    txtScript->text = goal;
    txtProgress->text = progress;
}
