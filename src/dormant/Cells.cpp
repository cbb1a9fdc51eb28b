// What src/cells offers by name, though nothing calls it at present.
#include "cells/ScrollViewItem.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "popups/PopupManager.h"

// Shared by the notices at the end, which differ just in their key.
static void RefuseOrder(const char* key) { PopupManager::instance()->OpenNoticePopup(Localized(key), false); }

void ScrollViewItem::SelectItem() {
    // Without a selectSprite the button keeps the picture it has.
    if (selectSprite) btnItem->object->Get<Image>()->sprite = selectSprite;
}

void ScrollViewItem::SetLanguage(int /*lan*/, const std::string& str, Action callback) {
    txtName->text = str;
    Utills::AddButtonEvent(btnItem, std::move(callback));
}

// The item's fields serve other contents here: the two cost labels hold progress and time, and
// imgSlider holds the picture found under the path.
void ScrollViewItem::SetBlackBox(const std::string& path, const std::string& title, const std::string& contents,
                                 const std::string& progress, const std::string& time) {
    imgSlider->sprite = ResManager::instance()->GetSprite(path);
    txtName->text = title;
    txtDescription->text = contents;
    txtCostValue1->text = progress;
    txtCostValue2->text = time;
}

// Letters use the same fields as SetBlackBox, so a change to that layout changes letters too.
void ScrollViewItem::SetMailBox(const std::string& path, const std::string& title, const std::string& contents,
                                const std::string& progress, const std::string& time) {
    SetBlackBox(path, title, contents, progress, time);
}

// The icon is tinted red instead of shown in grey, and the reason takes the place of the
// description.
void ScrollViewItem::SetConstructItemUnAble(const std::string& str) {
    stIcon->grey = false;
    txtCostValue1->colour = stIcon->colour = txtDescription->colour = PublicVar::colorRed;
    txtDescription->text = str;
}

// The path is not used; face number 1 is shown instead. ShowFace comes last so that SetBlackBox,
// which assigns a sprite of its own, cannot overwrite what it sets.
void ScrollViewItem::SetBattleLog(const std::string& /*path*/, const std::string& title, const std::string& contents,
                                  const std::string& progress, const std::string& time) {
    constexpr int kFirstMate = 1;
    SetBlackBox("", title, contents, progress, time);
    ShowFace(kFirstMate);
}

void ScrollViewItem::BluePrintLackNotice() { RefuseOrder("STRKEY#NEED#MORE#BLUEPRINT"); }
void ScrollViewItem::CCLevelLackNotice() { RefuseOrder("STRKEY#ERR#NOENOUGH#CCLEVEL"); }
void ScrollViewItem::PartsPowerLackNotice() { RefuseOrder("STRKEY#NEED#MORE#POWER"); }
void ScrollViewItem::PartsLimitBuildNumNotice() { RefuseOrder("STRKEY#CANT#BUILD#PARTS"); }
void ScrollViewItem::MaxRobotNotice() { RefuseOrder("STRKEY#ERR#ROBOT#BUSY"); }
