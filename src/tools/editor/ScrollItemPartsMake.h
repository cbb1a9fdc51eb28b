// A cell of the ship editor: a stored design with its buttons, or a part of the catalogue.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"
#include "shared/replies/EditorReplies.h"

struct GeneralLUTParts;

class ScrollItemPartsMake : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> contents;
    Ref<Button> btnSelectItem;
    OptionalRef<Button> btnReviseItem, btnDeleteItem;
    OptionalRef<Image> imgIcon;
    OptionalRef<Button> btnEnabledConstruct;  // covers a part that can't be built
    OptionalRef<Label> txtMsg;

    Ref<ScrollItemPartsMake> CopyInto(Ref<Object> parent);
    void SetItem(const EtObject& design, Action select, Action revise, Action remove);
    void SetItemEvent(const EtObject& design, Action select, Action revise, Action remove);
    void SetItem(const EtColony& colony, Action select, Action revise);
    void SetItem(Shared<GeneralLUTParts> row, Action select);
    void RefreshItem() { CheckConstructParts(); }
    void CheckConstructParts();
    static std::string NameOf(const EtObject& design);  // ready to be shown
    FIELDS(contents, btnSelectItem, btnReviseItem, btnDeleteItem, imgIcon, btnEnabledConstruct, txtMsg)

    // Nothing calls these at present.
    Rect& GetRect() const { return *object->rect; }

private:
    Shared<GeneralLUTParts> generalLUTParts;
    void BindDesign(Action select, Action revise, Action remove);
};
