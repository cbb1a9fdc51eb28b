// Base of the popups: each comes up in the middle of its layer and goes once it is answered.
#pragma once

#include "core/Finally.h"
#include "engine/widgets/Widgets.h"
#include "popups/PopupTypes.h"

class Popup : public Component {
public:
    static constexpr bool kOnCanvas = true;

protected:
    void Show();
    void Hide() { object->SetActive(false); }
    // Answers, then hides. It stays when the answer has filled it anew, as a second message after the first does.
    template <class... Arguments>
    void HideAfter(const std::function<void(Arguments...)>& answer, std::type_identity_t<Arguments>... arguments) {
        const Finally hide{[self = Ref<Popup>(this), asked = filling] {
            if (self && self->filling == asked) self->Hide();
        }};
        if (const auto call = answer) call(arguments...);
    }

private:
    int filling = 0;  // grows whenever it is shown
};
