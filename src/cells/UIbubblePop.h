// The tooltip: names and describes a picture that the player has touched. It opens from the touch towards the middle of
// the screen, and the next press anywhere closes it. PopupManager::OpenBubblePop shows it.
#pragma once

#include "engine/widgets/Widgets.h"

class ListLimitBreaker;

class UIbubblePop : public Component {
public:
    static constexpr bool kOnCanvas = true;
    UIbubblePop();

    Ref<Rect> rectT;        // stands at the touch
    Ref<Rect> rectbubble;   // the frame, turned so that its tail points at the touch
    Ref<Rect> rectcontens;  // takes the size of its texts
    Ref<Label> txtName, txtBox;
    Ref<Image> uiIcon;
    Ref<ListLimitBreaker> listLimitBreaker;  // takes the place of the icon for upgrade modules
    float swidth = 0, sheight = 0;           // of the window, in pixels

    // Places are pixels from the lower left corner. The first form finds its texts by the name of the picture.
    void SetBubblePop(const Sprite* sprite, Vec3 pos);
    // With `limititem` the icon or badge stays as SetItemInfo chose it.
    void SetBubblePop(const Sprite* sprite, Vec3 pos, const std::string& str, const std::string& str2, bool limititem);
    // Gives the name and the description, both empty for a picture that stands for nothing.
    void SetItemInfo(const Sprite* sprite, std::string& str, std::string& str2);

    void OnFrame() override;
    FIELDS(rectT, rectbubble, rectcontens, txtName, txtBox, uiIcon, listLimitBreaker)

private:
    void ShowBadge(bool badge);
    void PlaceAt(Vec2 pixels);
};
