// Pictures that popups pick from their lists.
#pragma once

#include "engine/Graphic.h"

// By its number from 0; none beyond the list.
const Sprite* PictureAt(const std::vector<const Sprite*>& pictures, int number);
// An image without a picture hides. The second form makes it as large as it is drawn.
void ShowPicture(Image& image, const Sprite* picture);
void ShowInOwnSize(Image& image, const Sprite* picture);
