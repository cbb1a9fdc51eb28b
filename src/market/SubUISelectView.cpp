/*
 * Shows one item with its picture, grade, kind and count, and lets the player sell or use it. All
 * forms of SetItem end in the one that takes a row, an item, a count and a flag; it keeps the row
 * and the item, which the button handlers read later. A sale goes through the sell panel to
 * Shopping::Sell. For a gift box or a ticket the request is sent first and the show opens while
 * the answer is under way; the reply then supplies the result, or the show is cancelled.
 */
#include "market/SubUISelectView.h"

#include "boot/sound/SoundManager.h"
#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "game/home/UIResouceInfoPanel.h"
#include "market/Goods.h"
#include "market/ListLimitBreaker.h"
#include "market/Shopping.h"
#include "market/inventory/UISellPanel.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "net/WWWServer.h"
#include "partsui/paint/ScrollViewPainting.h"
#include "shared/Materials.h"
#include "shared/replies/ShopReplies.h"

template struct Registered<SubUISelectView>;

namespace {
constexpr Vec2 kDetailIconBox{100};
constexpr int kFirstRecord = 36, kLastRecord = 41;
// Rows that come with grade 0 get this one instead, which is the second entry of kItemGrades.
constexpr int kGradeOfUngraded = 2;
constexpr int kBlueprintsPerTicket = 11;
constexpr int kLastBlueprintInBox = 18;

struct ItemGrade {
    const char *colour, *name;
};
// An entry's place is its grade minus 1. HasGrade takes its upper limit from the length of the
// table, so the order matters and a further grade belongs at the end.
constexpr ItemGrade kItemGrades[] = {{"FFFFEF", "STRKEY#ITEMGRADE#1ST"},
                                     {"8FB4FF", "STRKEY#ITEMGRADE#2ND"},
                                     {"fdfd00", "STRKEY#ITEMGRADE#3RD"},
                                     {"ff8000", "STRKEY#ITEMGRADE#4TH"},
                                     {"FFFFEF", "STRKEY#ITEMGRADE#5TH"}};
constexpr const char* kItemKindNames[] = {"STRKEY#KINDITEM#EQUIP", "STRKEY#KINDITEM#MATERIAL", "STRKEY#KINDITEM#ETC"};

bool HasGrade(int grade) { return grade >= 1 && grade <= std::ssize(kItemGrades); }
bool IsRecord(int id) { return id >= kFirstRecord && id <= kLastRecord; }
bool CanBeUsed(int id) { return IsRecord(id) || id == kGiftBox || id == kBlueprintTicket; }

bool CanBeSoldSingly(const LUTItem& row) {
    const int id = row.id_lut_item;
    // A single exclusion is enough to hide the sale button: a row with is_bp 1 can't be sold here,
    // whatever its type.
    return EItemType{row.item_type} != EItemType::other && row.is_bp != 1 && id != kBottleCap &&
           id != kBlueprintTicket && !Goods::IsUpgradeMaterial(id) && !PublicFunc::IsUpgradeModule(id) &&
           !Goods::IsPaint(id);
}

void OfferButton(Button& button, bool offered, Action action) {
    button.object->SetActive(offered);
    button.interactable = offered;
    Utills::AddButtonEvent(&button, std::move(action));
}

// By the time a refusal arrives the show is already open, so it has to be ended from here. Both
// kinds of draw use this.
void EndRefusedDraw(const DefaultMsg&) { GameManager::instance()->uiBlueprintPickGame->CancelPick(); }
}  // namespace

std::string SubUISelectView::GetGradeColor(int grade) { return HasGrade(grade) ? kItemGrades[grade - 1].colour : ""; }

std::string SubUISelectView::GetScript(const LUTItem& row) {
    std::string script;
    if (HasGrade(row.item_grade))
        script = Format("- <color=#{0}>{1}</color>", GetGradeColor(row.item_grade),
                        Localized(kItemGrades[row.item_grade - 1].name));
    // Kinds count from 1, so type 2 picks the second name. A type outside the table adds no line.
    if (row.item_type >= 1 && row.item_type <= std::ssize(kItemKindNames))
        script += Concat("\n- ", Localized(kItemKindNames[row.item_type - 1]));
    return script;
}

