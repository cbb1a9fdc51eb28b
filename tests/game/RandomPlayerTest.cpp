// A player who taps, drags and goes back at random through the whole game, while time passes and the server now and
// then refuses, stalls or breaks off. Whatever she did, there is a way home, and a new login finds what she saw.
//
//     RANDOM_PLAYERS=300 ./test RandomPlayer      more seeds than the usual few
//     RANDOM_PLAYERS=300 ./test Anything/41       one of them again; a failure prints all that she did
#include <random>

#include "battle/PartsController.h"
#include "core/PublicFunc.h"
#include "core/PublicVar.h"
#include "engine/app/Device.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "game/UIMainPanel.h"
#include "popups/PopupManager.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/tables/ItemRecords.h"
#include "ship/PartsManager.h"
#include "tests/support/Player.h"

namespace {

constexpr int kUsualPlayers = 6, kDeedsOfAPlayer = 400, kMostTriesToGetHome = 400;

int PlayerCount() {
    const char* wanted = std::getenv("RANDOM_PLAYERS");
    return wanted ? std::atoi(wanted) : kUsualPlayers;
}

struct DeviceThatStaysOn : Device {
    void Quit() override {}
};

std::string ShortPath(const Object& object) {
    std::string path = object.name;
    const Object* above = object.RawParent();
    for (int i = 0; i < 3 && above; ++i, above = above->RawParent()) path = above->name + "/" + path;
    return path;
}

Vec2 MiddleOnScreen(const Object& object) { return object.rect->ToScreen(object.rect->Own().Centre()); }

bool FingerReaches(const Object& object) {
    if (!object.rect || !object.Shown() || !Area{Vec2(0), App::WindowSize()}.Contains(MiddleOnScreen(object)))
        return false;
    const List<Ref<Object>> hit = Input::ObjectsAt(MiddleOnScreen(object));
    return !hit.empty() && hit[0]->IsInside(&object);
}

List<Ref<Control>> WorkingControls() {
    List<Ref<Control>> all;
    for (const Object* root : WorldRoots())
        for (const Ref<Control>& control : root->GetAllInChildren<Control>())
            if (control->object->Shown() && control->Works()) all.push_back(control);
    return all;
}

bool AtHome() {
    if (Screens::Active() != "GameScene" || Screens::Loaded("BattleScene") || !GameManager::IsCreate()) return false;
    const Ref<GameManager> game = GameManager::instance();
    return game->IsMain() && !game->bChangeUIAnimation && !game->selectParts && PublicVar::tutoIdx < 0 &&
           PopupManager::instance()->IsShowPop() == 0 && FingerReaches(*game->uiMain->m_btn_adventure->object);
}

// Stocks, parts and items as the game holds them, a line each.
std::set<std::string> Belongings() {
    const NxBasic& basic = *WWWServer::instance()->nx_basic;
    std::set<std::string> lines{Concat("food ", basic.food_num), Concat("iron ", basic.iron_num),
                                Concat("cores ", basic.core_num), Concat("uranium ", basic.uranium_num)};
    const ShipData& ship = *PartsManager::instance()->myShip;
    const auto describe = [](const Parts& part) {
        return Concat("part ", part.id_parts, " of kind ", part.kind_parts, ", level ", part.level);
    };
    for (const Ref<PartsController>& part : ship.listParts)
        lines.insert(Concat(describe(*part->dataParts), " at ", part->dataParts->x, " ", part->dataParts->y));
    for (const Shared<Parts>& part : ship.listCargo) lines.insert(describe(*part) + " in the hold");
    for (const Shared<MyItem>& item : PublicFunc::instance()->listMyItem)
        if (item->item_num > 0 || item->id_item != 0)
            lines.insert(item->id_item ? Concat("equipment ", item->id_item, " on part ", item->id_parts)
                                       : Concat(item->item_num, " of item ", item->id_lut_item));
    return lines;
}

std::string OnlyInFirst(const std::set<std::string>& first, const std::set<std::string>& second) {
    std::string text;
    for (const std::string& line : first)
        if (!second.contains(line)) text += line + "; ";
    return text;
}

// Two of three have a large ship, the third has just begun.
class RandomPlayer : public testing::WithParamInterface<int>, public PlayerTest {
protected:
    RandomPlayer() : PlayerTest({.advanced = GetParam() % 3 != 2}) {
        Device::Replace(std::make_unique<DeviceThatStaysOn>());
        Random::Seed(GetParam());
        server.Seed(GetParam());
    }

