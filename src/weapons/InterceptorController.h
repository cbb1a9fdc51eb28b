// One interceptor craft.
#pragma once

#include "engine/objects/Component.h"

struct LUTItct;

enum class EItctState { ready = 1, normal, destroyed };
enum class EInterceptorKind { IC_natter = 1, IC_marceline, IC_swordfish, IC_monster1, IC_tron };

class InterceptorController : public Component {
public:
    EItctState eItctState = EItctState::ready;
    EInterceptorKind kind = EInterceptorKind::IC_natter;
    bool bEquip = false;  // an extra craft that equipment adds for the battle
    bool bOut = false;    // it has taken off
    int idObject = 0;
    Shared<LUTItct> lutItct;
    // Extra craft end with the battle and are no loss.
    bool IsLost() const { return eItctState == EItctState::destroyed && !bEquip; }
};
