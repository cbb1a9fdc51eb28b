// Pictures as screens pick them from lists and show them.
#pragma once

#include "engine/widgets/Graphic.h"

// By its number from 0; none beyond the list.
const Sprite* PictureAt(const std::vector<const Sprite*>& pictures, int number);
// By its name; none where nobody has drawn it.
const Sprite* FindPicture(const std::string& name);
// An image without a picture hides. The second form makes it as large as it is drawn.
void ShowPicture(Image& image, const Sprite* picture);
void ShowInOwnSize(Image& image, const Sprite* picture);
