/*
 * Switches the guild screen between the lobby of a player without a guild and the tabbed pages of
 * a member. A tab goes through OnRadioButton, which marks it, lets SetPage show that page alone
 * and then has the page fill itself; ResetUIGuild chooses between lobby and page. The forms for
 * joining and founding are entered from the lobby through OpenFromLobby. All of them share
 * nowPage, which the retry button, late failures and the check for unfinished forms read.
 */
#include "social/guild/UIGuild.h"

#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/widgets/TabRow.h"
#include "core/widgets/UIButton.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "map/UISector.h"
#include "resources/ResManager.h"
#include "social/PlayerText.h"
#include "social/guild/GuildManager.h"
#include "social/guild/SubUIGuildCreation.h"
#include "social/guild/SubUIGuildEmblemSelect.h"
#include "social/guild/SubUIGuildInfo.h"
#include "social/guild/SubUIGuildJoin.h"
#include "social/guild/SubUIGuildLog.h"
#include "social/guild/SubUIGuildPerson.h"
#include "social/raid/SubUIGuildBattle.h"
#include "social/raid/UIRaidSummarySituation.h"

template struct Registered<UIGuild>;

// Tabs count from `info`, so `info` is 0 and `battle` is 1. `join` and `create` would give
// negative numbers and must not be passed.
static int TabNumberOf(EGuildUIPage page) { return static_cast<int>(page) - static_cast<int>(EGuildUIPage::info); }

UIGuild::UIGuild() = default;

void UIGuild::Init() {
    const Ref<GuildManager> guild = GuildManager::instance();
    guild->SetMiddleHideNewMark(false);
    if (!GM()->IsOpen(this)) object->Get<CanvasGroup>()->alpha = 0;
    subuiGuildBattle->Init();
    if (!IsInForm()) {
        // ResetUIGuild leaves the pages alone when it opens the lobby, so a form still open is
        // closed here first. Raising the page to at least `info` takes a player who was accepted
        // while on `join` to the first tab.
        SetPage(nowPage);
        ResetUIGuild(std::max(nowPage, EGuildUIPage::info));
    }

    Utills::AddButtonEvent(btnBack, [this] { GM()->OnBack(); });
    Utills::AddButtonEvent(btnJoin, [this] {
        OpenFromLobby(EGuildUIPage::join, "STRKEY#GUILDJOIN");
        subuiJoin->ResetJoin();
    });
    Utills::AddButtonEvent(btnCreate, [this] {
        OpenFromLobby(EGuildUIPage::create, "STRKEY#GUILDCREATION");
        subuiCreation->ResetCreation(false);
    });
    Utills::AddButtonEvent(btnRetry, [this] { OnRadioButton(nowPage); });
    TabRow::Bind(btnsRadioTap, [this](int tab) {
        const auto page = static_cast<EGuildUIPage>(static_cast<int>(EGuildUIPage::info) + tab);
        // The tab forgets the chosen wave before the page asks for it. The retry button calls
        // OnRadioButton directly and so keeps the choice.
        if (page == EGuildUIPage::battle) GuildManager::instance()->selectRaidWave = nullptr;
        OnRadioButton(page);
    });
}

// What the player has typed is not lost to a slow reply, unless she has come into a guild or out of it meanwhile.
bool UIGuild::IsInForm() const {
    const bool shown = subuiJoin->Shown() || subuiCreation->Shown() || subuiEmblemSelect->Shown();
    // A form opened from the lobby has set nowPage to join or create; `info` stands for a member's
    // form. If she is accepted while on the joining page, ofMember is false but she has a guild,
    // so the form is given up.
    const bool ofMember = nowPage == EGuildUIPage::info;
    return shown && ofMember == GuildManager::instance()->IsHaveGuild();
}

void UIGuild::ResetUIGuild(EGuildUIPage page) {
    if (!GuildManager::instance()->IsHaveGuild()) return OnOpenDepth();
    OnCloseDepth();
    OnRadioButton(page);
}

void UIGuild::OpenFromLobby(EGuildUIPage page, const char* title) {
    // Has to come first: OnCloseDepth writes the guild's name as title and shows the tabs, and
    // both are overruled below.
    OnCloseDepth();
    SetPage(page);
    SetVisibleTopRadio(false);
    txtTitle->text = Localized(title);
}

