// Popups that belong to the screens that open them. They are opened here, so that there is one of each and the back key
// finds it.
#include "battle/parts/PartsController.h"
#include "boot/login/UIJoinPop.h"
#include "boot/settings/PopAccountConnect.h"
#include "boot/settings/PopAccountConnectSecond.h"
#include "cells/UIbubblePop.h"
#include "game/home/AttackedAlarmPopup.h"
#include "game/home/ResBuyPopup.h"
#include "market/PopBM.h"
#include "market/adverts/ADAbleRwdPopup.h"
#include "market/adverts/ADShowPopup.h"
#include "market/picks/PickGamePopup.h"
#include "market/picks/UIPopBluePrintPick.h"
#include "missions/logbook/LogbookNoticePopup.h"
#include "net/WWWServer.h"
#include "partsui/PartsSellPopup.h"
#include "partsui/crafting/ItemCraftEffect.h"
#include "partsui/crafting/SubUICraftEquipAddRes.h"
#include "partsui/crafting/SubUICraftEquipSelectMat.h"
#include "popups/PopupManager.h"
#include "popups/UIInputPop.h"
#include "popups/celebrations/ItemRwdEffect.h"
#include "popups/celebrations/LevelupEffect.h"
#include "popups/celebrations/TierUpDownEffect.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/ShopReplies.h"
#include "weapons/skills/SkillReloadPopup.h"

// Opens the popups of other screens by one pattern: Obtain fills the member that holds the popup,
// then a setter hands over the data and the callbacks. When Obtain fails, Answer runs the callback
// for closing or refusing, so that a caller waiting for it can go on. Openers that have only a
// callback for consent or input mostly stay silent instead, since nobody has agreed to anything.
// In Answer the type_identity_t keeps the values out of deduction, so the parameter types come
// from the callback alone and the values are converted to them.
template <class... Arguments>
static void Answer(const std::function<void(Arguments...)>& answer, std::type_identity_t<Arguments>... arguments) {
    if (answer) answer(arguments...);
}

// Celebrations

void PopupManager::OpenLevelUpPopup(Ref<PartsController> parts, BasePopupDel closed) {
    // The setter is not reached in this case, so closed runs once, straight away, and whatever was
    // to follow the celebration is not held up.
    if (!Obtain(levelupEffect, "LevelupEff")) return Answer(closed);
    levelupEffect->SetPopup(parts, std::move(closed));
}

void PopupManager::OpenItemRwdPopup(const List<Shared<MyItem>>& items, BasePopupDel closed) {
    if (!Obtain(itemRwdEffect, "ItemRwdEff", Place::Keep)) return Answer(closed);
    itemRwdEffect->SetPopup(items, std::move(closed));
    // The popup may be left from an earlier reward and lie behind others by now, so it is brought
    // to the front each time.
    itemRwdEffect->object->SetAsLastSibling();
}

void PopupManager::OpenTierUpDownPopup(int tier, BasePopupDel closed) {
    if (!Obtain(tierUpDownEffect, "TierUpDownEffect")) return Answer(closed);
    tierUpDownEffect->SetPopup(tier, std::move(closed));
}

// This and the next three openers share itemCraftEffect and differ in the overload of SetPopup
// they choose. Opening one while another is on therefore fills the same popup anew.
void PopupManager::OpenItemCraftPopup(Shared<LUTItemMix>, Shared<LUTItem> item, int count, BasePopupDel closed) {
    if (!Obtain(itemCraftEffect, "ItemCraftEff", Place::Keep)) return Answer(closed);
    itemCraftEffect->SetPopup(std::move(item), count, std::move(closed));
    itemCraftEffect->object->SetAsLastSibling();
}

// Here the item and the flag select the overload, and no count is passed.
void PopupManager::OpenEquipCraftPopup(Shared<MyItem> item, bool craft, BasePopupDel closed) {
    if (!Obtain(itemCraftEffect, "ItemCraftEff", Place::Keep)) return Answer(closed);
    itemCraftEffect->SetPopup(std::move(item), craft, std::move(closed));
    itemCraftEffect->object->SetAsLastSibling();
}

// The count after the flag is what sets this call apart from the one for crafted equipment.
void PopupManager::OpenCollectorBuyComPopup(Shared<MyItem> item, bool buy, int count, BasePopupDel closed) {
    if (!Obtain(itemCraftEffect, "ItemCraftEff", Place::Keep)) return Answer(closed);
    itemCraftEffect->SetPopup(std::move(item), buy, count, std::move(closed));
}

