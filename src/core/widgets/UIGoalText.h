// One goal of a mission, with how far it is.
#pragma once

#include "engine/widgets/Widgets.h"

class UIGoalText : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtScript, txtProgress;

    void SetScript(const std::string& goal, const std::string& progress);
    void SetActive(bool on) { object->SetActive(on); }
    FIELDS(txtScript, txtProgress)
};
