// A card of a draw. It lies face down until it is tapped, and shows a blueprint with its number.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Widgets.h"

class ListBPPick : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnOpen;  // works until the card is turned
    Ref<Object> trans2D;  // what turns; the front is drawn mirrored, so that it reads right after the half turn
    Ref<Object> imgFront, imgBack;
    Ref<Image> imgItem;
    Ref<Label> txtTitle, txtNumber;
    Ref<CanvasGroup> canvasGroup;

    // `call` runs when the card has turned.
    void SetListBpPick(int id_lut_item, Action call);
    void OnFlipCard();
    void OnEnable() override;

    FIELDS(btnOpen, trans2D, imgFront, imgBack, imgItem, txtTitle, txtNumber, canvasGroup)

private:
    Action callback;

    void ShowName(const std::string& name);
    void ShowTurn(float part);
    Routine CoFlipCard();
};
