/*
 * Keeps the guild number from the home reply, set to 0 when the guild is deleted, and dresses
 * images with a guild's emblem.
 */
#include "social/GuildManager.h"

#include "core/UIButton.h"
#include "engine/widgets/Graphic.h"
#include "game/GameManager.h"
#include "game/UIMainPanel.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<GuildManager>;

void GuildManager::DeleteGuild() { id_guild = 0; }

void GuildManager::CheckGuildAccept(const ReqSubHomeOutput& reply) { id_guild = reply.id_guild; }

void GuildManager::SetMiddleHideNewMark(bool) {}

Ref<UIButton> GuildManager::GetBtnMainGuild() {
    return GameManager::instance()->uiMain->m_btn_guild->object->Get<UIButton>();
}

// Picture and tint come from separate lookups, and both are written into the image, which must not
// be null.
void GuildManager::GetGuildEmblem(Ref<Image> image, int emblem, int color) {
    image->sprite = ResManager::instance()->GetGuildEmblem(emblem);
    image->colour = ResManager::instance()->GetGuildEmblemColor(color);
}