void SubUISelectView::SetItem(Shared<MyItem> item, int count, bool blueprint) {
    SetItem(WWWServer::instance()->GetLUTItem(item->id_lut_item), item, count, blueprint);
}

void SubUISelectView::SetItem(Shared<LUTItem> row, Shared<MyItem> item, int count, bool blueprint) {
    lutItem = row;
    myItem = item;
    // This writes into the shared row itself and not into a copy, so others who hold the row find
    // the new grade, too.
    if (row->item_grade == 0) row->item_grade = kGradeOfUngraded;
    ShowItemPicture(blueprint);

    const std::string name = Localized(row->name);
    txtTitle->text =
        HasGrade(row->item_grade) ? Format("<color=#{0}>{1}</color>", GetGradeColor(row->item_grade), name) : name;
    txtCount->object->SetActive(true);
    // A count of 0 is shown as it is. Only a negative one falls back on item_num, which is written
    // with separators for the thousands.
    txtCount->text = count >= 0 ? Format("x {0}", count) : Format("x {0:N0}", item->item_num);
    txtContents->text = GetScript(*row);
    txtDescription->text = Goods::DescriptionOf(row->id_lut_item);
    OfferButton(*btnSale, CanBeSoldSingly(*row), [this] { OnSale(); });
    OfferButton(*btnUse, CanBeUsed(row->id_lut_item), [this] { OnUse(); });
}

void SubUISelectView::SetItem(Shared<MyItem> item, const std::string& useText, int count, Action use, Action exit) {
    SetItem(WWWServer::instance()->GetLUTItem(item->id_lut_item), item, useText, count, std::move(use),
            std::move(exit));
}

void SubUISelectView::SetItem(Shared<LUTItem> row, Shared<MyItem> item, const std::string& useText, int count,
                              Action use, Action exit) {
    // This must come first: it fills in everything and sets both buttons up for selling and using.
    // The lines below then replace what is different for mixing.
    SetItem(row, item, count, true);
    txtCount->object->SetActive(false);
    txtBtnUse->text = count < 0 ? Localized("STRKEY#EQUIPOUT") : useText;
    btnUse->object->Get<Image>()->sprite = count < 0 ? spBtnOut : spBtnIn;
    txtBtnSale->text = Localized("STRKEY#BOTTOMINFO#CANCEL");
    OfferButton(*btnUse, true, std::move(use));
    // `exit` is copied and not moved, because the same call also tests it. The order of arguments
    // isn't fixed, so after a move the test could find it empty and hide the button.
    OfferButton(*btnSale, static_cast<bool>(exit), exit);
}

void SubUISelectView::ShowItemPicture(bool blueprint) {
    const int id = lutItem->id_lut_item;
    const Sprite* picture = ResManager::instance()->GetItemIcon(id);
    const bool module = PublicFunc::IsUpgradeModule(id), paint = Goods::IsPaint(id);
    // All three are switched each time, so that the kind of picture used for the item before
    // disappears.
    listLimitBreaker->object->SetActive(module);
    listPainting->object->SetActive(paint);
    icon->object->SetActive(!module && !paint);

    if (module) listLimitBreaker->SetItem(picture);
    else if (paint) listPainting->SetPaintItem(lutItem, false, {}, true);
    else if (blueprint) icon->sprite = picture;
    else Shopping::ShowWithin(*icon, picture, kDetailIconBox);
}

void SubUISelectView::OnSale() {
    const Ref<GameManager> game = GameManager::instance();
    // The panel is given its item and callbacks before it opens. It keeps the callbacks for later,
    // and IfAlive makes them do nothing once this view is gone.
    game->uiSell->SetSellBluePrint(myItem, IfAlive(this, &SubUISelectView::OnSellClose),
                                   IfAlive(this, &SubUISelectView::OnSellOk));
    game->OpenSellPanel();
}