    void DoAnything() {
        const int luck = Roll(100);
        if (luck < 68) TapAControl();
        else if (luck < 78) Step("touch " + AnyPlace());
        else if (luck < 82) Step(Concat("drag ", AnyPlace(), " ", AnyPlace(), " 0.2"));
        else if (luck < 84) HoldAndDrag();
        else if (luck < 94) Step("back");
        else if (luck < 95) Step(Concat("wheel ", Roll(7) - 3, " ", AnyPlace()));
        else if (luck < 97) Step(Concat("pass ", OneOf({5, 60, 900, 7200})));
        else if (luck < 98) Step(Concat("background ", OneOf({1, 30})));
        else BeginTrouble();
        if (InputField::AnyFocused()) Step(Concat("type ", OneOf({"Tamsin", "<b>{0}</color>#", "7"})));
        Wait(OneOf({0, 1, 4, 10, 10, 20, 40}));
        if (troubledDeeds > 0 && --troubledDeeds == 0) EndTrouble();
    }

    // The back key while it changes something, otherwise whatever there is to tap.
    bool GoHome() {
        EndTrouble();
        for (int tries = 0; tries < kMostTriesToGetHome; ++tries) {
            Wait(20);
            if (AtHome()) Wait(150);  // What is still on its way shows now.
            if (AtHome()) return true;
            const auto before = WorkingControls();
            if (Screens::Active() != "LoginScene") Step("back");  // There it only asks whether to leave.
            Wait(20);
            if (before == WorkingControls() || Roll(4) == 0) Roll(4) ? TapAControl() : Step("touch " + AnyPlace());
        }
        return false;
    }

    void Wait(int frames) {
        for (int i = 0; i < frames; ++i) {
            Http::WaitForAll(10);
            App::Frame();
        }
    }

private:
    int Roll(int sides) { return static_cast<int>(dice() % sides); }
    template <class T>
    T OneOf(std::initializer_list<T> all) {
        return all.begin()[Roll(static_cast<int>(all.size()))];
    }
    // More often in the middle, where the ship is.
    std::string AnyPlace() {
        const int x = Roll(640) + Roll(640), y = Roll(360) + Roll(360);
        return Concat(x, " ", y);
    }
    static void Step(const std::string& step, const std::string& remark = {}) {
        Log::Info("> ", step, remark);
        Tour::Step(step);
    }

    // She is curious: what she has tapped often comes last.
    void TapAControl() {
        std::multimap<int, Ref<Control>> byBoredom;
        for (const Ref<Control>& control : WorkingControls())
            byBoredom.emplace(Roll(100 * (1 + taps[ShortPath(*control->object)])), control);
        for (const auto& [boredom, control] : byBoredom) {
            if (!FingerReaches(*control->object)) continue;
            const std::string path = ShortPath(*control->object);
            ++taps[path];
            const Vec2 place = MiddleOnScreen(*control->object);
            for (int times = Roll(10) == 0 ? 2 : 1; times > 0; --times)
                Step(Concat("touch ", static_cast<int>(place.x), " ", static_cast<int>(place.y)), "  # " + path);
            return;
        }
    }

    void HoldAndDrag() {
        Step("press " + AnyPlace());
        Wait(25);
        Step(Concat("move ", AnyPlace(), " 0.3"));
        Step("release");
    }

    void BeginTrouble() {
        troubledDeeds = 1 + Roll(6);
        const int kind = Roll(4);
        if (kind == 0) return Step("server do=refuse ecode=31 detail=15");
        if (kind == 1) return Step("server do=break");
        const float seconds = kind == 2 ? 1 : OneOf({3.f, 40.f});
        Log::Info("> replies take ", seconds, " seconds");
        Http::DelayReplies(seconds);
    }
    void EndTrouble() {
        Step("server do=behave");
        Http::DelayReplies(0);
    }

    std::mt19937 dice{static_cast<uint32_t>(GetParam())};
    std::map<std::string, int> taps;
    int troubledDeeds = 0;
};

TEST_P(RandomPlayer, TapsAnything) {
    JoinAsGuest();
    for (int deed = 0; deed < kDeedsOfAPlayer; ++deed) DoAnything();
    ASSERT_TRUE(GoHome()) << "there is no way home";
    Wait(35 * 30);  // The slowest reply has been given up by then.
    ASSERT_TRUE(GoHome()) << "there is no way home";

    const int account = Account();
    const auto seen = Belongings();
    WWWServer::instance()->ReLogin();
    Do({"wait ReLoginScene", "gone ReLoginScene 30", "wait GameScene 30"});
    Wait(90);
    ASSERT_EQ(Account(), account);
    const auto kept = Belongings();
    EXPECT_TRUE(seen == kept) << "she saw: " << OnlyInFirst(seen, kept) << "\nshe has: " << OnlyInFirst(kept, seen);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlayer, testing::Range(0, PlayerCount()));

}  // namespace
