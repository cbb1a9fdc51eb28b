// Lays out the children of an object: in a row, a column or a grid, and fits objects to what they hold. It happens once
// a frame before drawing, or at once on demand.
#pragma once

#include "engine/Rect.h"

class LayoutGroup : public Component {
public:
    float left = 0, right = 0, top = 0, bottom = 0;  // padding
    float spacing = 0;
    std::string align = "left top";  // of the children: "left", "centre", "right" and "top", "middle", "bottom"
    bool stretch = false;            // children fill the other direction
    bool share = false;              // children share the whole length
    bool reversed = false;

    virtual void Arrange() = 0;
    virtual Vec2 PreferredSize() const = 0;
    FIELDS(left, right, top, bottom, spacing, align, stretch, share, reversed)
};

class RowLayout : public LayoutGroup {
public:
    void Arrange() override;
    Vec2 PreferredSize() const override;
};

class ColumnLayout : public LayoutGroup {
public:
    void Arrange() override;
    Vec2 PreferredSize() const override;
};

class GridLayout : public LayoutGroup {
public:
    Vec2 cell{100};
    Vec2 gap{0};
    int columns = 0;  // 0: as many as fit
    void Arrange() override;
    Vec2 PreferredSize() const override;
    FIELDS(cell, gap, columns)
};

// What a child asks of its group.
class LayoutElement : public Component {
public:
    bool ignore = false;
    Vec2 minimum{0}, preferred{-1};  // -1: what its picture, text or group asks for
    FIELDS(ignore, minimum, preferred)
};

// Takes the size of its text, picture or group.
class Fitter : public Component {
public:
    bool width = false, height = true;
    Vec2 extra{0};
    Vec2 most{0};  // 0 no limit
    void Fit();
    FIELDS(width, height, extra, most)
};

class Layout {
public:
    static void Update();                        // all shown groups and fitters
    static void Rebuild(Ref<Object> object);     // one at once, from its leaves up
    static Vec2 PreferredSize(const Object& object);
};
