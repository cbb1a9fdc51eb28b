// A cell of the hold's page of formations, which keeps each formation as one text.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

struct FormationInfo;
struct Parts;

class ScrollViewFormation : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rectShip;                      // holds a small picture of the ship
    Ref<Object> imgCheck, imgPlus, btnLock;  // the marks of the formation in force, an empty one and a locked one
    Ref<Label> txtFormationName;
    Ref<Button> btnFormation, btnChangeName;
    Colour colNormar, colSelect;
    bool bselect = false;
    Shared<FormationInfo> formationInfo;

    // Without a record the cell is locked. Only a formation that has a layout can be renamed.
    void SetInfo(Shared<FormationInfo> info, Action tapped, Action rename);
    void SetName(const std::string& name) { txtFormationName->text = Label::Escape(name); }
    void CheckMark(bool shown);
    bool IsCheckMark() const;
    void SelectFormation() { ShowSelected(true); }
    void UnSelectFormation() { ShowSelected(false); }
    void Create2DShip(const std::string& formation);
    FIELDS(rectShip, imgCheck, imgPlus, btnLock, txtFormationName, btnFormation, btnChangeName, colNormar, colSelect)

    bool IsSelect() const { return bselect; }
    Shared<FormationInfo> GetFormationInfo() const { return formationInfo; }
    static Shared<Parts> GetPartsData(int id_parts);  // from the ship, else from the hold

private:
    void ShowSelected(bool selected);
};
