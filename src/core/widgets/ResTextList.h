// Prices on labels: the amount beside its icon, red while the player has too little.
#pragma once

#include <span>

#include "engine/widgets/Widgets.h"
#include "resources/ResManager.h"

struct ResText {
    Ref<Label> tUI;
    EResType type = EResType::none;
    int value = 0;
    Ref<Image> imageParent;  // the picture behind the label
    Ref<Image> imageIcon;

    // Without a name the icon is that of the resource.
    void InitResText(Ref<Image> icon, Ref<Label> text, EResType resource, int amount, const std::string& iconName);
    // Nothing to pay reads as free; below 0 there is no price, except in uranium. The amount itself stays as it was.
    void RefreshResText();
};

struct Cost {
    EResType type;
    int amount;
};

class ResTextList {
public:
    List<ResText> list;

    void Init() { list.clear(); }
    void Add(Ref<Image> icon, Ref<Label> text, EResType type, int amount, const std::string& iconName = {});
    // The resource by the name of its icon; for any other name nothing is added.
    void Add(Ref<Image> icon, const std::string& resIconName, Ref<Label> text, int amount,
             const std::string& iconName = {});
    // Begins anew with the costs above 0, as far as there are slots: an icon and a label with a parent of their own.
    // Slots that are left over are hidden.
    void ShowCosts(std::initializer_list<Cost> costs, std::span<const Ref<Image>> icons,
                   std::span<const Ref<Label>> texts);
    void Refresh();
};
