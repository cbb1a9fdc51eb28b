/*
 * Shows a reward and asks whether to watch an advert for it. SetShowAdPopup stores both handlers
 * and wires the buttons before it shows the popup; each choice then hides the popup, and only the
 * two answers pass on a handler.
 */
#include "market/adverts/ShowAdPopupSelect.h"

#include "cells/PictureInfo.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "engine/widgets/Input.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"

template struct Registered<ShowAdPopupSelect>;

// As a reward, this picture is named after another item than in tooltips, wherever the item table has that one.
static constexpr const char* kCerberusPicture = "icon_part_cerberus_05";
static constexpr int kCerberusRewardItem = 53;

void ShowAdPopupSelect::SetShowAdPopup(int id_lut_item, int count, BasePopupDel ok, BasePopupDel no) {
    delOk = std::move(ok);
    delNo = std::move(no);
    titleText->text = Localized("STRKEY#NOTICETITLE");
    okText->text = Localized("STRKEY#ASK#SHOWAD#YES");
    noText->text = Localized("STRKEY#ASK#SHOWAD#NO");
    okText->colour = noText->colour = PublicVar::colorDefaultWhite;
    Utills::AddButtonEvent(btnOk, [this] { ClickOk(); });
    Utills::AddButtonEvent(btnNo, [this] { ClickNo(); });
    Utills::AddButtonEvent(btnExit, [this] { ClickExit(); });

    imgIcon->sprite = ResManager::instance()->GetItemIcon(id_lut_item);
    // Name and description are found by the picture's name instead of the item id. The one picture
    // in kCerberusPicture takes them from the item table, and falls back on the picture's own
    // texts if that row is missing.
    const PictureInfo reward = PictureInfo::Of(imgIcon->sprite->name, 1);
    const Shared<LUTItem> module =
        imgIcon->sprite->name == kCerberusPicture ? WWWServer::instance()->GetLUTItem(kCerberusRewardItem) : nullptr;
    itemNameText->text = Localized(module ? module->name : reward.name);
    itemScrText->text = Localized(module ? module->desc : reward.description);
    itemCountText->text = Concat("x", count);
    Show();
}

void ShowAdPopupSelect::OnFrame() {
    // The Return key takes the same path as the ok button.
    if (Input::KeyPressed("Return")) ClickOk();
}
