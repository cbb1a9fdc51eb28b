#include "base/craft/SubUIHaveInterceptorCell.h"

#include "engine/basics/Format.h"
#include "resources/ResManager.h"

template struct Registered<SubUIHaveInterceptorCell>;

void SubUIHaveInterceptorCell::SetItctInfo(int kind, int lv, int count) {
    if (arrImag.empty()) arrImag = object->GetAllInChildren<Image>(Hidden::Include);
    imgItct->sprite = ResManager::instance()->GetItctIcon(kind, lv);
    txtCnt->text = Format("x {0}", count);
    txtCnt->object->SetActive(count > 0);
    for (const Ref<Image>& image : arrImag) image->grey = count <= 0;
}
