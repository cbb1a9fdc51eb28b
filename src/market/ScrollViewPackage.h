// What one package holds, as its cell in the shop shows it. A cell has such a layout for every package and shows one.
#pragma once

#include "engine/widgets/Label.h"

class ListGrowLvItem;
struct PackageShopItem;

class ScrollViewPackage : public Component {
public:
    static constexpr bool kOnCanvas = true;
    using Labels = List<OptionalRef<Label>>;

    int layout = 0;  // the number by which the cell asks for it
    Labels txtTitle, txtPackage, txtVal1, txtVal2, txtVal3, txtVal4, txtVal5, txtVal6;
    OptionalRef<Label> txtImm, txtImm2, txtEvery, txtEvery2;  // what comes at once, and what comes daily
    List<OptionalRef<ListGrowLvItem>> arrListGrowLvItem;

    // The blueprints chosen for the blueprint package, up to the first that is still open.
    inline static std::array<int, 3> chosenBlueprints{};

    // Remembers the colours of its texts, so that they come back after the cell was grey.
    void Init();
    // `callbackablebuy` hears after each choice of a blueprint whether all are chosen.
    void SetInfo(Shared<PackageShopItem> item, bool popbm, std::function<void(bool)> callbackablebuy);
    void SetGrayScale();
    void UnSetGrayScale();

    void OnCreate() override { Init(); }
    FIELDS(layout, txtTitle, txtPackage, txtVal1, txtVal2, txtVal3, txtVal4, txtVal5, txtVal6, txtImm, txtImm2,
           txtEvery, txtEvery2, arrListGrowLvItem)

    // Nothing calls these at present.
    void Hode() { object->SetActive(false); }
    void Show() { object->SetActive(true); }

private:
    std::vector<std::pair<Ref<Label>, Colour>> savedColours;

    void OfferBlueprints(std::function<void(bool)> callbackablebuy);
    bool KeepChoices();
    void ShowGrowth();
};
