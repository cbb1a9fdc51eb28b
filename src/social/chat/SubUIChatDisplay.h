// A row of the chat's options: a language, and the two halves of a switch for whether its messages are listed.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class SubUIChatDisplay : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtName;
    Ref<Button> btnOn, btnOff;
    int lancode = 0;

    void SetInfo(int lan, Action on, Action off);
    void SetLocal();
    void ShowListed(bool listed);  // the half that can't be pressed is the one that holds
    FIELDS(txtName, btnOn, btnOff)
};
