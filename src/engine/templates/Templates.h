// Templates: XML trees under assets/ from which objects are made.
//
//     <UIOption name="Option" with="CanvasGroup" size="1160 690">
//         <TitleStrip title="STRKEY#TITLE#OPTION"/>                     a block of assets/Blocks/TitleStrip.xml
//         <Button name="btnPolicy" at="0 -120" size="220 68" text="STRKEY#POLICY" style="teal"/>
//         <Label name="txtTerms" anchor="top" pivot="0.5 1" font="20"/>
//     </UIOption>
//
// An element is named after its component class, "Object" for none, or a block. `with` adds further components.
// Attributes fill the object (name, tag, active, at, turn, scale), its Rect (anchor, pivot, size, ...) and the fields
// of its components, in this order of search; `Image.colour` names one exactly. `style` names a set of attributes in
// assets/theme.xml. `box="x y width height"` places by the parent's upper left corner, y downwards; `inset` fills it
// but for a rim. `edge="top right"` hangs it there by its own upper right corner.
//
// Anchors are numbers or words: "top", "bottom left", "wide top" (stretched across), "tall left", "fill".
//
// A block is a template of its own: attributes on its use go to its root, or wherever the block says `$title`, or
// `${title:Options}` with a text for want of one. An element with `if="$icon"` is left out where no icon is given.
// Children go to the block's node named "content", or to its root.
//
// After the tree stands, each field that refers to an object or component is bound to the node of its name: the nearest
// below the component, in tree order, or a fitting component beside it; a List takes all of that name. An attribute
// `btnPolicy="Side/btnOther"` names another node anywhere in the template, "." the component's own, or another template
// whose pattern is meant; an empty one leaves the field empty. A field that finds none is an error that names file,
// line and field, unless it is an OptionalRef.
#pragma once

#include <functional>
#include <stdexcept>
#include <string>

#include "engine/objects/Object.h"

// Names file and line.
struct TemplateError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Makes an object of a template such as "Prefabs/UI/NoticePopup" under a parent, or in the active screen without one.
// A template that is missing or broken is logged, and the result is empty.
Ref<Object> Instantiate(const std::string& path, Ref<Object> parent = {});
// Makes a copy of any object, such as a row that serves as the pattern of a list. What its classes list in FIELDS is
// copied; handlers and all else that code has added begin anew.
Ref<Object> Instantiate(Ref<Object> original, Ref<Object> parent = {});
template <class T>
Ref<T> Instantiate(const std::string& path, Ref<Object> parent = {}) {
    Ref<Object> made = Instantiate(path, parent);
    return made ? made->Get<T>() : Ref<T>();
}
template <class T>
Ref<T> Instantiate(Ref<T> original, Ref<Object> parent = {}) {
    return Instantiate(Ref<Object>(original->object), parent)->template Get<T>();
}

// Fills a list with copies of its hidden pattern, one for each entry, right behind it. They are shown first, then
// `write(row, entry)` has its turn. Rows of the last time are used again; those too many are hidden.
//
//     FillRows(row, goods, [](GoodRow& row, const Good& good) { row.txtName->text = good.name; });
template <class T, class Entries, class Write>
void FillRows(Ref<T> pattern, const Entries& entries, const Write& write) {
    const Ref<Object> list = pattern->object->Parent();
    const auto rowAt = [&](int place) {
        const Ref<Object> found = place < list->ChildCount() ? list->Child(place) : Ref<Object>();
        return found && found->name == pattern->object->name ? found->Get<T>() : Ref<T>();
    };
    pattern->object->SetActive(false);
    int place = pattern->object->SiblingIndex();
    for (const auto& entry : entries) {
        Ref<T> row = rowAt(++place);
        if (!row) {
            row = Instantiate(pattern, list);
            row->object->SetSiblingIndex(place);
        }
        row->object->SetActive(true);
        write(*row, entry);
    }
    while (const Ref<T> row = rowAt(++place)) row->object->SetActive(false);
}

class Templates {
public:
    // The pattern itself, never shown, whose components' fields can be read. Throws TemplateError.
    static Object& Pattern(const std::string& path);
    static bool Exists(const std::string& path);
    // Families with hundreds of members are generated from a table: the maker gives the XML of any path with this
    // prefix that has no file.
    static void Generate(const std::string& prefix, std::function<std::string(const std::string& path)> maker);
    static void Clear();
};
