/*
 * Wires a row of tab buttons to one callback and marks the chosen one; a label belongs to the tab
 * of the same index, so both lists must run in step.
 */
#include "social/TabRow.h"

#include "boot/SoundManager.h"
#include "core/UIButton.h"
#include "core/Utills.h"

void TabRow::Bind(const List<Ref<UIButton>>& tabs, const std::function<void(int tab)>& chosen) {
    for (int i = 0; i < tabs.Count(); ++i)
        Utills::AddButtonEvent(
            tabs[i]->GetBtn(), [chosen, i] { chosen(i); }, [] { SoundManager::instance()->PlaySoundTabBtn(); });
}

void TabRow::Choose(const List<Ref<UIButton>>& tabs, const List<Ref<Label>>& labels, int tab) {
    constexpr float kDimmed = 0.5f;
    for (int i = 0; i < tabs.Count(); ++i) {
        // The chosen tab takes no further press until another is chosen.
        tabs[i]->GetBtn()->interactable = i != tab;
        labels[i]->FadeTo(i == tab ? 1 : kDimmed, 0);
    }
}
