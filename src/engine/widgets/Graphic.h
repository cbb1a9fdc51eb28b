// What is seen of a widget: an image or a label. Each can be tinted, greyed, faded, and catch touches.
#pragma once

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "engine/objects/Rect.h"

class Graphic : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Colour colour;
    bool grey = false;      // drawn without colour
    bool touchable = true;  // catches touches that fall on its rectangle

    // Fades from the present opacity to another, from 0 to 1, which multiplies the colour's own. Goes on at time scale
    // 0.
    void FadeTo(float opacity, float seconds);
    float Opacity() const;

    // The size it would like to have: a picture's own, a text's extent.
    virtual Vec2 PreferredSize() const { return Vec2(0); }
    // Its picture, by which a Mask on the same object hides what lies below.
    virtual const Sprite* Picture() const { return nullptr; }
    // Draws itself into its rectangle; `alpha` is that of the groups above.
    virtual void Draw(DrawList& list, const Mat4& matrix, float alpha) = 0;

    FIELDS(colour, grey, touchable)

protected:
    Tint TintAt(float groupAlpha) const;

private:
    float fadeFrom = 1, fadeTo = 1, fadeSeconds = 0;
    double fadeStart = 0;
};

class Image : public Graphic {
public:
    const Sprite* sprite = nullptr;  // none draws the plain colour, or nothing as long as that is white
    std::string type;                // "simple", "sliced", "tiled", "filled" or "cover", which crops the picture to the
                                     // shape of its rectangle; empty: sliced when the sprite has borders
    std::string fillFrom = "left";   // "left", "right", "up", "down", or "round": clockwise from the top
    float fill = 1;                  // a picture with borders is not cut but made shorter, so that it keeps its head
    const Sprite* head = nullptr;    // a light at the end of a filling
    bool keepAspect = false;
    bool glowing = false;

    void SetNativeSize();
    Vec2 PreferredSize() const override;
    const Sprite* Picture() const override { return sprite; }
    void Draw(DrawList& list, const Mat4& matrix, float alpha) override;
    FIELDS(sprite, type, fillFrom, fill, head, keepAspect, glowing)
};
