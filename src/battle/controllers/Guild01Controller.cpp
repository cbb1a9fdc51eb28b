/*
 * Puts a guild's emblem on the part when it starts and whenever ChangeGuildMark is called. A part
 * of the player's ship takes emblem and colour from GuildManager, and one of another ship takes
 * them from the enemy's values in PartsManager.
 */
#include "battle/controllers/Guild01Controller.h"

#include "engine/drawing/SpriteRenderer.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"

template struct Registered<Guild01Controller>;

void Guild01Controller::OnStart() {
    PartsController::OnStart();
    ChangeGuildMark();
}

void Guild01Controller::ChangeGuildMark() {
    const PartsManager& ships = *PartsManager::instance();
    if (thisShip != ships.myShip) return SetGuildEmblem(ships.emeny_guild_emblem, ships.emeny_emblem_color);
    const GuildManager& guild = *GuildManager::instance();
    SetGuildEmblem(guild.guild_emblem, guild.emblem_color);
}

void Guild01Controller::SetGuildEmblem(int emblem, int color) {
    ResManager& pictures = *ResManager::instance();
    spGuildMark->sprite = emblem >= 1 ? pictures.GetGuildEmblem(emblem) : nullptr;
    spGuildMark->colour = pictures.GetGuildEmblemColor(color);
    // Depends on the picture and not on the number, so a null from GetGuildEmblem hides the mark
    // too.
    spGuildMark->SetEnabled(spGuildMark->sprite != nullptr);
}
