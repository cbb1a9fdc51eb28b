/*
 * Keeps the emblem and colour being tried out in selectEmblem and selectColor and redraws the
 * preview from them after each change. ResetEiteEmblem builds the rows, sets the slider and binds
 * the caller's callback, so it has to run whenever the page is opened for a new choice.
 */
#include "social/guild/SubUIGuildEmblemSelect.h"

#include <ranges>

#include "core/Utills.h"
#include "resources/ResManager.h"
#include "social/guild/GuildManager.h"
#include "social/guild/ScrollViewGuildEmblemBtn.h"

template struct Registered<SubUIGuildEmblemSelect>;

SubUIGuildEmblemSelect::SubUIGuildEmblemSelect() = default;

void SubUIGuildEmblemSelect::ResetEiteEmblem(int emblem, int color, std::function<void(int, int)> chosen) {
    const ResManager& pictures = *ResManager::instance();
    const int emblems = static_cast<int>(pictures.spriteGuildEmblem.size());
    // Emblems are numbered from 1: with 20 pictures, 0 becomes 1 and 25 becomes 20.
    selectEmblem = std::clamp(emblem, 1, emblems);
    selectColor = color;
    FillRows(scrollitem, std::views::iota(1, emblems + 1), [this](ScrollViewGuildEmblemBtn& button, int number) {
        button.SetItem(number, number == selectEmblem, [this](auto& tapped) { OnSelectEmblem(tapped); });
        // Remembered so that the first tap can take the mark off this cell.
        if (number == selectEmblem) selectItem = &button;
    });
    colorslider->low = 1;  // The first colour stands in for unknown ones.
    // With 10 colours the slider runs from 1 to 9.
    colorslider->high = static_cast<float>(pictures.colGuildEmblem.size() - 1);
    colorslider->Set(static_cast<float>(selectColor), false);
    colorslider->onChange = [this](float value) { SliderValueChanged(value); };
    ShowChoice();
    // Unlike the Set above, these two let onChange run, which updates selectColor and the preview.
    Utills::AddButtonEvent(btnFirst, [this] { colorslider->Set(colorslider->low); });
    Utills::AddButtonEvent(btnLast, [this] { colorslider->Set(colorslider->high); });
    Utills::AddButtonEvent(btnOk, [this, chosen] { chosen(selectEmblem, selectColor); });
}

void SubUIGuildEmblemSelect::OnSelectEmblem(ScrollViewGuildEmblemBtn& button) {
    // Unmarking comes first, so a second tap on the chosen cell leaves it marked.
    if (selectItem) selectItem->UnSelectItem();
    selectItem = &button;
    button.SelectItem();
    selectEmblem = button.index;
    ShowChoice();
}

void SubUIGuildEmblemSelect::SliderValueChanged(float value) {
    selectColor = RoundToInt(value);
    ShowChoice();
}

void SubUIGuildEmblemSelect::ShowChoice() {
    GuildManager::instance()->GetGuildEmblem(imgGuildEmblem, selectEmblem, selectColor);
}
