// What the tooltip says about a picture, found by the picture's name.
#pragma once

#include <string>

struct PictureInfo {
    std::string name, description;  // texts or text keys; both empty for a picture that stands for nothing
    bool upgradeModule = false;

    // `damageFactor` is what the equipment of the ship in view makes of its craft's damage.
    static PictureInfo Of(const std::string& picture, float damageFactor);
};
