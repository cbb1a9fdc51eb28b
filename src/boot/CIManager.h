// The first screen of all: the makers' mark. It settles the language and lays out the texts of a first run.
#pragma once

#include "boot/StartUpScreen.h"

class CIManager : public StartUpScreen {
public:
    Ref<Object> objCi;
    void OnStart() override;
    FIELDS(objCi)

private:
    void CreateTxtFile();
    Routine CoShowCi();
    Routine CoHideCi();
};
