/*
 * Opens a list of options over the canvas and brings the choice back to the field. A click makes
 * the list, Show fills it with a button for each option, and a picked button closes the list and
 * then calls Choose. The label follows `chosen` once a frame. shownList remembers the list shown
 * last, so that CloseOpen can end it from outside.
 */
#include "engine/objects/World.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Widgets.h"

template struct Registered<DropDown>;
template struct Registered<DropDownList>;

static Ref<DropDownList> shownList;

void DropDown::Clear() {
    options.clear();
    chosen = 0;
}

void DropDown::Add(const std::string& option) { options.push_back(option); }

void DropDown::Choose(int index, bool tell) {
    if (index < 0 || index >= options.Count() || index == chosen) return;
    chosen = index;
    if (!tell || !onChange) return;
    // Called as a copy, since the handler may set onChange anew while it runs.
    const auto call = onChange;
    call(chosen);
}

void DropDown::Close() {
    if (open) open->Destroy();
    open = nullptr;
}

void DropDown::OnClick(const Pointer&) {
    if (!Works() || options.empty()) return;
    Close();
    const Ref<Canvas> canvas = Canvas::Of(*object);
    if (!canvas) return;
    const Ref<DropDownList> made = Instantiate<DropDownList>(list, canvas->object);
    if (!made) return;
    open = made->object;
    made->Show(*this);
}

void DropDown::OnDisable() {
    Control::OnDisable();
    Close();
}

void DropDown::OnLateFrame() {
    Control::OnLateFrame();
    if (!label) return;
    // After Clear `chosen` is 0 with no options, so the range is checked here. Escape makes an
    // option such as "<b>" show as written.
    const std::string text = chosen < options.Count() ? Label::Escape(options[chosen]) : std::string();
    if (label->text != text) label->text = text;
}

void DropDownList::Show(DropDown& owner) {
    const Ref<DropDown> drop = &owner;
    shownList = this;
    object->SetAsLastSibling();
    outside->AddHandler([drop] { drop->Close(); });
    for (int index = 0; index < owner.options.Count(); ++index) {
        // The row of the template serves the first option itself; the others are copies, whose
        // text and state are set anew below.
        const Ref<Button> item = index == 0 ? row : Instantiate(row, content->object);
        if (item->label) item->label->text = Label::Escape(owner.options[index]);
        item->interactable = index != owner.chosen;
        // Button::Click runs a copy of its handlers, so `drop` and `index` outlast the closing of
        // the list.
        item->AddHandler([drop, index] {
            drop->Close();
            drop->Choose(index);
        });
    }
    // Comes after the rows are made, because the height is taken from the content.
    PlaceBeside(*owner.object->rect);
    Layout::Rebuild(object);
}

// Below the field, or above it where there is no room.
void DropDownList::PlaceBeside(const Rect& field) {
    constexpr float kGap = 6;
    const Canvas& canvas = *Canvas::Of(*object);
    const Vec2 low = canvas.FromScreen(field.ToScreen(field.Own().low));
    const Vec2 high = canvas.FromScreen(field.ToScreen(field.Own().High()));
    const float height = std::min(Layout::Preferred(*content->object, 1) + frame, most);
    // The canvas's centre is 0, so a height of 720 ends at -360. A field with low.y = -200 and a
    // list of 200 would reach -406, so the list goes above.
    const bool above = low.y - kGap - height < -canvas.Size().y / 2;
    panel->anchorMin = panel->anchorMax = Vec2(0.5f);
    panel->pivot = {0, above ? 0.0f : 1.0f};
    panel->size = {high.x - low.x, height};
    panel->at = {low.x, above ? high.y + kGap : low.y - kGap};
}

bool DropDownList::CloseOpen() {
    if (!shownList || !shownList->Shown()) return false;
    shownList->outside->Click();
    return true;
}
