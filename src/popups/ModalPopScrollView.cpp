/*
 * AutoOpenModal has an empty body, so calling it leaves bOpen unchanged.
 */
#include "popups/ModalPopScrollView.h"

void ModalPopScrollView::AutoOpenModal() {}
