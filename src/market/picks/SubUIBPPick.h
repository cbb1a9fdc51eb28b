// The cards of a draw of several blueprints. The player turns them one by one or all at once, and may leave when all
// lie open.
#pragma once

#include "engine/widgets/Widgets.h"

class ListBPPick;

class SubUIBPPick : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> maskbg;
    List<Ref<ListBPPick>> listBp;
    Ref<Button> btnBack, btnSkip;
    bool bEndGacha11OpenAnimation = false;  // the cards are dealt and can be turned
    int opencnt = 0, maxcnt = 0;

    void InitBpSet();
    void SetItem(const List<int>& arr_lut_item);
    void OnSkip() { StartRoutine(&SubUIBPPick::CoSkip); }
    void FlipOpenCallBack();
    bool IsAllBPOpen() const { return opencnt >= maxcnt; }
    void ShowMask(const Sprite* picture) { maskbg->sprite = picture; }
    bool GetEndGacha11OpenAnimation() const { return bEndGacha11OpenAnimation; }

    FIELDS(maskbg, listBp, btnBack, btnSkip)
    OPERATIONS(OnBack)

    // Nothing calls these at present.
    void SetEndGacha11OpenAnimation(bool ended) { bEndGacha11OpenAnimation = ended; }
    // Fades the cards out, without closing the screen.
    void OnBack();

private:
    void ShowButtons(bool allOpen);
    Routine CoSkip();
};