void UIGuild::OnRadioButton(EGuildUIPage page) {
    TabRow::Choose(btnsRadioTap, txtRadioTap, TabNumberOf(page));
    // Before the page is filled, because SetPage also hides the retry notice, which a failing
    // request may bring back.
    SetPage(page);
    if (page == EGuildUIPage::info) {
        subuiInfo->ResetInfo();
    } else if (page == EGuildUIPage::battle) {
        subuiGuildBattle->Reset(GuildManager::instance()->SelectedWaveId());
    } else if (page == EGuildUIPage::feed) {
        GuildManager::instance()->SetMiddleHideNewMark(false);
        subuiLog->ResetLog();
    } else if (page == EGuildUIPage::person) {
        subuiPerson->ResetPerson();
    }
    SetVisibleTopRadio(true);
}

void UIGuild::SetPage(EGuildUIPage page) {
    nowPage = page;
    objFailed->SetActive(false);
    // In the order of the pages. The choice of emblems is shown by the founding page alone.
    const std::array<Object*, 8> arrObj = {subuiEmblemSelect->object, subuiJoin->object,        subuiCreation->object,
                                           subuiInfo->object,         subuiGuildBattle->object, subuiLog->object,
                                           subuiPerson->object,       subuiJudge->object};
    // The index is the page's number: `person` is 6 and shows the seventh entry. Entry 0 would
    // belong to `none`, which hides everything, so the choice of emblems is always closed here.
    for (size_t i = 0; i < arrObj.size(); ++i)
        arrObj[i]->SetActive(page != EGuildUIPage::none && i == static_cast<size_t>(page));
}

void UIGuild::OfferRetry(EGuildUIPage page) {
    // A failure that arrives after the player has moved to another page is ignored.
    if (page == nowPage) objFailed->SetActive(true);
}

void UIGuild::OnOpenDepth() {
    txtTitle->text = Localized("STRKEY#GUILD");
    objDepth->SetActive(true);
    objNoDepth->SetActive(false);
    SetVisibleTopRadio(false);
}

void UIGuild::OnCloseDepth() {
    txtTitle->text = Format(Localized("STRKEY#GUILD#NAME2"), PlayerText(GuildManager::instance()->guild_name));
    objDepth->SetActive(false);
    objNoDepth->SetActive(true);
    SetVisibleTopRadio(true);
}

void UIGuild::SetVisibleTopRadio(bool shown) {
    for (const Ref<UIButton>& tab : btnsRadioTap) tab->object->SetActive(shown && tab != TabOf(EGuildUIPage::judge));
}

Ref<UIButton> UIGuild::TabOf(EGuildUIPage page) const { return btnsRadioTap[TabNumberOf(page)]; }

void UIGuild::BackToLobby() {
    SetPage(EGuildUIPage::none);
    OnOpenDepth();
}

bool UIGuild::CheckOnBack() {
    // The summary of a battle is asked first, so that the back key closes it and not the page
    // below.
    if (subuiGuildBattle->uiSituation->bOpenBattleSituation) {
        subuiGuildBattle->uiSituation->OnCloseSituation();
    } else if (subuiJoin->Shown()) {
        BackToLobby();
    } else if (subuiCreation->Shown()) {
        if (GuildManager::instance()->IsHaveGuild()) SetPage(EGuildUIPage::info);
        else BackToLobby();
    } else if (subuiEmblemSelect->Shown()) {
        // Swaps the two objects without SetPage, so nowPage stays as it was and the founding form
        // is not reset.
        subuiEmblemSelect->object->SetActive(false);
        subuiCreation->object->SetActive(true);
    } else {
        return false;
    }
    return true;
}

void UIGuild::ShowLegendShipAnimation(Action shown) {
    PlayClips({EUiAnimation::guild_hide, EUiAnimation::legendship_show}, std::move(shown));
}

void UIGuild::HideLegendShipAnimation(Action hidden) {
    PlayClips({EUiAnimation::legendship_hide, EUiAnimation::guild_show}, std::move(hidden));
}

void UIGuild::OpenPopAnimation(Action action) {
    // Taken before the clips start, so that ClosePopAnimation can put back the size the camera had
    // on opening.
    camerasize = Camera::Main()->size;
    openCallback = std::move(action);
    const bool overMap = GM()->IsOpen(GM()->uiSector);
    PlayOpening({overMap ? EUiAnimation::sector_hide_colonymanage : EUiAnimation::main_hide, EUiAnimation::guild_show});
}

void UIGuild::ClosePopAnimation(Action action) {
    Camera::Main()->size = camerasize;
    closeCallback = std::move(action);
    // Asked anew on closing, so the clips fit the screen that is open at that moment.
    if (GM()->IsOpen(GM()->uiSector)) PlayClosing({EUiAnimation::guild_hide_sector, EUiAnimation::sector_show_guild});
    else PlayClosing({EUiAnimation::guild_hide, EUiAnimation::main_show});
}
