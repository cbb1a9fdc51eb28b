#include "ship/PartsController2DIcon.h"

#include "net/WWWServer.h"
#include "resources/ResManager.h"

template struct Registered<PartsController2DIcon>;

void PartsController2DIcon::OnCreate() {
    for (const Ref<Image>& image : object->GetAllInChildren<Image>(Hidden::Include)) {
        const std::string &name = image->object->name, &tag = image->object->tag;
        if (name == "listBottomImg") listBottomImg.push_back(image);
        if (name == "listMainImg") listMainImg.push_back(image);
        if (name == "listTopImg") listTopImg.push_back(image);
        if (tag == "color_main") listMain.push_back(image);
        if (tag == "color_sub") listSub.push_back(image);
    }
}

Shared<GeneralLUTParts> PartsController2DIcon::InitPart(Shared<Parts> parts) {
    dataParts = parts;
    parts->partsSizeX = partsSizeX;
    parts->partsSizeY = partsSizeY;
    generalLutParts = WWWServer::instance()->GetGeneralParts(parts->kind_parts, std::max(parts->level, 1));
    return generalLutParts;
}

void PartsController2DIcon::ChangePainting(int id_lut_item, int is_influencer) {
    Colour main, sub;
    ResManager::instance()->GetPaintColor(id_lut_item, dataParts->kind_parts, dataParts->level, main, sub,
                                          is_influencer);
    for (const Ref<Image>& image : listMain) image->colour = main;
    for (const Ref<Image>& image : listSub) image->colour = sub;
}
