/*
 * Fills one small field of a package in one of two ways. SetGrowListItem shows a level with its
 * uranium and a stamp if it has been paid. SetBpPickItem makes the field a choice: it blinks until
 * the popup returns a blueprint, then ShowChoice stores and shows it before the package is told.
 */
#include "market/ListGrowLvItem.h"

#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/animation/Fades.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"

template struct Registered<ListGrowLvItem>;

static constexpr int kFirstPaidLevel = 2;
static constexpr int kCoreField = 3;  // follows the three blueprints and leaves no choice
static constexpr float kFocusAlphaPerSecond = 3;

void ListGrowLvItem::SetGrowListItem(int idx) {
    const List<int>& amounts = WWWServer::instance()->arr_growth_ura;
    // A layout may have more fields than there are amounts; those left over are hidden.
    object->SetActive(idx < amounts.Count());
    if (idx >= amounts.Count()) return;

    // The first field, idx 0, stands for level 2.
    const int level = idx + kFirstPaidLevel;
    const auto* package = PublicVar::dicPackageItem.Find("nx_growth_pack");
    const Shared<GeneralLUTParts> centre = PartsManager::instance()->GetMyCCParts();
    txtLv->text = Concat("Lv.", level);
    txtCnt->text = Format("x{0:N0}", amounts[idx]);
    // Stamped when the package has been bought and the player's centre has reached the level;
    // without a centre there is no stamp.
    imgStamp->object->SetActive(package && (*package)->count >= 1 && centre && centre->level >= level);
}

void ListGrowLvItem::SetBpPickItem(int idx, std::function<void(ListGrowLvItem&)> call) {
    if (idx == kCoreField) {
        txtLv->text = Localized("STRKEY#CORE");
        return;
    }
    selectLutItem = 0;
    txtLv->text = Localized("STRKEY#SELECTBP");
    imgStamp->sprite = spNone;
    RestartRoutine(&ListGrowLvItem::CoBtnAnimation);

    // The popup can outlive this field, hence IfAlive. ShowChoice comes first because the callback
    // reads selectLutItem.
    const auto chosen = IfAlive(this, [this, call](int id_lut_item) {
        ShowChoice(id_lut_item);
        call(*this);
    });
    Utills::AddButtonEvent(btnSelect, [chosen] { PopupManager::instance()->OpenSelectBluePrint(chosen); });
}

// The shop fills its list before it is shown, and no routine starts then.
void ListGrowLvItem::OnEnable() {
    // Fields without a focus picture, and those already chosen, stay still.
    if (imgFocus && selectLutItem == 0) StartRoutine(&ListGrowLvItem::CoBtnAnimation);
}

void ListGrowLvItem::ShowChoice(int id_lut_item) {
    selectLutItem = id_lut_item;
    // Stopped before the alpha is cleared, or the next step of the blinking would light it again.
    StopRoutine(&ListGrowLvItem::CoBtnAnimation);
    imgFocus->colour.a = 0;
    imgStamp->sprite = ResManager::instance()->GetItemIcon(id_lut_item);
    if (const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(id_lut_item)) txtLv->text = Localized(row->name);
}

Routine ListGrowLvItem::CoBtnAnimation() {
    BlinkingAlpha blink{.falling = true};
    // Runs until ShowChoice stops it.
    while (true) {
        blink.Step(kFocusAlphaPerSecond);
        imgFocus->colour.a = blink.Alpha();
        co_await FixedStep{};
    }
}
