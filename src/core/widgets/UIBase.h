// The base of the game screen's large panels: the managers that they use most, and how the panel stack opens, closes
// and refreshes them.
#pragma once

#include <functional>

#include "core/Action.h"
#include "core/animation/EUiAnimation.h"
#include "engine/objects/Component.h"

class BlackBoxManager;
class GameManager;
class PartsManager;
class PopupManager;
class ResManager;
class SectorManager;
class UIAnimationController;
class WWWServer;

class UIBase : public Component {
public:
    Ref<UIAnimationController> uianimation;  // of the root canvas

    void OnCreate() override;
    // Each panel keeps the action, which runs once when the opening or closing has ended, and plays its clips.
    virtual void OpenPopAnimation(Action action);
    virtual void ClosePopAnimation(Action action);
    // Redraws the panel from the present data.
    virtual void RefreshPanel() {}
    // Runs what is kept, the closing first.
    void DoCallBack();

    Ref<GameManager> GM() const;
    Ref<WWWServer> WWWS() const;
    Ref<ResManager> RESM() const;
    Ref<SectorManager> STM() const;
    Ref<BlackBoxManager> BBM() const;
    Ref<PopupManager> POPM() const;
    Ref<PartsManager> PM() const;

protected:
    Action openCallback, closeCallback;

    // Play clips one after the other as the opening or the closing of this panel; `ended` comes before the panel stack
    // hears of it.
    void PlayOpening(std::initializer_list<EUiAnimation> clips, Action ended = {});
    void PlayClosing(std::initializer_list<EUiAnimation> clips, Action ended = {});
    // The same for a sequence that neither opens nor closes the panel.
    void PlayClips(std::initializer_list<EUiAnimation> clips, Action ended = {});
    // The queue for other sequences, also before the panel was ever shown.
    UIAnimationController& Queue();
};
