/*
 * Runs the ranking screen: its tabs, the list, and the guild, league and reward pages that take
 * the list's place. A tap on a tab passes through OnRadioButton to AskForList, which notes the
 * player's guild and medals and has SubUIRankingRanking fetch the first page; that class reports
 * back through ShowList. The noted values later decide whether a list may stay or must be fetched
 * again. Opening also records which screen lay beneath, and closing and ship visits depend on it.
 */
#include "social/ranking/UIRanking.h"

#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/widgets/TabRow.h"
#include "core/widgets/UIButton.h"
#include "engine/storage/Preferences.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "map/UISector.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "social/guild/GuildManager.h"
#include "social/guild/SubUIGuildInfo.h"
#include "social/ranking/SubUIRankingLeague.h"
#include "social/ranking/SubUIRankingRanking.h"
#include "social/ranking/SubUIRankingReward.h"

template struct Registered<UIRanking>;

namespace {

constexpr int kLeagueDialogue = 118;

}  // namespace

void UIRanking::Init() {
    Utills::AddButtonEvent(btnBack, [this] { GM()->OnBack(); });
    TabRow::Bind(btnsRadioTap, [this](int tab) { OnRadioButton(tab); });
    object->Get<CanvasGroup>()->alpha = 0;
    subUiLeague->InitLeague();
    Utills::AddButtonEvent(btnLeagueRwd, [this] { OpenLeagueRwd(); });
    Utills::AddButtonEvent(btnUnionRwd, [this] { OpenUnionRwd(); });
    Utills::AddButtonEvent(btnDeathRwd, [this] { OpenDeathRwd(); });
    Utills::AddButtonEvent(btnInfoLeague, [this] { OpenLeague(); });
    // The player may have joined or left a guild on this page, which makes the guild list behind
    // it outdated.
    Utills::AddButtonEvent(btnUnionInfoBack, [this] {
        CloseGuild();
        if (!ListStillHolds()) AskForList();
    });
    Utills::AddButtonEvent(btnLeagueInfoBack, [this] { CloseLeague(); });
    Utills::AddButtonEvent(btnRetry, [this] { AskForList(); });
}

// The empty actions let the reward pages change their texts without replacing what their back
// buttons do.
void UIRanking::InitLocal() {
    subUiLeague->InitLeague();
    subUiRewardLeague->InitTopPlayerReward({});
    subUiRewardUnion->InitTopUnionReward({});
    subUiRewardDeath->InitDeathReward({});
    subUiRanking->InitItem();
    subUiRanking->LocalizingScrollView();
}

// A player of tier 0 is sent to the guilds, because OnRadioButton would answer a captains' tab
// with a notice and load nothing.
void UIRanking::ResetRanking(int tab) { OnRadioButton(WWWS()->my_tier == 0 ? eUnion : tab); }

void UIRanking::OnRadioButton(int tab) {
    // A list still loading also counts as holding, so repeated taps on its tab send no further
    // requests.
    if (tab == curTab && ListStillHolds()) return subUiRanking->InitItem();
    const bool ofCaptains = tab == eRanking || tab == eLeagueRanking;
    if (ofCaptains && WWWS()->my_tier == 0) return POPM()->OpenNoticePopup(Localized("STRKEY#DONOTSHOWRANKING"), false);
    // Set only after the refusal above, so a refused tap leaves the present tab in place, and
    // before AskForList, which requests curTab.
    curTab = tab;
    TabRow::Choose(btnsRadioTap, txtRadioTap, tab);
    for (int i = 0; i < arrObjLeft.Count(); ++i) arrObjLeft[i]->SetActive(i == tab);
    CloseGuild();
    CloseLeague();
    CloseRewardLeague();
    // An open reward page has hidden one of these headings, and CloseRewardLeague does not bring
    // it back.
    objTopNormar->SetActive(tab != eDeath);
    objTopDeath->SetActive(tab == eDeath);
    AskForList();
    if (ofCaptains) ExplainLeagueOnce();
}

// She is in the list herself: among the guilds as long as she has one, among the captains with the medals of that time.
bool UIRanking::ListStillHolds() const {
    // The failure panel itself serves as the mark of a failed list, so the next tap on the same
    // tab tries again.
    if (objFailed->Active()) return false;
    if (curTab == eUnion) return guildOfList == GuildManager::instance()->id_guild;
    return curTab == eDeath || medalsOfList == WWWS()->my_medal;
}

// The values are noted before the request. If the reply brings other medals, the captains' list
// counts as outdated at the next tap on its tab.
void UIRanking::AskForList() {
    guildOfList = GuildManager::instance()->id_guild;
    medalsOfList = WWWS()->my_medal;
    ShowList(EList::Loading);
    subUiRanking->ReqRank(curTab);
}

