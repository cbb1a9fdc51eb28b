// A collection of part pictures, by number or by name.
#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/objects/Component.h"

class AddPartsIcon : public Component {
public:
    List<const Sprite*> arrPartsIcon, sprites;
    std::string collectionName, folderName;
    const Sprite* texture = nullptr;  // the sheet that they were cut from

    // None when there is no such picture.
    const Sprite* GetSprite(int index) const;
    const Sprite* GetSprite(const std::string& name) const;
    FIELDS(arrPartsIcon, sprites, collectionName, folderName, texture)
};
