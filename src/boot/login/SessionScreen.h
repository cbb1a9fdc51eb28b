// What the title screen and the screen that renews a session share: they come up from black over a drifting sky, log in
// with the remembered account and go on to the game.
#pragma once

#include "engine/widgets/Graphic.h"

class LoginEffectCamera;
struct DefaultMsg;
struct ReqLoginOutput;

class SessionScreen : public Component {
public:
    Ref<Image> imgBlackSprite;
    Ref<LoginEffectCamera> loginEffectCamera;
    FIELDS(imgBlackSprite, loginEffectCamera)

protected:
    void Begin();
    void FadeIn();  // from black
    // Brings the tables up to date if need be, and logs in.
    void LogIn();
    virtual void RealLogin();  // The tables are current: the request goes out.
    virtual void LoggedIn(const ReqLoginOutput&) {}
    // The reply is empty when none came; the message about that leads on by itself.
    virtual void Refused(const DefaultMsg& reply) = 0;

private:
    Routine LoginFadeOut(float seconds);
};
