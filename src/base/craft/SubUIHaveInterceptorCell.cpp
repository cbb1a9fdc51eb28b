/*
 * Fills one hangar cell with the icon and count of a craft, and at a count of zero hides the
 * number, greys the icon and fades both pictures.
 */
#include "base/craft/SubUIHaveInterceptorCell.h"

#include "core/widgets/ItemSlot.h"
#include "engine/basics/Format.h"
#include "resources/ResManager.h"

template struct Registered<SubUIHaveInterceptorCell>;

void SubUIHaveInterceptorCell::SetItctInfo(int kind, int lv, int count) {
    imgItct->sprite = ResManager::instance()->GetItctIcon(kind, lv);
    txtCnt->text = Format("x {0}", count);
    txtCnt->object->SetActive(count > 0);
    imgItct->grey = count <= 0;
    object->Get<Image>()->colour.a = imgItct->colour.a = count > 0 ? 1 : ItemSlot::kEmptyStrength;
}