void SubUISelectView::OnSellClose() { GameManager::instance()->uiSell->CloseIfShown(); }

void SubUISelectView::OnSellOk(int count, Shared<MyItem> item) {
    // What is sold is the item that the panel hands back and not myItem, so it doesn't matter if
    // another item has been chosen here meanwhile.
    Shopping::Sell({item->id_lut_item}, {count});
    OnSellClose();
}

void SubUISelectView::OnUse() {
    const int id = lutItem->id_lut_item;
    if (IsRecord(id)) {
        // The clips must stand in EAudioClip in the order of the item numbers: item 36 plays
        // Record_1, and item 38 the clip two places after it.
        const auto clip = static_cast<EAudioClip>(static_cast<int>(EAudioClip::Record_1) + id - kFirstRecord);
        SoundManager::instance()->bPlayingContinueBGM = false;
        return SoundManager::instance()->PlayBgmSoundFadeContinue(NameOf(clip));
    }
    // A second tap can come before the show of the first one covers the button.
    if (GameManager::instance()->uiBlueprintPickGame->bAnimate) return;
    if (id == kGiftBox) OpenGiftBox();
    if (id == kBlueprintTicket) RedeemTicket();
}

void SubUISelectView::OpenGiftBox() {
    WWWServer::instance()->DoGotcha(kGiftBox, IfAlive(this, &SubUISelectView::ReceivedGift),
                                    IfAlive(this, EndRefusedDraw));
    // These 25 entries, 3 named items, blueprints 1 to 18 and 4 resources, only feed the show.
    // What has been won comes with the reply.
    List<int> prizes = {kHull, kEngine, kPulse};
    for (int blueprint = 1; blueprint <= kLastBlueprintInBox; ++blueprint) prizes.push_back(blueprint);
    prizes.insert(prizes.end(), {Goods::kFood, Goods::kIron, Goods::kCore, Goods::kUranium});
    GameManager::instance()->ShowItemPick(prizes, false);
}

void SubUISelectView::ReceivedGift(DoGotchaOutput& reply) {
    const Ref<GameManager> game = GameManager::instance();
    // The box is used up once the server has answered, even if the reply names no prize. After a
    // refusal it stays in the inventory.
    PublicFunc::instance()->DelMyItem(kGiftBox, 1, true);
    // Without a prize the show has nothing to end on, and front() must not be called on an empty
    // list.
    if (reply.arr_item.empty()) return game->uiBlueprintPickGame->CancelPick();

    const NewMyItem& prize = reply.arr_item.front();
    // The first entry decides whether the gift is booked as a resource, which may not find room,
    // or as items.
    if (Goods::IsResource(prize.id_item)) {
        const int64_t stored = Shopping::StoreSilently(Goods::ResourceOf(prize.id_item), prize.item_num);
        // Told at once, it would give away what is in the box.
        if (stored < prize.item_num) game->uiBlueprintPickGame->WhenClosed(Shopping::TellOfMail);
    } else {
        PublicFunc::instance()->AddMyItem(reply.arr_item);
    }
    game->uiResouce->ShowResInfo();
    game->uiBlueprintPickGame->SetPickItem(prize.id_item, prize.item_num);
}

void SubUISelectView::RedeemTicket() {
    WWWServer::instance()->DoPickBlueprint(
        kBlueprintsPerTicket, true, IfAlive(this, &SubUISelectView::ReceivedBlueprints), IfAlive(this, EndRefusedDraw));
    GameManager::instance()->ShowBluePlrintPick(true);
}

void SubUISelectView::ReceivedBlueprints(DoPickBlueprintOutput& reply) {
    // Each blueprint is added by itself with a count of 1, so one that was drawn twice is added
    // twice.
    for (const int id : reply.id_blueprint) PublicFunc::instance()->AddMyItem(id, 1, false);
    PublicFunc::instance()->DelMyItem(kBlueprintTicket, 1, true);
    GameManager::instance()->TakeStocks(reply);
    GameManager::instance()->uiBlueprintPickGame->SetPickItem(reply.id_blueprint);
}
