/*
 * Fills one title strip in three forms: plain text, text with a picture and badge, or a guild with
 * its emblem and names. Cover keeps the present title and puts a page's text over it, and Uncover
 * brings the old one back. Any SetTitle drops the kept title, so Cover stores it after its own
 * call.
 */
#include "game/home/UIPopTitlePanel.h"

#include "core/animation/Fades.h"
#include "resources/Pictures.h"
#include "social/guild/GuildManager.h"

template struct Registered<UIPopTitlePanel>;

static constexpr float kTitleFadeSeconds = 0.15f;
static constexpr float kMapTitleShift = -78;  // The back button of a map is that much nearer to the edge.

void UIPopTitlePanel::SetTitle(const std::string& text) {
    covered.reset();
    m_txt_poptitle->object->SetActive(true);
    // The exchange returns the old text, so setting the same title again does not fade.
    if (std::exchange(m_txt_poptitle->text, text) != text) FadeIn();
    imgNpc->object->SetActive(false);
    objGuild->SetActive(false);
}

void UIPopTitlePanel::SetOnMap(bool onMap) {
    Rect& rect = *object->rect;
    rect.anchorMin.x = rect.anchorMax.x = rect.pivot.x = onMap ? 0 : 0.5f;
    rect.at.x = onMap ? kMapTitleShift : 0;
}

// The panel has appeared before its title.
void UIPopTitlePanel::FadeIn() { RestartRoutine(&UIPopTitlePanel::CoFadeIn); }

Routine UIPopTitlePanel::CoFadeIn() {
    const auto show = [this](float alpha) { m_txt_poptitle->colour.a = alpha; };
    co_await CoTween(0, 1, kTitleFadeSeconds, show);
}

void UIPopTitlePanel::SetTitle(const std::string& text, const Sprite* picture, const Sprite* badge) {
    SetTitle(text);
    ShowPicture(*imgNpc, picture);
    ShowPicture(*imgBadge, badge);
}

void UIPopTitlePanel::SetTitle(const std::string& name, const std::string& guild_name, int emblem, int color) {
    covered.reset();
    m_txt_poptitle->object->SetActive(false);
    imgNpc->object->SetActive(false);
    objGuild->SetActive(true);
    GuildManager::instance()->GetGuildEmblem(imgGuild, emblem, color);
    txtGuild->text = Label::Escape(guild_name);
    txtName->text = Label::Escape(name);
}

void UIPopTitlePanel::Cover(const std::string& text) {
    // If something is already covered, that first title is kept, so Uncover returns to it and not
    // to the page between.
    const Title title = covered.value_or(Title{m_txt_poptitle->text, imgNpc->object->Active(), objGuild->Active()});
    SetTitle(text);
    covered = title;
}

void UIPopTitlePanel::Uncover() {
    if (!covered) return;
    // Copied first, because SetTitle empties covered.
    const Title title = *covered;
    SetTitle(title.text);
    m_txt_poptitle->object->SetActive(!title.guild);
    imgNpc->object->SetActive(title.person);
    objGuild->SetActive(title.guild);
}
