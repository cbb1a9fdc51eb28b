/*
 * Sets up Kiv's variant of the story dialogue: it swaps in its own show and hide clips and
 * otherwise hands everything to DialogPopup, adding only a fixed time of 2.5 seconds for a line to
 * stay.
 */
#include "missions/events/KIVDialog.h"

template struct Registered<KIVDialog>;

static constexpr float kKivLineStaysSeconds = 2.5f;

KIVDialog::KIVDialog() {
    showClip = "KIVDialogPopup";
    goneClip = "KIVDialogPopupGone";
}

void KIVDialog::SetDialogPopup(int event, int pack, const List<Shared<LUTDialog>>& lines, DialogPopupDel closed,
                               bool autoNext, bool clickNext, bool blackBG) {
    DialogPopup::SetDialogPopup(event, pack, lines, std::move(closed), autoNext, clickNext, blackBG,
                                kKivLineStaysSeconds);
}
