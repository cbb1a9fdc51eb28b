// A row of the chat's options: a language, and the two halves of a switch for whether its messages are listed.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class SubUIChatDisplay : public Component {
public:
    static constexpr bool kOnCanvas = true;
    // The numbers of the nine languages and the keys of their names, in the order of the rows.
    static constexpr std::pair<int, const char*> kLanguages[] = {
        {6, "STRKEY#LANGCH"},  {10, "STRKEY#LANGEN"}, {14, "STRKEY#LANGFR"},
        {15, "STRKEY#LANGDE"}, {22, "STRKEY#LANGJP"}, {23, "STRKEY#LANGKR"},
        {30, "STRKEY#LANGRU"}, {36, "STRKEY#LANGTH"}, {28, "STRKEY#LANGPO"}};

    Ref<Label> txtName;
    Ref<Button> btnOn, btnOff;
    int lancode = 0;

    void SetInfo(int lan, Action on, Action off);
    void SetLocal();
    void ShowListed(bool listed);  // the half that can't be pressed is the one that holds
    FIELDS(txtName, btnOn, btnOff)
};
