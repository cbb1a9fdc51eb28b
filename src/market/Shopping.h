// What the shops and the inventory do alike.
#pragma once

#include "core/Action.h"
#include "engine/basics/List.h"
#include "engine/objects/Object.h"
#include "popups/PopupTypes.h"
#include "shared/Prices.h"

class Image;
class Sprite;
enum class EResType;
struct MyItem;

class Shopping {
public:
    // Asks "Buy this?". `declined` also hears of the cross and the back key.
    static void Confirm(Action buy, EUraniumBuyType report = EUraniumBuyType::None, int uranium = 0,
                        Action declined = {});
    // The same with a question of its own, and a price in uranium on the button.
    static void ConfirmPrice(const std::string& question, int uranium, Action buy);
    // The answer to whoever taps the price of a package or of uranium: these are on show, but can't be bought.
    static void AnswerPurchase();
    // How much of a resource finds room in the stores. Of what is given or bought, the server sends the rest by mail.
    static int64_t WhatFits(EResType resource, int64_t amount);
    static void TellOfMail();
    // Adds it to the player's stocks as the server does; returns what found room.
    static int64_t Store(EResType resource, int64_t amount);
    static int64_t StoreSilently(EResType resource, int64_t amount);  // The caller tells of the mail.
    // Stores a reward that the server has granted, and presents what found room, and the items. The reply's totals are
    // taken over afterwards.
    static void PresentReward(const Prices::Amounts& goods, const List<Shared<MyItem>>& items);
    static bool FitsIntoStores(int64_t food, int64_t iron);
    static void AskToSellAnyway(Action sell);  // when what a sale brings doesn't fit
    // Sends the sale and takes the items out of the inventory at once. They come back when it is refused.
    static void Sell(const List<int>& ids, const List<int>& counts);
    // Puts a product of the special shop or the Collector into the inventory, and presents it.
    static void Deliver(Shared<MyItem> bought);

    // A name or a count above the time that is left.
    static std::string WithCountdown(const std::string& text, int64_t seconds);

    // Shows a picture in its own size, or smaller where it would not fit into the box.
    static void ShowWithin(Image& image, const Sprite* picture, Vec2 box);
};
