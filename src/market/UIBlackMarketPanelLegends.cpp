// Lists of other players' famous ships. A chosen one takes the place of the player's own until the back key is pressed.
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/animation/UIAnimationController.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/home/ScrollViewLoading.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIPopTitlePanel.h"
#include "map/UISector.h"
#include "map/universe/UIUniverse.h"
#include "market/UIBlackMarketPanel.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/SocialReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/ShipData.h"
#include "social/raid/UIWormhole.h"

namespace {
// HideLegendShipAnimation starts this delay right after it hands over its clips, not from their
// callback, so it runs independently of them.
constexpr float kSecondsBlockedAfterLegend = 1;

// Empty where the home view is free to show a ship.
std::string WhyNoLegendHere(const GameManager& game) {
    // The order of the checks decides the message: with both the sector and the universe active,
    // the player reads the one about the sector.
    if (game.uiSector->object->Active()) return Localized("STRKEY#CANTSEELEGENDSHIPWHERESECTOR");
    if (game.uiUniverse->object->Active()) return Localized("STRKEY#CANTSEELEGENDSHIPWHEREUNIVEERS");
    if (game.IsOpen(game.uiWormhole))
        return Format(Localized("STRKEY#CANTSEELEGENDSHIPWHERE"), Localized("STRKEY#GUILDRAID#GATE"));
    return "";
}

}  // namespace

// Fills the list anew, with ranks starting at 1, and puts a loading row below the records. For
// further records AddLegendRows is called by itself, with the rank at which they start, so that
// the rows already shown stay.
template <class Legend>
void UIBlackMarketPanel::CreateLegendScrollView(const List<Shared<Legend>>& list) {
    ClearList();
    AddLegendRows(list, 1);
    scrollViewLoading = Instantiate(scrollViewLoadingPrefabs, ListContent());
    scrollViewLoading->RestAtEnd();
}

// Diplomats have no kind of row.
template <class Legend>
void UIBlackMarketPanel::AddLegendRows([[maybe_unused]] const List<Shared<Legend>>& records,
                                       [[maybe_unused]] int firstRank) {
    // For LegendaryDiplomacy the body is dropped at compile time, so SetLegendItem needs no form
    // that takes such a record, and both parameters go unused. A list of diplomats therefore holds
    // just the loading row.
    if constexpr (!std::is_same_v<Legend, LegendaryDiplomacy>) {
        // LeaguePvp and LegendaryDeath share the pvp row; LegendarySlayer has its own.
        const Ref<ScrollViewItem> pattern =
            std::is_same_v<Legend, LegendarySlayer> ? scrollViewItemLegendShipSlayer : scrollViewItemLegendShipPvp;
        // Ranks run on from firstRank: three records with firstRank 21 get 21, 22 and 23. The
        // callback captures its own Shared to the record, so a tap still finds it after the list
        // passed in is gone.
        for (int rank = firstRank; const Shared<Legend>& record : records)
            Instantiate(pattern, ListContent())->SetLegendItem(ListContent(), record, rank++, [this, record] {
                OnSelectLegendShipData(*record);
            });
    }
}

// The templates are defined in this source file, so other files can link only against the types
// instantiated here. A new kind of record needs a line for each of the two templates.
template void UIBlackMarketPanel::CreateLegendScrollView(const List<Shared<LeaguePvp>>&);
template void UIBlackMarketPanel::CreateLegendScrollView(const List<Shared<LegendaryDeath>>&);
template void UIBlackMarketPanel::CreateLegendScrollView(const List<Shared<LegendarySlayer>>&);
template void UIBlackMarketPanel::CreateLegendScrollView(const List<Shared<LegendaryDiplomacy>>&);
template void UIBlackMarketPanel::AddLegendRows(const List<Shared<LeaguePvp>>&, int);
template void UIBlackMarketPanel::AddLegendRows(const List<Shared<LegendaryDeath>>&, int);
template void UIBlackMarketPanel::AddLegendRows(const List<Shared<LegendarySlayer>>&, int);
template void UIBlackMarketPanel::AddLegendRows(const List<Shared<LegendaryDiplomacy>>&, int);

// Puts another player's ship into the home view, then its name and painting. The refusal comes
// before anything is changed, so it has nothing to undo.
void UIBlackMarketPanel::OnSelectLegendShipData(const ShipOfOther& ship) {
    const Ref<GameManager> game = GM();
    if (const std::string why = WhyNoLegendHere(*game); !why.empty()) return POPM()->OpenNoticePopup(why, false);

    // Touches stay blocked while the ship is up. The block is lifted below if no ship came,
    // otherwise by HideLegendShipAnimation.
    imgBlockTouch->SetActive(true);
    PM()->SetGuildEnemyInfo(ship.id_guild, ship.guild_emblem, ship.emblem_color, ship.guild_name);
    game->uiMain->SetVisibleLegendShip(true);  // the way back, in place of the bottom bar
    game->ShowLegendShip(ship.arrParts);
    if (!PM()->legendShip) return NoTouchBlock();
    game->uiMain->SetProfileName(ship.name);
    // The painting is set part by part, so this has to follow ShowLegendShip and the check that
    // legendShip exists.
    for (PartsController& part : PM()->legendShip->AllParts())
        part.m_partsmoveandreoder->ChangePainting(ship.id_painting, ship.is_influencer);
}

void UIBlackMarketPanel::ShowLegendShipAnimation(Action shown) {
    PlayClips({EUiAnimation::blackmarket_hide, EUiAnimation::legendship_show}, std::move(shown));
}

void UIBlackMarketPanel::HideLegendShipAnimation(Action hidden) {
    GM()->uiPoptitle->object->SetActive(true);
    PlayClips({EUiAnimation::legendship_hide, EUiAnimation::blackmarket_show_pop}, std::move(hidden));
    CallLater(kSecondsBlockedAfterLegend, [this] { NoTouchBlock(); });
}
