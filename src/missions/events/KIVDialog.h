// A dialogue on the channel of Kiv's studio. It comes on and goes off like a broadcast, and its lines move on by
// themselves after a while.
#pragma once

#include "popups/story/DialogPopup.h"

class KIVDialog : public DialogPopup {
public:
    KIVDialog();
    void SetDialogPopup(int event, int pack, const List<Shared<LUTDialog>>& lines, DialogPopupDel closed, bool autoNext,
                        bool clickNext, bool blackBG);

    // Nothing calls these at present.
    void EndMirelNotice() { EndTypingText(); }
};