// The item is given by its id instead of an object, which selects the fourth overload.
void PopupManager::OpenSpecialCoreBuyComPopup(int id_lut_item, bool buy, int count, BasePopupDel closed) {
    if (!Obtain(itemCraftEffect, "ItemCraftEff", Place::Keep)) return Answer(closed);
    itemCraftEffect->SetPopup(id_lut_item, buy, count, std::move(closed));
}

// Names

void PopupManager::OpenShipNameInputPopup(UIJoinPopDel named) {
    // The callback needs a name, so it gets the one the user already has and the caller goes on
    // with that.
    if (!Obtain(uiJoinPopup, "UIJoinPop")) return Answer(named, WWWServer::instance()->GetUserName());
    uiJoinPopup->InitJoinPop(std::move(named));
}

void PopupManager::OpenInputPop(UIJoinPopDel entered) {
    // There is no name to fall back on here, so without a popup entered does not run at all. A
    // caller must not depend on being called back.
    if (Obtain(uiInputPop, "UIInputPop")) uiInputPop->InitJoinPop(std::move(entered));
}

// Offers, and what to put into something

void PopupManager::OpenResBuyPopup(const std::string& title, const std::string& question, int food, int iron,
                                   int needUraniumNum, BasePopupDel ok) {
    // ok stands for consent to the purchase, so it must not run when the question could not be
    // shown. The caller hears nothing.
    if (!Obtain(resBuyPopup, "ResBuyPopup")) return;
    resBuyPopup->SetBuyPopup(title, question, food, iron, needUraniumNum, std::move(ok));
    SetEffectLoadingPopupLastDepth();
}

void PopupManager::OpenPartsSellPopup(const std::string& title, const std::string& question, int food, int iron,
                                      int core, int uranium, BasePopupDel ok) {
    // As with the purchase, a sale that nobody confirmed must not go through, so ok stays unused
    // without a popup.
    if (Obtain(partsSellPopup, "PartsSellPopup"))
        partsSellPopup->SetPartsSellPopup(title, question, food, iron, core, uranium, std::move(ok));
}

void PopupManager::OpenAdShowPopup(const std::string& title, const std::string& question, const std::string& okText,
                                   const std::string& noText, int food, int iron, int core, int uranium,
                                   int id_lut_item, int itemCount, BasePopupDel ok, BasePopupDel no) {
    // no is the answer here, so the caller can take its path without the advert.
    if (!Obtain(adShowPopup, "ADShowPopup")) return Answer(no);
    adShowPopup->SetADShowPopup(title, question, okText, noText, food, iron, core, uranium, id_lut_item, itemCount,
                                std::move(ok), std::move(no));
}

void PopupManager::OpenAdAbleRwdPopup(const std::string& title, const std::string& question, const std::string& okText,
                                      const std::string& noText, BasePopupDel ok, BasePopupDel no) {
    if (!Obtain(adAbleRwdPopup, "ADAbleRwdPopup")) return Answer(no);
    adAbleRwdPopup->SetAbleRwdPopup(title, question, okText, noText, std::move(ok), std::move(no));
}

void PopupManager::OpenBMPopup(Shared<PackageShopItem> package, BasePopupDel closed) {
    // The package is tested first, so that no popup is obtained for an empty one. Both failures
    // run closed, and the package is moved only after the test.
    if (!package || !Obtain(uiPopbm, "Pop_Blackmarket_Package")) return Answer(closed);
    uiPopbm->SetItem(std::move(package), std::move(closed));
    uiPopbm->object->SetAsLastSibling();
}

void PopupManager::OpenPickGamePopup(const ReqPickGameOutput& output) {
    // There is no callback, so a caller can't learn from this call whether the result was shown.
    if (Obtain(pickGamePopup, "PickGamePop")) pickGamePopup->SetPickGamePopup(output);
}

void PopupManager::OpenSelectBluePrint(std::function<void(int)> ok) {
    // ok expects a number that only a choice can supply, so there is nothing to answer with.
    if (!Obtain(uiPopBluePrintPick, "PopBluePrintPick")) return;
    uiPopBluePrintPick->object->SetActive(true);
    uiPopBluePrintPick->SetListLine(std::move(ok));
    uiPopBluePrintPick->object->SetAsLastSibling();
}

void PopupManager::OpenAddResPopup(bool food, std::function<void(int)> ok, BasePopupDel exit, int value) {
    // exit is answered, not ok, because ok needs an amount. The same holds for the material below.
    if (!Obtain(subUICraftEquipAddRes, "EquipAddResPop")) return Answer(exit);
    subUICraftEquipAddRes->object->SetActive(true);
    subUICraftEquipAddRes->ResetPop(food, std::move(ok), std::move(exit), value);
}

