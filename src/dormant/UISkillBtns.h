// Names the pieces of a skill bar for a screen that lays them out by hand. It does nothing itself.
#pragma once

#include "engine/widgets/Widgets.h"

class UISkillBtns : public Component {
public:
    static constexpr bool kOnCanvas = true;
    List<Ref<Object>> objSkillBtnParents, objLine;
    List<Ref<Button>> skillBtns;
    List<Ref<Label>> skillTexts;
    FIELDS(objSkillBtnParents, objLine, skillBtns, skillTexts)
};
