// An icon and a text side by side. It lays itself out before it is drawn; ExecuteGrid is for those who need the result
// at once.
#pragma once

#include "engine/widgets/Layout.h"

class TextGrid : public RowLayout {
public:
    void ExecuteGrid() { Layout::Rebuild(object); }
};
