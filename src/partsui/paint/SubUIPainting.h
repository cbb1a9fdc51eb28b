// The construction ship's page on which the whole ship gets another paint.
#pragma once

#include "engine/widgets/Widgets.h"

class PartsController2DIcon;
class ScrollViewPainting;
struct Parts;

class SubUIPainting : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rectShip;      // the frame that the ship's picture must fit
    Ref<Rect> rectContents;  // holds the picture
    Ref<Button> btnPreview, btnApply;
    Ref<Label> txtPreView, txtChange, txtChangeValue, txtColorName;
    Ref<Image> imgLoading;
    Ref<Object> objChangebtn;
    Ref<Object> objPreview;  // stays when the rest of the panel steps aside
    Ref<Label> txtColorTitle;
    Ref<Button> btnEndPreview;
    Ref<ScrollViewPainting> swatch;  // the pattern of all swatches
    List<Ref<ScrollViewPainting>> listItem;
    List<Ref<PartsController2DIcon>> listPartsController;
    Ref<ScrollViewPainting> lastSelPainting, applyPainting;  // the selected one, and the one that the ship carries

    void InitPainting();
    void OnSelectItem(Ref<ScrollViewPainting> item);
    // The page steps aside, and the ship itself shows the selected paint.
    void ShowPreview();
    void HidePreView();
    void ApplyColor();
    Routine CoCreate2DShipAndResizeSideRect(List<Shared<Parts>> arrParts, Ref<Rect> content, bool myship);
    Routine CoRotateLoading();
    FIELDS(rectShip, rectContents, btnPreview, btnApply, txtPreView, txtChange, txtChangeValue, txtColorName,
           imgLoading, objChangebtn, objPreview, txtColorTitle, btnEndPreview, swatch)

private:
    void AddIcon(const Shared<Parts>& part, Ref<Object> content, bool myship);
    void SetChangeable(bool changeable);
    void ShowPainted(int id_painting, int64_t uranium);
};

// Marks the painting page in its layout; it has no work of its own.
class SubUIConstructionPainting : public Component {};
