// Renews the session of a running game without asking the player anything.
#pragma once

#include "boot/login/SessionScreen.h"

class ReLoginManager : public SessionScreen {
public:
    void OnStart() override;
    void LoginUpdate();

protected:
    void RealLogin() override;
    void Refused(const DefaultMsg& reply) override;

private:
    Routine CoLeave();
};
