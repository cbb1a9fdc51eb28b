// The details of one item, with the buttons that sell and use it. The mixing page shows a blueprint here and gives the
// two buttons work of its own.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class ListLimitBreaker;
class ScrollViewPainting;
struct DoGotchaOutput;
struct DoPickBlueprintOutput;
struct LUTItem;
struct MyItem;

class SubUISelectView : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> icon;
    Ref<ListLimitBreaker> listLimitBreaker;
    Ref<ScrollViewPainting> listPainting;
    Ref<Label> txtCount, txtTitle, txtContents, txtDescription, txtBtnSale, txtBtnUse;
    Ref<Button> btnSale, btnUse;
    const Sprite *spBtnIn = nullptr, *spBtnOut = nullptr;
    Shared<LUTItem> lutItem;
    Shared<MyItem> myItem;

    // A count below 0 shows how many the player owns.
    void SetItem(Shared<MyItem> item, int count, bool blueprint);
    void SetItem(Shared<LUTItem> row, Shared<MyItem> item, int count, bool blueprint);
    // For mixing. With a count below 0 the blueprint lies in a slot, and the button offers to take it out.
    void SetItem(Shared<MyItem> item, const std::string& useText, int count, Action use, Action exit);
    void SetItem(Shared<LUTItem> row, Shared<MyItem> item, const std::string& useText, int count, Action use,
                 Action exit);

    // "RRGGBB"; empty for a grade that has no colour.
    static std::string GetGradeColor(int grade);
    // Two short lines: the grade and the kind of an item.
    static std::string GetScript(const LUTItem& row);

    void OnSale();
    void OnSellClose();
    void OnSellOk(int count, Shared<MyItem> item);
    void OnUse();

    FIELDS(icon, listLimitBreaker, listPainting, txtCount, txtTitle, txtContents, txtDescription, txtBtnSale, txtBtnUse,
           btnSale, btnUse, spBtnIn, spBtnOut)

private:
    void ShowItemPicture(bool blueprint);
    void OpenGiftBox();
    void RedeemTicket();
    void ReceivedGift(DoGotchaOutput& reply);
    void ReceivedBlueprints(DoPickBlueprintOutput& reply);
};
