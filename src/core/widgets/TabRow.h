// A row of tabs of which one is chosen: it can't be pressed again, and the labels of the others are dimmed.
#pragma once

#include "engine/widgets/Widgets.h"

class UIButton;

struct TabRow {
    static void Bind(const List<Ref<UIButton>>& tabs, const std::function<void(int tab)>& chosen);
    static void Choose(const List<Ref<UIButton>>& tabs, int tab);
    static void Choose(const List<Ref<UIButton>>& tabs, const List<Ref<Label>>& labels, int tab);
    static void Choose(const List<Ref<Button>>& tabs, const List<Ref<Label>>& labels, int tab);
    // For a row whose labels stay bright.
    static void ChooseButton(const List<Ref<UIButton>>& buttons, int chosen);
};
