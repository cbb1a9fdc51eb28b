/*
 * Stores both actions in one change listener, which picks by the new state and plays the sound
 * even where that action is empty.
 */
#include "core/widgets/UICheckBoxButton.h"

#include "boot/sound/SoundManager.h"

template struct Registered<UICheckBoxButton>;

void UICheckBoxButton::SetCheckBoxBtn(bool bOn, Action callbackOn, Action callbackOff) {
    SetBtnState(bOn);
    onChange = [callbackOn = std::move(callbackOn), callbackOff = std::move(callbackOff)](bool now) {
        if (const Action& call = now ? callbackOn : callbackOff) call();
        SoundManager::instance()->PlaySoundEtcBtn();
    };
}
