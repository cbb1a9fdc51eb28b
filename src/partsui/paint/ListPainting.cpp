/*
 * Tints the images of a badge with a paint's main and secondary colours; images that the layout
 * lacks are skipped, and a colour text that cannot be parsed gives the default Colour.
 */
#include "partsui/paint/ListPainting.h"

#include "resources/ResManager.h"

template struct Registered<ListPainting>;

void ListPainting::SetPainting(int id_lut_item) {
    const auto paint = [](const Ref<Image>& image, const std::string& colour) {
        if (image) image->colour = Colour::Parse(colour).value_or(Colour());
    };
    const Ref<ResManager> paints = ResManager::instance();
    const std::string main = paints->GetPaintMainColor(id_lut_item), sub = paints->GetPaintSubColor(id_lut_item);
    paint(imgBg, main);
    paint(imgIcon, main);
    paint(imgSubBg, sub);
    paint(imgSubIcon, sub);
}
