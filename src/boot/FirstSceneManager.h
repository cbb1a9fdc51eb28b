// The game's name, while its tables and texts are brought up to date. Then the title screen follows.
#pragma once

#include "boot/StartUpScreen.h"

class FirstSceneManager : public StartUpScreen {
public:
    OptionalRef<Label> txtVersion;  // for testers
    void OnStart() override;
    FIELDS(txtVersion)
    OPERATIONS(ZIzedVersion)

    // Nothing calls these at present.

    // For a tester's button: ends the lasting managers, and marks the request for a review and the menu of fights
    // between players as already shown.
    void ZIzedVersion();

private:
    bool bLoadLogoAnim = false, bLoadLut = false;
    void CheckServerVersion();
    void VersionAndLutCheckEnd(int count, int max);
    void CheckNextScene();
    void BtnClick();
    Routine LogoAnim();
    Routine StartScene();
};
