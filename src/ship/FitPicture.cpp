/*
 * Builds the flat picture of a ship first, since only that tells its size, and then scales it.
 */
#include "ship/FitPicture.h"

#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"

void DrawShipInFrame(const List<Shared<Parts>>& ship, Rect& picture, const Rect& frame,
                     List<Ref<PartsController2DIcon>>& icons, bool myship, int painting, int is_influencer) {
    picture.object->SetActive(true);
    Vec2 size(0);
    PartsManager::instance()->Create2DShipParts(ship, picture.object, icons, size.x, size.y, myship, painting,
                                                is_influencer);
    picture.size = size;
    // If the width decides, 4000 units in a frame of 500 give 0.125, while 1000 units stay at 0.2
    // instead of 0.5.
    const float scale = ScaleToFit(size, frame, kLargestShipInFrame);
    picture.object->SetLocalScale({scale, scale, 1});
}
