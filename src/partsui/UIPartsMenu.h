// What can be done with the selected part: two to five buttons at the lower edge of the screen. The menu is built anew
// each second, so that its prices follow the clock.
//
// Sources: UIPartsMenu.cpp (showing it), UIPartsMenuRules.cpp (which buttons), UIPartsMenuActions.cpp (what they do).
#pragma once

#include "core/widgets/ResTextList.h"
#include "partsui/PartsBottomMenuBtn.h"
#include "popups/PopupTypes.h"

class PartsController;
struct BrokenParts;
struct Parts;

class UIPartsMenu : public Component {
public:
    using Entries = std::array<PartsMenuEntry, 5>;  // from left to right

    Ref<Rect> m_rect_partsmenu;
    Ref<Image> m_img_partsmenubg;  // carries the title and the buttons
    Ref<FadingGroup> background;
    List<Ref<PartsBottomMenuBtn>> partsBottomMenuBtns;
    Ref<Label> txtTitle;
    bool bOpenPanel = false;
    ResTextList resTextList;  // the prices on its buttons

    void Init();
    // `bFirst`: the part has just been selected.
    void SetBottomMenuBtn(bool bFirst);
    void ShowSelectPartsInfoAndMenu(const std::string& title, const Entries& entries);
    void ShowPartsMenuAnimation();
    void HidePartsMenuAnimation();
    void SetBtnsAlpha(float alpha);

    void RepairParts(Shared<Parts> data);
    // Runs `finish` once the player has agreed to the price, and at once when it is free.
    void UraniumFinishPopup(EUraniumBuyType type, int needUranium, Action finish, QuestionCause cause);

    // For layouts. The buttons of the menu get their actions when it is built.
    void OnPartsInfo();
    void OnPartsMenuSell();

    void OnFixedStep() override;
    FIELDS(m_rect_partsmenu, m_img_partsmenubg, background, partsBottomMenuBtns, txtTitle)
    OPERATIONS(OnPartsInfo, OnPartsMenuSell, OnPartsUpgrade)

    // Nothing calls these at present.
    bool GetOpenPanel() const { return bOpenPanel; }
    void OnPartsUpgrade() {}  // Does nothing.

private:
    float updateTime = 0;  // of the last rebuild
    bool bInit = false;

    void ShowMenu(const std::string& title, const Entries& entries, int count);
    void Slide(bool in);
    Routine CoSlide(float height);

    Entries HomeEntries(PartsController& part);
    Entries CargoEntries(PartsController& part);
    PartsMenuEntry FinishBuildEntry(const Shared<Parts>& data);
    PartsMenuEntry FinishRepairEntry(const Shared<BrokenParts>& repair);
    PartsMenuEntry RepairEntry(const Shared<Parts>& data);
    PartsMenuEntry DefenceEntry(const Shared<Parts>& data);

    void SetDefenceUse(const Shared<Parts>& data, bool use);
};
