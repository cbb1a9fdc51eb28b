/*
 * Puts a goal and its progress into two labels, unchanged.
 */
#include "core/widgets/UIGoalText.h"

template struct Registered<UIGoalText>;

void UIGoalText::SetScript(const std::string& goal, const std::string& progress) {
    txtScript->text = goal;
    txtProgress->text = progress;
}
