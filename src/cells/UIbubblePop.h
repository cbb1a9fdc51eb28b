// Tells what an item is, beside its picture.
#pragma once

#include "engine/objects/Component.h"

class Sprite;

class UIbubblePop : public Component {
public:
    virtual void SetBubblePop(const Sprite* sprite, Vec3 pos) = 0;
    virtual void SetBubblePop(const Sprite* sprite, Vec3 pos, const std::string& str, const std::string& str2,
                              bool limititem) = 0;
};
