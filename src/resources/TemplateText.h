// Writes templates and clips that are made from tables instead of standing in files.
#pragma once

#include <sstream>
#include <string>
#include <vector>

#include "engine/objects/Component.h"

template <class... Pieces>
std::string Join(const Pieces&... pieces) {
    std::ostringstream text;
    (text << ... << pieces);
    return text.str();
}

// An element of a template. Classes and fields that the game doesn't have are left out.
class Element {
public:
    explicit Element(std::string component = "Object", std::initializer_list<const char*> with = {}) {
        name = ComponentKind::Find(component) ? std::move(component) : "Object";
        if (name != "Object") kinds.push_back(ComponentKind::Find(name));
        std::string beside;
        for (const char* each : with)
            if (const ComponentKind* kind = ComponentKind::Find(each)) {
                kinds.push_back(kind);
                beside += std::string(beside.empty() ? "" : " ") + each;
            }
        if (!beside.empty()) Set("with", beside);
    }
    // Of the object itself, or of a field that is known to be there.
    Element& Set(const char* attribute, const std::string& value) {
        attributes += Join(' ', attribute, "=\"", value, '"');
        return *this;
    }
    // Of a field that its components may lack.
    Element& Fill(const char* field, const std::string& value) {
        for (const ComponentKind* kind : kinds)
            if (kind->info().FindField(field)) return Set(field, value);
        return *this;
    }
    Element& Add(const Element& child) {
        children += child.Text();
        return *this;
    }
    std::string Text() const { return Join('<', name, attributes, '>', children, "</", name, '>'); }

private:
    std::string name, attributes, children;
    std::vector<const ComponentKind*> kinds;
};
