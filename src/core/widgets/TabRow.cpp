/*
 * Wires the taps of a row of tabs and draws which one is chosen. Bind only reports the index of
 * the tapped tab; the look changes when one of the Choose methods is called with that index. The
 * state lives in the buttons and labels themselves, so nothing is stored here.
 */
#include "core/widgets/TabRow.h"

#include "boot/sound/SoundManager.h"
#include "core/Utills.h"
#include "core/widgets/UIButton.h"

static constexpr float kOtherTabAlpha = 0.8f;

static void DimUnlessChosen(Label& label, bool chosen) { label.FadeTo(chosen ? 1 : kOtherTabAlpha, 0); }

void TabRow::Bind(const List<Ref<UIButton>>& tabs, const std::function<void(int tab)>& chosen) {
    // The action is copied into each button's handler, because the reference passed in may be gone
    // by the time of a tap.
    for (int i = 0; i < tabs.Count(); ++i)
        Utills::AddButtonEvent(
            tabs[i]->GetBtn(), [chosen, i] { chosen(i); }, [] { SoundManager::instance()->PlaySoundTabBtn(); });
}

void TabRow::Choose(const List<Ref<UIButton>>& tabs, int tab) {
    ChooseButton(tabs, tab);
    // Finds the labels below each tab itself, hidden ones included, so that they have the right
    // strength when they are shown later.
    for (int i = 0; i < tabs.Count(); ++i)
        for (const Ref<Label>& label : tabs[i]->object->GetAllInChildren<Label>(Hidden::Include))
            DimUnlessChosen(*label, i == tab);
}

void TabRow::Choose(const List<Ref<UIButton>>& tabs, const List<Ref<Label>>& labels, int tab) {
    ChooseButton(tabs, tab);
    // Labels and tabs are paired by index, so there must be at least as many labels as tabs.
    for (int i = 0; i < tabs.Count(); ++i) DimUnlessChosen(*labels[i], i == tab);
}

void TabRow::Choose(const List<Ref<Button>>& tabs, const List<Ref<Label>>& labels, int tab) {
    for (int i = 0; i < tabs.Count(); ++i) {
        tabs[i]->interactable = i != tab;
        DimUnlessChosen(*labels[i], i == tab);
    }
}

void TabRow::ChooseButton(const List<Ref<UIButton>>& buttons, int chosen) {
    for (int i = 0; i < buttons.Count(); ++i) buttons[i]->GetBtn()->interactable = i != chosen;
}
