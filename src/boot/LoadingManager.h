// The bridge between two screens: it loads the one that is wanted and lets it take over.
#pragma once

#include "engine/objects/Component.h"

class LoadingAnimation;

class LoadingManager : public Component {
public:
    Ref<LoadingAnimation> loadingPop;
    void OnStart() override;
    FIELDS(loadingPop)

private:
    Routine StartLoad();
};
