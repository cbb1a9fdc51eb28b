// Lets the player choose one blueprint: a line for each part that is built from blueprints, with its six sheets.
#pragma once

#include "engine/widgets/Widgets.h"

// Takes the item that was chosen.
using BlueprintChosen = std::function<void(int id_lut_item)>;

class UISelectBpItem : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imageIcon;
    Ref<Label> txtItemname, txtItemnum;
    Ref<Button> btnItem;

    void SetItem(int id_lut_item, BlueprintChosen chosen);

    FIELDS(imageIcon, txtItemname, txtItemnum, btnItem)
};

class UISelectBpLine : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtPartsname;
    List<Ref<UISelectBpItem>> arrSelectItem;

    // The line hides where the part needs no blueprints.
    void SetLine(int kind_parts, const BlueprintChosen& chosen);

    FIELDS(txtPartsname, arrSelectItem)
};

class UIPopBluePrintPick : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtTitle;
    Ref<UISelectBpLine> objSelectBpLine;
    Ref<Object> rectT;
    Ref<Button> btnExit;

    void SetListLine(BlueprintChosen callback);
    void ClickExit() { object->SetActive(false); }

    FIELDS(txtTitle, objSelectBpLine, rectT, btnExit)
};
