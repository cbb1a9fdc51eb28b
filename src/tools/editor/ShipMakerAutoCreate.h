// The editor's generator: from a hull, a level, a grade, a faction and a few budgets it draws a whole computer ship,
// with equipment and interceptors, and leaves it on the grid as a design like any other.
#pragma once

#include "engine/widgets/Widgets.h"
#include "shared/replies/EditorReplies.h"

class ShipMakerManager;
struct GeneralLUTParts;

// The budgets of a ship. `itct` is room in the hangar, `npc` counts decorations, `legend` is the most legend parts.
struct CShipAutoCreate {
    int power = 0, cargo = 0, npc = 0, itct = 0, skill = 0, legend = 0;
    std::string_view slots = "---";  // the grade of the equipment in each slot
};

class ShipMakerAutoCreate : public Component {
public:
    static constexpr bool kOnCanvas = true;
    using Rows = List<Shared<GeneralLUTParts>>;
    Ref<DropDown> drop_kindship, drop_shiplv, drop_kindoption, drop_crew;
    List<Ref<DropDown>> drop_equipgrade;
    Ref<InputField> inputpower, inputcargo, inputnpc, inputitct, inputskill, inputlegend;
    Ref<Button> btnApply, btnAutoCreate, btnHideAuto;
    // These three lie outside the panel, and the screen names them.
    OptionalRef<Button> btnShowAuto;
    OptionalRef<Object> objBusy;  // takes all touches while a ship is being placed
    OptionalRef<ShipMakerManager> smm;

    void OnChangeKind(int idx);
    // Loads the budgets of the chosen ship. Level and faction count from here on, not from their lists.
    void OnApply();
    void OnAutoCreate();
    // The row of a kind's highest level that a command centre allows; none when it allows none.
    static Shared<GeneralLUTParts> GetMaxLvGeneralLut(int kind, int cclv);

    void OnStart() override;
    void OnDisable() override { SetBusy(false); }
    FIELDS(drop_kindship, drop_shiplv, drop_kindoption, drop_crew, drop_equipgrade, inputpower, inputcargo, inputnpc,
           inputitct, inputskill, inputlegend, btnApply, btnAutoCreate, btnShowAuto, btnHideAuto, objBusy, smm)

private:
    int shipLv = 0;  // one below the ship's level
    int shipCrew = 0;

    // A level from 2 to 20, and the place of a grade in its list (ShipMakerAutoCreatePresets.cpp).
    static const CShipAutoCreate* FindPreset(int level, int grade);
    int ChosenLevel() const;
    // The level that was added; 0 when none is allowed or the power does not suffice.
    int AddGeneral(Rows& list, int& power, int kind) const;
    void AddLegendsAndSkills(Rows& list, int& power, const CShipAutoCreate& budget) const;
    List<EtItct> AddStudies(Rows& list, int& power, int room) const;
    void AddModulesAndFactories(Rows& list, int& power, const CShipAutoCreate& budget) const;
    void FillWithWeapons(Rows& list, int& power) const;
    Routine CoCreateParts(Rows list, List<EtItct> groups);
    void FillForm() const;
    void DrawEquipment(EtParts& part) const;
    void SetBusy(bool busy);
};
