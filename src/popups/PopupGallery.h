// Opens every popup with something to show, for whoever builds them: ./play --screen Popups. Its buttons are called
// like the popups, and "lang-10" shows them in a language by its number.
#pragma once

#include "engine/widgets/Widgets.h"

class PopupGallery : public Component {
public:
    Ref<Object> row;      // the pattern of the buttons
    Ref<Object> buttons;  // holds them
    void OnStart() override;
    void OnFrame() override;
    FIELDS(row, buttons)

private:
    void Add(const std::string& name, std::function<void()> open);
    void AddMessages();
    void AddStory();
    void AddCelebrations();
    void AddLanguages();
};
