// The editor's colour panel: it chooses the design's paint, and tries out or saves other colours for a paint.
#pragma once

#include "engine/widgets/Widgets.h"

class UIShipMakerColorArea : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnPaint;  // the pattern of the paints' buttons
    Ref<InputField> inputMain, inputSub;
    Ref<Image> imgMain, imgSub;
    Ref<Button> btnApply, btnSave, btnReset;
    int nSelectIdLutItem = 0;  // 0: no paint, each part has the colours of its kind

    void SetShip(int id_painting);  // of a design that was loaded
    void OnClickColor(int id_lut_item);
    void OnEndInputMain(const std::string& text) { TakeColour(text, *imgMain); }
    void OnEndInputSub(const std::string& text) { TakeColour(text, *imgSub); }
    void OnApplyColor();
    void OnSaveColor();  // into the game's own file of colours
    void OnResetColor();

    void OnStart() override;
    FIELDS(btnPaint, inputMain, inputSub, imgMain, imgSub, btnApply, btnSave, btnReset)

private:
    int originalShipColor = 0;
    void TakeColour(const std::string& text, Image& swatch);
    void ShowColourTexts();
    void ShowPaints();
};
