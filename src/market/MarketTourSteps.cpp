// Some screens of the market have no button that leads to them. A tour opens them by name: "market book".
#include "core/IfAlive.h"
#include "game/GameManager.h"
#include "game/GameTourStep.h"
#include "market/Goods.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UICollection.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/replies/ShopReplies.h"
#include "shared/replies/SocialReplies.h"

namespace {
// Passed with the request for the league's ships below.
constexpr int kLegendsInTour = 6;

void OpenCollectionBook(GameManager& game) {
    // The book may still be hidden, so the search takes in hidden objects.
    const Ref<UICollection> book = game.uiPanel->GetInChildren<UICollection>(Hidden::Include);
    // Init comes before the panel is shown.
    book->Init();
    game.ShowPanel(book->object);
}

// This and the next fill the list of the black market, which must be open.
void ListOwnBlueprints(GameManager& game) {
    // Calls the market's own method with its own list and row template, just as its fields hold
    // them.
    UIBlackMarketPanel& market = *game.uiBlackMarket;
    market.CreateMyBpScrollview(market.scrollViewRect->content->object, market.scrollViewItemMyBP);
}

void ListLeagueShips(GameManager& game) {
    // The reply comes later, and IfAlive drops it if the game has gone by then, since the lambda
    // holds a bare reference to it.
    game.WWWS()->ReqLeagueShip(1, kLegendsInTour, IfAlive(&game, [&game](ReqLegendaryShipOutput& reply) {
                                   // The market keeps the list as well as the rows made from it.
                                   game.uiBlackMarket->listLeagueTop = reply.arr_league;
                                   game.uiBlackMarket->CreateLegendScrollView(reply.arr_league);
                               }));
}

void OpenNumberGame(GameManager& game) {
    // The popup needs a round from the server, so it opens with the reply and not at the call.
    game.WWWS()->ReqPickGame([](ReqPickGameOutput& round) { PopupManager::instance()->OpenPickGamePopup(round); });
}

void AskAboutAdvert(GameManager&) {
    const std::string watch = Localized("STRKEY#ASK#SHOWAD#YES"), no = Localized("STRKEY#ASK#SHOWAD#NO");
    // The four zeros are food, iron, core and uranium, so the advert offers just two gift boxes.
    // Both answers get an empty callback.
    PopupManager::instance()->OpenAdShowPopup("", Localized("STRKEY#ADSHOWTITLE"), watch, no, 0, 0, 0, 0, kGiftBox, 2,
                                              {}, {});
}

// Offers 500 iron, named by its item number, again with empty callbacks.
void AskAboutEventAdvert(GameManager&) { PopupManager::instance()->OpenShowAdSelectPopup(Goods::kIron, 500, {}, {}); }

// The key is the word after "market" in a tour. The values are plain function pointers, so a
// lambda here cannot capture anything.
const std::map<std::string, void (*)(GameManager&)> kScreensWithoutButton = {
    {"book", OpenCollectionBook},
    {"own", ListOwnBlueprints},
    {"legends", ListLeagueShips},
    {"numbers", OpenNumberGame},
    {"advert", AskAboutAdvert},
    {"eventAdvert", AskAboutEventAdvert},
    {"collector", [](GameManager& game) { game.OpenUICollector(); }}};

void OpenScreenWithoutButton(const std::string& screen) {
    const auto found = kScreensWithoutButton.find(screen);
    // An unknown name stops with an error instead of passing in silence, so a misspelt tour is
    // noticed.
    if (found == kScreensWithoutButton.end()) throw std::runtime_error("the market has no screen " + screen);
    found->second(*GameManager::instance());
}

// The constant is there for its initialiser, which adds the step while the program loads. It
// stands below the map, which is therefore built first.
const bool kMarketIsKnown = AddGameTourStep("market", OpenScreenWithoutButton);
}  // namespace
