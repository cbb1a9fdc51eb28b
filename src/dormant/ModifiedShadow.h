// Effects on the shape of a widget that templates may name. Neither changes anything: the widget is drawn as it is, and
// labels bring their own shadows and outlines.
#pragma once

#include "engine/objects/Component.h"

class ModifiedShadow : public Component {
public:
    static constexpr bool kOnCanvas = true;
    virtual void ModifyVertices(List<Vec3>&) {}  // does nothing
};

class CircleOutline : public ModifiedShadow {
public:
    int m_circleCount = 2, m_firstSample = 4, m_sampleIncrement = 2;
    FIELDS(m_circleCount, m_firstSample, m_sampleIncrement)
};