void PopupManager::OpenAddMatPopup(std::function<void(int)> ok, BasePopupDel exit, int id_lut_item) {
    // Without a popup no material can have been chosen, so the caller is told that the choice was
    // left.
    if (!Obtain(subUICraftEquipSelectMat, "EquipAddMatPop")) return Answer(exit);
    subUICraftEquipSelectMat->object->SetActive(true);
    subUICraftEquipSelectMat->ResetPop(std::move(ok), std::move(exit), id_lut_item);
}

// Reports

void PopupManager::OpenLogbookNoticePopup(int idx, const std::string& text, Vec2 v2Pos, LogbookNoticePopupDel closed) {
    // closed is given idx even on failure, so that a caller with several notices knows which one
    // has ended.
    if (!Obtain(logbookNoticePopup, "LogbookNoticePop")) return Answer(closed, idx);
    logbookNoticePopup->SetLogbookNoticePopup(idx, text, v2Pos, std::move(closed));
}

void PopupManager::OpenAttackedAlarmPopup(Shared<PvpResult> pvpResult, BasePopupDel closed) {
    if (!Obtain(attakedAlarmPopup, "AttackedAlarmPop")) return Answer(closed);
    attakedAlarmPopup->SetAttackedAlarmPopup(std::move(pvpResult), std::move(closed), true);
    SetEffectLoadingPopupLastDepth();
}

void PopupManager::OpenSkillReloadPopup(Shared<Parts> dataParts, BasePopupDel ok) {
    // ok is not run without a popup, because the reload would then go ahead unasked.
    if (Obtain(skillReloadPopup, "SkillReloadPop"))
        skillReloadPopup->SetSkillReloadPopup(std::move(dataParts), std::move(ok));
}

void PopupManager::OpenBubblePop(const Sprite* sprite, Vec3 pos) {
    // Works as a switch: a call while a bubble is open only closes it, even if the sprite is a
    // different one. Showing that one takes a second call.
    if (IsOpenBubblePop()) return CloseBubblePop();
    if (!Obtain(uiBubblePop, "BubblePop")) return;
    uiBubblePop->object->SetActive(true);
    uiBubblePop->SetBubblePop(sprite, pos);
}

void PopupManager::OpenBubblePop(const Sprite* sprite, Vec3 pos, const std::string& name,
                                 const std::string& description) {
    // Both overloads share one bubble, so this call also closes a bubble opened without a name and
    // description.
    if (IsOpenBubblePop()) return CloseBubblePop();
    if (!Obtain(uiBubblePop, "BubblePop")) return;
    uiBubblePop->object->SetActive(true);
    uiBubblePop->SetBubblePop(sprite, pos, name, description, false);
}

bool PopupManager::IsOpenBubblePop() const { return IsOpenPop(uiBubblePop); }

void PopupManager::CloseBubblePop() {
    // The test also covers a bubble that was never opened, so closing twice or too early does
    // nothing.
    if (IsOpenBubblePop()) uiBubblePop->object->SetActive(false);
}

// Accounts and guilds

void PopupManager::OpenAccountConnect(int level, const std::string& name, BasePopupDel ok, BasePopupDel no,
                                      BasePopupDel exit) {
    // exit is kept apart from ok and no, so a popup that could not be shown is not taken for
    // either choice.
    if (!Obtain(popAcctounconnect, "PopAccountConnect")) return Answer(exit);
    popAcctounconnect->SetBasePopup(level, name, std::move(ok), std::move(no), std::move(exit));
    SetEffectLoadingPopupLastDepth();
    popAcctounconnect->object->SetAsLastSibling();
}

void PopupManager::OpenAccountConnectSelect(int type, BasePopupDel ok, BasePopupDel no, BasePopupDel exit) {
    // As above, failure is reported as leaving, and no type of connection is accepted or refused.
    if (!Obtain(popAcctounconnectsecond, "PopAccountConnectSecond")) return Answer(exit);
    popAcctounconnectsecond->SetBasePopup(type, std::move(ok), std::move(no), std::move(exit));
    SetEffectLoadingPopupLastDepth();
    popAcctounconnectsecond->object->SetAsLastSibling();
}

void PopupManager::OpenDeleteGuild(const std::string& title, const std::string& text, BasePopupDel ok, BasePopupDel no,
                                   BasePopupDel exit) {
    // Uses the same prefab as the account question but a member of its own. The two are separate
    // popups, and opening one does not replace the callbacks of the other.
    if (!Obtain(popDeleteGuild, "PopAccountConnectSecond")) return Answer(exit);
    // Title and text select this overload, where the account question passes a type.
    popDeleteGuild->SetBasePopup(title, text, std::move(ok), std::move(no), std::move(exit));
    SetEffectLoadingPopupLastDepth();
    popDeleteGuild->object->SetAsLastSibling();
}
