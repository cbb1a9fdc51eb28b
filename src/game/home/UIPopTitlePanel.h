// The line above an open panel, or about the object of the map in front: a title, a person, or a guild.
#pragma once

#include "engine/widgets/Widgets.h"

class UIPopTitlePanel : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> m_txt_poptitle, txtName, txtGuild;
    Ref<Image> imgNpc, imgBadge, imgGuild;
    Ref<Object> objGuild;

    void Init() {}  // The layout has set up all there is.
    // Pages have their title strip in the middle of the screen, maps at its left edge.
    void SetOnMap(bool onMap);
    void SetTitle(const std::string& text);
    void SetTitle(const std::string& text, const Sprite* picture, const Sprite* badge);
    void SetTitle(const std::string& name, const std::string& guild_name, int emblem, int color);
    // A page names itself over the map's target view, which gets its title back afterwards.
    void Cover(const std::string& text);
    void Uncover();

    void OnEnable() override { FadeIn(); }
    FIELDS(m_txt_poptitle, txtName, txtGuild, imgNpc, imgBadge, imgGuild, objGuild)

private:
    struct Title {
        std::string text;
        bool person, guild;
    };
    std::optional<Title> covered;
    void FadeIn();
    Routine CoFadeIn();
};
