/*
 * Fills a popup with its texts, the item's icon and count, and the actions for yes and no, and
 * then shows it. While it runs, the Return key does the same as a tap on the yes button.
 */
#include "market/ShowAdPopupSelect.h"

#include "cells/PictureInfo.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "engine/widgets/Input.h"
#include "resources/ResManager.h"

template struct Registered<ShowAdPopupSelect>;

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
    // The texts are looked up by the name of the sprite and not by the item's number, so the icon
    // must be set first.
    const PictureInfo reward = PictureInfo::Of(imgIcon->sprite->name, 1);
    itemNameText->text = Localized(reward.name);
    itemScrText->text = Localized(reward.description);
    itemCountText->text = Concat("x", count);
    Show();
}

void ShowAdPopupSelect::OnFrame() {
    if (Input::KeyPressed("Return")) ClickOk();
}
