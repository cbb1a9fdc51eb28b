// Lays out the children of an object: in a row, a column or a grid, and fits objects to what they hold. It happens once
// a frame before drawing, or at once on demand; first all widths, then the heights that follow from them.
//
// A child keeps its size unless it has a LayoutElement or Fitter, or its group stretches or shares. Where the room is
// too small, those with a Fitter give way. What has no length takes no gap. Places count from the upper left corner of
// the group. A group whose children have not changed leaves them where code moves them.
#pragma once

#include "engine/objects/Rect.h"

class LayoutGroup : public Component {
public:
    static constexpr bool kOnCanvas = true;
    float left = 0, right = 0, top = 0, bottom = 0;  // padding
    float spacing = 0;
    std::string align = "left top";  // of the children: "left", "centre", "right" and "top", "middle", "bottom"
    bool stretch = false;            // children fill the other direction
    bool share = false;              // children share the whole length
    bool reversed = false;

    // Places the children along an axis, and what they all take of it.
    virtual void Arrange(int axis) = 0;
    virtual float Preferred(int axis) const = 0;

    void OnEnable() override;
    void OnDisable() override;
    FIELDS(left, right, top, bottom, spacing, align, stretch, share, reversed)

protected:
    List<Ref<Rect>> Members() const;
    float Padding(int axis) const { return axis == 0 ? left + right : top + bottom; }
    // Where content of a length begins, from the left or the top.
    float Begin(int axis, float length) const;
    // Whether anything differs from the last time that it was asked.
    bool Changed(int axis, const List<Ref<Rect>>& members, std::vector<float> measures);
    static void Place(Rect& child, int axis, float from, float length);

private:
    struct Seen {
        List<Ref<Rect>> members;
        std::vector<float> measures;
    };
    std::array<Seen, 2> seen;  // for each axis
};

// A row or a column.
class LineLayout : public LayoutGroup {
public:
    void Arrange(int axis) override;
    float Preferred(int axis) const override;

protected:
    explicit LineLayout(int along) : along(along) {}

private:
    int along;
    std::vector<float> Lengths(const List<Ref<Rect>>& members, int axis) const;
};

class RowLayout : public LineLayout {
public:
    RowLayout() : LineLayout(0) {}
};

class ColumnLayout : public LineLayout {
public:
    ColumnLayout() : LineLayout(1) {}
};

class GridLayout : public LayoutGroup {
public:
    Vec2 cell{100};
    Vec2 gap{0};
    int columns = 0;  // 0: as many as fit
    void Arrange(int axis) override;
    float Preferred(int axis) const override;
    FIELDS(cell, gap, columns)

private:
    int Columns(int members) const;
};

// What a child asks of its group.
class LayoutElement : public Component {
public:
    static constexpr bool kOnCanvas = true;
    bool ignore = false;
    Vec2 minimum{0}, preferred{-1};  // -1: its size, or what its Fitter finds
    float weight = 1;                // its part of the length that is shared; 0 keeps its own
    FIELDS(ignore, minimum, preferred, weight)
};

// Takes the size of its text, picture or group.
class Fitter : public Component {
public:
    static constexpr bool kOnCanvas = true;
    bool width = false, height = true;
    Vec2 extra{0};
    Vec2 most{0};  // 0 no limit
    float Wanted(int axis) const;
    void Fit(int axis);

    void OnEnable() override;
    void OnDisable() override;
    FIELDS(width, height, extra, most)
};

class Layout {
public:
    static void Update();                     // all shown groups and fitters
    static void Rebuild(Ref<Object> object);  // one at once, with all below it
    // What its text, picture and group ask for.
    static float Preferred(const Object& object, int axis);
};
