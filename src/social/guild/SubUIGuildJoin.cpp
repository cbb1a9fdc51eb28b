/*
 * Lists guilds and shows the details of the one tapped, with a button to join it. ResetJoin clears
 * the page and starts the first Search; its answer fills the rows through CreateScrollView, and a
 * tap goes to OnSelectItem. That sets shownGuild, which is what Join sends, while selectItem is
 * just the marked cell and is forgotten at each refill.
 */
#include "social/guild/SubUIGuildJoin.h"

#include "core/ReturnKey.h"
#include "core/Utills.h"
#include "game/GameManager.h"
#include "resources/ResManager.h"
#include "social/PlayerText.h"
#include "social/guild/GuildManager.h"
#include "social/guild/GuildTexts.h"
#include "social/guild/ScrollViewGuildList.h"
#include "social/guild/UIGuild.h"

template struct Registered<SubUIGuildJoin>;

SubUIGuildJoin::SubUIGuildJoin() = default;

void SubUIGuildJoin::ResetJoin() {
    inputsarch->Set("", false);
    txtNoexist->object->SetActive(false);
    loadingImg->object->SetActive(true);
    // Must be empty before the new list arrives, or a guild from the last visit would be selected
    // again in it.
    shownGuild = nullptr;
    objRight->SetActive(false);
    objRight2->SetActive(true);
    // Takes away the rows of an earlier visit while the server is still to answer.
    CreateScrollView({});
    Search();
    Utills::AddButtonEvent(btnInput, [this] { Search(); });
    ClickOnReturn(inputsarch, btnInput);
    Utills::AddButtonEvent(btnJoin, [this] { Join(); });
}

// Without a name the server recommends some.
void SubUIGuildJoin::Search() {
    // Each search keeps its own number. If search 1 is answered after search 2 has begun, it finds
    // `searches` at 2 and is dropped. Failures pass through here too, with an empty list and
    // another text, so a late failure can't wipe a newer result.
    const auto show = [this, search = ++searches](const GuildManager::Guilds& guilds, const char* whenEmpty) {
        if (search != searches) return;
        loadingImg->object->SetActive(false);
        txtNoexist->object->SetActive(guilds.Absent());
        txtNoexist->text = Localized(whenEmpty);
        CreateScrollView(guilds);
    };
    const auto came =
        IfAlive(this, [show](const GuildManager::Guilds& guilds) { show(guilds, "STRKEY#NOEXISTSHOWLIST"); });
    const auto failed = IfAlive(this, [show](const DefaultMsg&) { show({}, "STRKEY#RANKING#FAILED"); });
    if (inputsarch->text.empty()) return GuildManager::instance()->RecommandGuild(came, failed);
    loadingImg->object->SetActive(true);
    GuildManager::instance()->FindGuild(inputsarch->text, came, failed);
}

void SubUIGuildJoin::CreateScrollView(const List<Shared<NxGuildInfo>>& guilds) {
    // The old cell must not be unmarked later, as the rows are about to be filled with other
    // guilds.
    selectItem = nullptr;
    FillRows(scrollView, guilds, [this](ScrollViewGuildList& cell, const Shared<NxGuildInfo>& guild) {
        cell.SetGuildInfo(guild, [this](ScrollViewGuildList& tapped) { OnSelectItem(tapped); });
        cell.UnSelectItem();
        // Compared by id, since a new reply can bring another object for the same guild. Selecting
        // it again also refreshes the details from the new data.
        if (shownGuild && shownGuild->id_guild == guild->id_guild) OnSelectItem(cell);
    });
    scrollrect->SetPosition({0, 1});
}

void SubUIGuildJoin::OnSelectItem(ScrollViewGuildList& cell) {
    if (selectItem) selectItem->UnSelectItem();
    selectItem = &cell;
    cell.SelectItem();
    shownGuild = cell.info;

    objRight->SetActive(true);
    objRight2->SetActive(false);
    const NxGuildInfo& guild = *shownGuild;
    GuildManager::instance()->GetGuildEmblem(imgGuildEmblem, guild.guild_emblem, guild.emblem_color);
    txtGuildName->text = Format("Lv.{0}\n{1}", guild.guild_level, PlayerText(guild.guild_name));
    txtGuildMasterName->text = GuildTexts::Master(guild);
    txtGuildReMark->text = GuildTexts::Remark(guild);
    // The required level itself is enough: for a guild that asks for 10, level 10 may join and 9
    // may not.
    const bool joinable = GameManager::instance()->GetCCLevel() >= guild.condition_level;
    btnJoin->interactable = joinable;
    // Hidden images are included, so one that is shown later has the right look already.
    for (const Ref<Image>& image : btnJoin->object->GetAllInChildren<Image>(Hidden::Include)) image->grey = !joinable;
}

void SubUIGuildJoin::Join() {
    const auto answered = [this](const Shared<NxGuildInfo>& joined) {
        // Without a guild in the answer the page starts over, which also empties the search field
        // and closes the details.
        if (!joined) return ResetJoin();
        // There may be no cell, if a later search did not list the guild in the details.
        if (selectItem) selectItem->ReSetGuildInfo();
        GameManager::instance()->uiGuild->ResetUIGuild(EGuildUIPage::info);
        GuildManager::instance()->SetPartsPaintGuildEmblem();
    };
    GuildManager::instance()->JoinGuild(shownGuild, IfAlive(this, answered));
}
