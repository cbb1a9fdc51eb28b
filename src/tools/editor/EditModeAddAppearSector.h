// Check boxes for the sectors in which a design shows up, and one for all of them. Uploads don't read it.
#pragma once

#include "core/widgets/UICheckBoxButton.h"

class EditModeAddAppearSector : public Component {
public:
    static constexpr bool kOnCanvas = true;
    List<Ref<UICheckBoxButton>> arrBtn;  // all sectors, then each by its id

    void ResetAppearSector(const List<int>& sectors);
    void OnAllSector();
    void OnSector();
    List<int> GetListCheckBtnSector() const;

    void OnCreate() override;
    FIELDS(arrBtn)

    // Nothing calls these at present.
    void ResetAppearSector();  // ticks all
};