// Exactly one of the three is active after each call.
void UIRanking::ShowList(EList state) {
    uiLoading->SetActive(state == EList::Loading);
    objScrollList->SetActive(state == EList::Shown);
    objFailed->SetActive(state == EList::Failed);
}

// The key contains the user id, so each player on a device gets the explanation once. It is marked
// as seen before the table is searched, hence also when the dialogue is not found.
void UIRanking::ExplainLeagueOnce() {
    const std::string key = Concat("PRE_PVP_MENU_OPEN_1_", WWWS()->id_user);
    if (Preferences::GetInt(key) != 0) return;
    Preferences::SetInt(key, 1);
    Preferences::Save();
    if (const auto* lines = WWWS()->dicLUTDialog.Find(kLeagueDialogue)) POPM()->OpenDialogPopup(0, 1, *lines, {}, true);
}

void UIRanking::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    // Decided once at opening and kept, since ClosePopAnimation must bring back the same screen
    // and ShowShip needs to know whether the sector lies beneath.
    bFromShowMain = !GM()->IsOpen(GM()->uiSector);
    if (bFromShowMain)
        Queue().AddAnimation(EUiAnimation::main_hide, [this] { GM()->HideMyShipAndConstructionAndKiv(); });
    else Queue().AddAnimation(EUiAnimation::sector_hide_colonymanage);
    PlayOpening({EUiAnimation::ranking_show});
}

void UIRanking::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    if (bFromShowMain) GM()->ShowMyShipAndConstructionAndKiv();
    PlayClosing(
        {EUiAnimation::ranking_hide, bFromShowMain ? EUiAnimation::main_show : EUiAnimation::sector_show_colonymanage});
}

void UIRanking::ShowLegendShipAnimation(Action shown) {
    PlayClips({EUiAnimation::ranking_hide, EUiAnimation::legendship_show}, std::move(shown));
}

void UIRanking::HideLegendShipAnimation(Action hidden) {
    PlayClips({EUiAnimation::legendship_hide, EUiAnimation::ranking_show}, std::move(hidden));
}

// The list stays visible until the guild's data has arrived; only then do the two change places.
void UIRanking::GetGuildInfo(int id_guild) {
    subUIGuildInfo->ResetInfoRank(id_guild, IfAlive(this, [this] {
                                      subUiRanking->object->SetActive(false);
                                      subUIGuildInfo->object->SetActive(true);
                                  }));
}

void UIRanking::CloseGuild() {
    subUIGuildInfo->object->SetActive(false);
    subUiRanking->object->SetActive(true);
}

// The table is filled anew at each opening, as a reply to the list may have changed the player's
// tier since Init.
void UIRanking::OpenLeague() {
    subUiLeague->object->SetActive(true);
    subUiLeague->InitLeague();
    subUiRanking->object->SetActive(false);
}

void UIRanking::CloseLeague() {
    subUiLeague->object->SetActive(false);
    subUiRanking->object->SetActive(true);
}

// A page of rewards takes the place of the list with all that belongs to it, so a reply that comes meanwhile stays
// unseen, and the player's own row comes back as it was.
void UIRanking::ShowRewards(Object& page, Object& heading, bool shown) {
    page.SetActive(shown);
    heading.SetActive(!shown);
    subUiRanking->objList->SetActive(!shown);
}

// Each of the three openers pairs its page with the heading of its tab and hands over a back
// action that undoes exactly that pair. The legends have a heading of their own.
void UIRanking::OpenLeagueRwd() {
    ShowRewards(*objLeagueRwd, *objTopNormar, true);
    subUiRewardLeague->InitTopPlayerReward([this] { ResetLeague(); });
}

void UIRanking::OpenUnionRwd() {
    ShowRewards(*objUnionRwd, *objTopNormar, true);
    subUiRewardUnion->InitTopUnionReward([this] { ResetUnion(); });
}

void UIRanking::OpenDeathRwd() {
    ShowRewards(*objDeathRwd, *objTopDeath, true);
    subUiRewardDeath->InitDeathReward([this] { ResetDeath(); });
}

void UIRanking::ResetLeague() { ShowRewards(*objLeagueRwd, *objTopNormar, false); }
void UIRanking::ResetUnion() { ShowRewards(*objUnionRwd, *objTopNormar, false); }
void UIRanking::ResetDeath() { ShowRewards(*objDeathRwd, *objTopDeath, false); }

// Closes all three pages without asking which was open, and leaves the headings to OnRadioButton,
// which knows the new tab.
void UIRanking::CloseRewardLeague() {
    for (const Ref<Object>& page : {objLeagueRwd, objUnionRwd, objDeathRwd}) page->SetActive(false);
    subUiRanking->objList->SetActive(true);
    subUiRanking->object->SetActive(true);
}
