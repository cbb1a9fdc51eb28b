// A player who taps, drags and goes back at random through the whole game, while time passes and the server now and
// then refuses, stalls or breaks off. Whatever she did, there is a way home, the log tells of no error, and a new login
// finds what she saw. Chance alone seldom finds a raid or a colony, so she begins as one of kBeginnings or follows a
// tour for part of its way, and now and then a part of another.
//
// An impatient player does the same on a slow line. She taps again, goes back or taps elsewhere before an answer comes,
// lets her sister play, and ends the game and starts it again in the middle of anything.
//
// Another player's line spoils the replies themselves. She too finds home once they are sound again.
//
//     RANDOM_PLAYERS=300 ./test RandomPlayer      more seeds than the usual few
//     RANDOM_PLAYERS=300 ./test Anything/41       one of them again; a failure prints all that she did
#include <random>
#include <sstream>

#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/app/Device.h"
#include "engine/drawing/Camera.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Files.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"
#include "game/Belongings.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "map/UISector.h"
#include "missions/BlackBoxManager.h"
#include "missions/EventManager.h"
#include "missions/tutorial/TutorialManager.h"
#include "popups/PopupManager.h"
#include "server/tables/StoryKinds.h"
#include "shared/Languages.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/tables/ItemRecords.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "tests/Environment.h"
#include "tests/game/Beginnings.h"
#include "tests/game/SpoiledReply.h"
#include "tests/support/Peer.h"
#include "tests/support/Player.h"

namespace {

constexpr int kDeedsOfAPlayer = 400, kDeedsOfAMood = 60, kDeedsBetweenTours = 200, kDeedsBetweenReturns = 50,
              kDeedsBetweenLogins = 40, kDeedsBetweenImpatientTours = 40, kDeedsBetweenSessions = 100;
constexpr int kMostTriesToGetHome = 1000;

// The seeds take these and then the other beginnings in turn. Their number is odd, so that each is met with and without
// trouble.
constexpr const char* kTours[] = {"login.tour",    "tutorial.tour",     "guild.tour",    "map.tour",
                                  "cargo.tour",    "market.tour",       "workshop.tour", "equipment.tour",
                                  "building.tour", "construction.tour", "missions.tour", "legend.tour",
                                  "battle.tour",   "ranking.tour",      "chat.tour",     "tutorial-equipment.tour",
                                  "settings.tour", "home.tour",         "attack.tour",   "occasions.tour",
                                  "main.tour"};

std::filesystem::path TourFile(const std::string& name) {
    return Assets::Folder().parent_path() / "tests/tours" / name;
}

std::string OptionOf(const std::string& tour, const std::string& name, const std::string& otherwise) {
    const std::vector<std::string> words = Tour::Options(TourFile(tour));
    const auto found = std::ranges::find(words, name);
    return found == words.end() ? otherwise : *std::next(found);
}

// With those of the files that it includes, unless these take a value.
std::vector<std::string> ReadSteps(const std::filesystem::path& file) {
    constexpr std::string_view kInclude = "include ";
    const std::filesystem::path folder = file.parent_path();
    std::istringstream lines(Files::Read(file).value());
    std::vector<std::string> steps;
    for (std::string line; std::getline(lines, line);) {
        const size_t include = line.find(kInclude);
        if (line.empty() || line.starts_with('#') || line.starts_with("shot ")) continue;
        if (include == 0 && line.find(' ', kInclude.size()) == line.npos) {
            const std::vector<std::string> included = ReadSteps(folder / line.substr(kInclude.size()));
            steps.insert(steps.end(), included.begin(), included.end());
            continue;
        }
        if (include != line.npos) line.insert(include + kInclude.size(), folder.string() + "/");
        steps.push_back(line);
    }
    return steps;
}

std::vector<int> SeedsOr(std::vector<int> usual) {
    const char* wanted = std::getenv("RANDOM_PLAYERS");
    if (!wanted) return usual;
    std::vector<int> all(static_cast<size_t>(std::atoi(wanted)));
    std::iota(all.begin(), all.end(), 0);
    return all;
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

std::string AsPlace(Vec2 pixels) {
    const glm::ivec2 onScreen = glm::clamp(pixels, Vec2(0), App::WindowSize() - 1.0f);
    return Concat(onScreen.x, " ", onScreen.y);
}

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

bool LeadsAway(const std::string& path) {
    constexpr const char* kWords[] = {"Back", "back", "Exit", "exit", "Cancel", "btnNo", "Ship", "ResouceInfo"};
    return std::ranges::any_of(kWords, [&](const char* word) { return path.find(word) != path.npos; });
}

bool AtHome() {
    if (Screens::Active() != "GameScene" || Screens::Loaded("BattleScene") || !GameManager::IsCreate()) return false;
    const Ref<GameManager> game = GameManager::instance();
    return game->IsMain() && !game->bChangeUIAnimation && !game->selectParts && PublicVar::tutoIdx < 0 &&
           PopupManager::instance()->IsShowPop() == 0 && FingerReaches(*game->uiMain->m_btn_adventure->object);
}

// What is open to her. More opens with the command centre's level, and shows with the next home reply. The hold and the
// equipment are missing: the game shows them before the server has opened them, and a tour that is left early may have
// locked them without a new login.
std::set<std::string> OpenMenus() {
    const JsonValue home = JsonValue::Parse(ToJson(*WWWServer::instance()->nx_home));
    std::set<std::string> open;
    for (const char* menu : {"is_menu_interceptor", "is_menu_collection", "is_menu_wanted", "is_menu_black_inner",
                             "is_menu_black", "is_menu_construction", "is_menu_guild", "is_able_universe_enter"})
        if (home[menu].AsInt() > 0) open.insert(menu);
    return open;
}

// Her name, her league and guild, and the story.
std::set<std::string> Standing() {
    const WWWServer& www = *WWWServer::instance();
    const GuildManager& guild = *GuildManager::instance();
    int adverts = 0;
    PublicFunc::instance()->CheckADViewCount(adverts);
    std::set<std::string> lines{
        Concat("name ", www.user_name, ", medals ", www.my_medal, ", tier ", www.my_tier), Concat("adverts ", adverts),
        Concat("guild ", guild.id_guild, " ", guild.guild_name, ", position ",
               static_cast<int>(guild.id_guild_position), ", emblem ", guild.guild_emblem, " ", guild.emblem_color)};
    const JsonValue home = JsonValue::Parse(ToJson(*www.nx_home));
    for (const char* name : {"is_medal_pvp_able_me", "my_colony_num", "slayer_flag", "pvp_flag", "tutorial_step"})
        lines.insert(Concat(name, " ", home[name].ToJson()));
    for (const Shared<BlackBox>& mission : BlackBoxManager::instance()->arrBlackBox) {
        const int kind = mission->id_lut_black_box;
        const bool begunByLogin = std::ranges::count(story::kWorldQuests, kind, &story::WorldQuest::mission) > 0;
        if (mission->is_get_rwd || begunByLogin) continue;
        std::string line = Concat("mission ", kind, mission->is_complete ? " is done" : "");
        for (const Shared<BlackBoxGoal>& goal : mission->arr_black_box_goal) line += Concat(" ", goal->have_value);
        lines.insert(line);
    }
    for (const Shared<NxEvent>& event : EventManager::instance()->arrEvent)
        lines.insert(Concat("event ", event->id_lut_event));
    return lines;
}

// When what she waits for will be there, or began, in Unix seconds.
std::map<std::string, int64_t> Appointments() {
    const int64_t now = Parts::GetUTCSec();
    std::map<std::string, int64_t> times;
    const auto note = [&](const std::string& what, int64_t left) {
        if (left > 0) times[what] = now + left;
    };
    PartsManager& ships = *PartsManager::instance();
    for (const Ref<PartsController>& controller : ships.myShip->listParts) {
        const Parts& part = *controller->dataParts;
        note(Concat("work on ", part.id_parts), part.GetBuildRemainTime());
        note(Concat("charge of ", part.id_parts), part.GetSkillChargeRemainTime());
        if (part.kind_parts == PD_food || part.kind_parts == PD_iron)
            times[Concat("harvest of ", part.id_parts)] = now - part.GetPdTime();
    }
    for (const Shared<PdItct>& order : ships.GetListPdItct())
        note(Concat("craft on line ", order->pd_index), order->GetConstructRemainTime());
    return times;
}

std::string Moved(const std::map<std::string, int64_t>& before, const std::map<std::string, int64_t>& after) {
    constexpr int kTolerance = 10;  // seconds
    std::string text;
    for (const auto& [what, time] : before) {
        const auto found = after.find(what);
        if (found != after.end() && std::abs(found->second - time) > kTolerance)
            text += Concat(what, " by ", found->second - time, " seconds; ");
    }
    return text;
}

std::string OnlyInFirst(const std::set<std::string>& first, const std::set<std::string>& second) {
    std::string text;
    for (const std::string& line : first)
        if (!second.contains(line)) text += line + "; ";
    return text;
}

class RandomPlayer : public testing::WithParamInterface<int>, public PlayerTest {
protected:
    RandomPlayer() : PlayerTest({.advanced = State() == "advanced", .tutorial = State() == "tutorial"}) {
        Device::Replace(std::make_unique<DeviceThatStaysOn>());
        Preferences::SetInt(OpeningManager::kSeenPreference, State() != "tutorial");
        Preferences::SetInt("KEY_LANGUAGE", kLanguages[GetParam() % kLanguages.size()].number);
    }
    ~RandomPlayer() override { Settings::Get().log_requests = loggedRequests; }

    void PlayAndLogInAnew();
    void Start() { beginning ? BeginElsewhere() : FollowTour(); }
    // Up to any step behind the login. Where the tour can't go on she leaves it earlier: tours are tested elsewhere.
    void FollowTour() {
        const std::vector<std::string> steps = ReadSteps(TourFile(HerTour()));
        const auto login = std::ranges::find(steps, "tap btnOk") - steps.begin() + 2;
        SeedWorld(std::stoi(OptionOf(HerTour(), "--seed", "1")));
        Begin();
        Follow({steps.begin(), steps.begin() + login + Roll(static_cast<int>(steps.size() - login) + 1)});
        SeedWorld(GetParam());
    }

    void BeginElsewhere() {
        SeedWorld(GetParam());
        JoinAsGuest();
        server.Arrange(beginning->prepare);
        WWWServer::instance()->ReLogin();
        Do({"wait ReLoginScene", "gone ReLoginScene 30", "wait GameScene 30"});
        GoWhereItMatters();
    }
    void GoWhereItMatters() {
        if (GoHome()) Follow(beginning->way);
    }

    // From one of the places at which it stands at home.
    void FollowAnotherTour() {
        const std::string tour = kTours[Roll(std::size(kTours))];
        const std::vector<std::string> steps = ReadSteps(TourFile(tour));
        std::vector<size_t> starts;
        for (size_t i = 0; i < steps.size(); ++i)
            if (steps[i].starts_with("tap m_btn_")) starts.push_back(i);
        if (starts.empty() || !GoHome()) return;
        const size_t start = starts[Roll(static_cast<int>(starts.size()))];
        Log::Info("> she follows ", tour);
        Follow({steps.begin() + start, steps.begin() + start + 1 + Roll(static_cast<int>(steps.size() - start))});
    }

    void DoAnything() {
        DelayReplies();
        if (impatient && Roll(kDeedsBetweenSessions) == 0) ChangeSession();
        if (beginning && Roll(kDeedsBetweenReturns) == 0) GoWhereItMatters();
        if (Roll(impatient ? kDeedsBetweenImpatientTours : kDeedsBetweenTours) == 0) FollowAnotherTour();
        if (Roll(kDeedsOfAMood) == 0) lingers = !lingers;
        const int luck = Roll(100);
        if (luck < 64) AtHome() && Roll(3) == 0 ? TapInTheWorld() : TapAControl();
        else if (luck < 70) Step("touch " + AnyPlace());
        else if (luck < 76) TapInTheWorld();
        else if (luck < 78) Step(Concat("drag ", AnyPlace(), " ", AnyPlace(), " 0.2"));
        else if (luck < 79) HoldAndDrag(AnyPlace(), AnyPlace());
        else if (luck < 83) DragAControl();
        else if (luck < 86) DragAPart();
        else if (luck < 93) lingers ? TapAControl() : Step("back");
        else if (luck < 94) Step(Concat("wheel ", Roll(7) - 3, " ", AnyPlace()));
        else if (luck < 96) LetTimePass();
        else if (luck < 97) Step(Concat("background ", OneOf({1, 30})));
        else if (luck < 98) Step(Concat("advert ", OneOf({"finished", "finished", "skipped", "failed", "none"})));
        else if (GetParam() % 2) BeginTrouble();
        if (InputField::AnyFocused()) Step(Concat("type ", OneOf({"Tamsin", "<b>{0}</color>#", "7"})));
        Wait(OneOf({0, 1, 4, 10, 10, 20, 40}));
        if (troubledDeeds > 0 && --troubledDeeds == 0) EndTrouble();
    }

    // No request takes hours: what is on its way arrives first.
    void LetTimePass() {
        for (int most = 3'000; Http::Pending() > 0 && most > 0; --most) App::Frame();
        Step(Concat("pass ", OneOf({5, 60, 900, 7200, 90'000})));
    }

    // The back key while it changes something, otherwise whatever there is to tap.
    bool GoHome() {
        EndTrouble();
        lingers = false;
        for (int tries = 0; tries < kMostTriesToGetHome; ++tries) {
            Wait(20);
            if (AtHome()) Wait(150);  // What is still on its way shows now.
            if (AtHome()) return true;
            // A legend's part can't be declined, and only beside the ship can it be built.
            const bool places = PartsManager::IsCreate() && PartsManager::instance()->tempShopPartscontroller;
            if (places || TutorialManager::KindToMove() != 0) DragAPart();
            const auto before = WorkingControls();
            if (Screens::Active() != "LoginScene") Step("back");  // There it only asks whether to leave.
            Wait(20);
            if (before == WorkingControls() || Roll(4) == 0) Roll(4) ? TapAControl() : Step("touch " + AnyPlace());
        }
        Step("look", " # in " + Screens::Active());
        return false;
    }

    void Wait(int frames) {
        for (int i = 0; i < frames; ++i) {
            Http::WaitForAll(10);
            App::Frame();
        }
    }

    bool impatient = false;

private:
    void Follow(const std::vector<std::string>& steps) {
        try {
            for (const std::string& step : steps) {
                DelayReplies();
                Step(step);
                if (impatient && step.starts_with("tap ") && Roll(10) == 0)
                    Step("touch " + AsPlace(Input::PointerPosition()), "  # again");
            }
        } catch (const std::runtime_error& failure) {
            Log::Info("> she leaves the tour: ", failure.what());
        }
        Step("release");
        EndTrouble();
    }

    static int Place() { return GetParam() % static_cast<int>(std::size(kTours) + std::size(kBeginnings)); }
    static const Beginning* HerBeginning() {
        const int behindTours = Place() - static_cast<int>(std::size(kTours));
        return behindTours < 0 ? nullptr : &kBeginnings[behindTours];
    }
    static std::string HerTour() { return kTours[Place()]; }
    static std::string State() { return HerBeginning() ? "advanced" : OptionOf(HerTour(), "--state", ""); }
    void SeedWorld(int seed) {
        Random::Seed(seed);
        server.Seed(seed);
    }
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

    // She is curious: what has just appeared comes first, and what she has touched often comes last.
    Ref<Object> ChooseControl() {
        std::multimap<int, Ref<Control>> byBoredom;
        std::set<std::string> shown;
        for (const Ref<Control>& control : WorkingControls()) {
            const std::string path = ShortPath(*control->object);
            const int reluctance = lingers && LeadsAway(path) ? 30 : 1,
                      familiarity = shownBefore.contains(path) ? 5 : 1;
            byBoredom.emplace(Roll(100 * reluctance * familiarity * (1 + taps[path])), control);
            shown.insert(path);
        }
        shownBefore = std::move(shown);
        for (const auto& [boredom, control] : byBoredom) {
            if (!FingerReaches(*control->object)) continue;
            ++taps[ShortPath(*control->object)];
            return control->object;
        }
        return {};
    }
    void TapAControl() {
        const Ref<Object> control = ChooseControl();
        if (!control) return;
        const std::string place = AsPlace(MiddleOnScreen(*control)), path = ShortPath(*control);
        for (int times = Roll(10) == 0 ? 2 : 1; times > 0; --times) Step("touch " + place, "  # " + path);
        if (impatient) HurryOn("touch " + place);
    }
    void HurryOn(const std::string& lastTap) {
        Wait(OneOf({0, 0, 0, 1, 3, 10}));
        const int luck = Roll(100);
        if (luck < 20) Step("back");
        if (luck < 50) Step(lastTap, "  # again");
        else if (luck < 60) Step("back");
        else if (luck < 65) DragAPart();
        else if (const Ref<Object> other = luck < 80 ? ChooseControl() : nullptr)
            Step("touch " + AsPlace(MiddleOnScreen(*other)), "  # " + ShortPath(*other));
    }
    // This scrolls lists, moves sliders and takes parts out of the hold.
    void DragAControl() {
        if (const Ref<Object> control = ChooseControl()) HoldAndDrag(AsPlace(MiddleOnScreen(*control)), AnyPlace());
    }

    // The selected part or any other; without a ship any place.
    Vec2 PlaceOfAPart(bool selected) {
        const Shared<ShipData> ship = PartsManager::IsCreate() ? PartsManager::instance()->myShip : nullptr;
        if (!GameManager::IsCreate() || !ship || ship->listParts.empty()) return App::WindowSize() / 2.0f;
        Ref<PartsController> part = GameManager::instance()->selectParts;
        if (!part || !selected) {
            part = ship->listParts[Roll(ship->listParts.Count())];
            for (const Ref<PartsController>& other : ship->listParts)  // Work catches her eye.
                if (other && other->dataParts->IsBuildAndUpgrade() && Roll(2)) part = other;
        }
        return part ? Camera::Main()->ToScreen(part->object->Position()) : Vec2(0);
    }
    void DragAPart() {
        constexpr int kFarthest = 130;  // pixels from another part
        const Vec2 from = PlaceOfAPart(true), neighbour = PlaceOfAPart(false), middle = App::WindowSize() / 2.0f;
        if (const Vec2 away = from - middle; std::abs(away.x) > middle.x - 200 || std::abs(away.y) > middle.y - 150)
            return HoldAndDrag(AsPlace(middle), AsPlace(middle - away));  // She brings it into sight first.
        const int x = Roll(2 * kFarthest) - kFarthest, y = Roll(2 * kFarthest) - kFarthest;
        HoldAndDrag(AsPlace(from), AsPlace(neighbour + Vec2(x, y)));
    }
    // A part of the ship, or on the map a target, which she looks for first.
    void TapInTheWorld() {
        const bool onMap = GameManager::IsCreate() && GameManager::instance()->uiSector &&
                           FingerReaches(*GameManager::instance()->uiSector->btnShip->object);
        if (!onMap) return Step("touch " + AsPlace(PlaceOfAPart(false)));
        try {
            Step(Concat("approach ", OneOf({"myship", "ship", "cargo", "monster", "player", "shielded", "legend",
                                            "event", "colony", "mycolony", "50002", "50005"})));
        } catch (const std::runtime_error&) {  // There is none in this sector.
        }
        Step("touch 640 360");
    }

    void HoldAndDrag(const std::string& from, const std::string& to) {
        Step("press " + from);
        Wait(OneOf({1, 25}));
        Step(Concat("move ", to, " 0.3"));
        Step("release");
    }

    void DelayReplies() {
        if (impatient && troubledDeeds == 0) Http::DelayReplies(0.1f * static_cast<float>(Roll(21)));
    }
    void ChangeSession() {
        if (Screens::Active() != "GameScene") return;
        const Ref<WWWServer> www = WWWServer::instance();
        const int kind = Roll(4);
        Log::Info("> ", std::array{"she logs in anew", "her sister plays", "she plays", "the game ends"}[kind]);
        if (kind == 0) return www->ReLogin();
        if (kind == 1) return www->ReLogin(static_cast<int>(ELoginType::google), "sister");
        if (kind == 2) return www->ReLogin(static_cast<int>(ELoginType::guest), "");
        EndTrouble();
        App::Close();
        ResetGameStatics();
        App::Open({.headless = true});
        Device::Replace(std::make_unique<DeviceThatStaysOn>());
        Begin();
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

    const Beginning* const beginning = HerBeginning();
    std::mt19937 dice{static_cast<uint32_t>(GetParam())};
    std::map<std::string, int> taps;
    std::set<std::string> shownBefore;
    int troubledDeeds = 0;
    bool lingers = true;  // and looks around where she is
    const bool loggedRequests = std::exchange(Settings::Get().log_requests, true);
};

void RandomPlayer::PlayAndLogInAnew() {
    const int errors = Log::Errors();
    Start();
    for (int deed = 0; deed < kDeedsOfAPlayer; ++deed) DoAnything();
    ASSERT_TRUE(GoHome()) << "there is no way home";
    Wait(35 * 30);  // The slowest reply has been given up by then.
    ASSERT_TRUE(GoHome()) << "there is no way home";

    const int account = Account();
    server.Arrange([](Captain& captain) {  // No attack, no answer of a guild and no new errand comes with the login.
        captain.lastStay = captain.now;
        for (Mission& mission : captain.missions)
            if (std::ranges::count(story::kDailyErrands, mission.row) > 0) mission.since = captain.now;
        captain.guild.appliedTo = 0;
        // An application that was accepted while she was at home shows only with the next home reply.
        if (!GuildManager::instance()->IsHaveGuild() && captain.guild.accepts == EGuildAcceptType::eJudge)
            LeaveGuild(captain);
    });
    const auto seen = Belongings(), standing = Standing(), menus = OpenMenus();
    const auto awaited = Appointments();
    WWWServer::instance()->ReLogin();
    Do({"wait ReLoginScene", "gone ReLoginScene 30", "wait GameScene 30"});
    Wait(90);
    ASSERT_EQ(Account(), account);
    const auto kept = Belongings();
    EXPECT_TRUE(seen == kept) << "she saw: " << OnlyInFirst(seen, kept) << "\nshe has: " << OnlyInFirst(kept, seen);
    EXPECT_EQ(OnlyInFirst(standing, Standing()), OnlyInFirst(Standing(), standing));
    EXPECT_EQ(OnlyInFirst(menus, OpenMenus()), "") << "closed by the login";
    EXPECT_EQ(Moved(awaited, Appointments()), "") << "moved by the login";
    EXPECT_EQ(Log::Errors(), errors) << "the log tells of an error";
}

TEST_P(RandomPlayer, TapsAnything) { PlayAndLogInAnew(); }

INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlayer, testing::ValuesIn(SeedsOr({1, 3, 21, 24, 26})),
                         testing::PrintToStringParamName());

struct ImpatientPlayer : RandomPlayer {
    ImpatientPlayer() { impatient = true; }
};

TEST_P(ImpatientPlayer, TapsAnythingTwice) { PlayAndLogInAnew(); }

INSTANTIATE_TEST_SUITE_P(Seeds, ImpatientPlayer, testing::ValuesIn(SeedsOr({4, 451})),
                         testing::PrintToStringParamName());

// She plays over a line that spoils every third reply.
class SpoiledPlayer : public RandomPlayer {
protected:
    SpoiledPlayer() {
        Settings::Get().server_1 = Settings::Get().server_2 = line.Address();
        line.Relays([this](const std::string& script, const std::string& asked) {
            const std::string reply = server.Answer(script, asked);
            if (!spoils || luck() % 3 != 0) return reply;
            const SpoiledReply spoiled(reply, luck);
            // Lessons that her ship does not need can't be learnt.
            const auto chapter = [](const std::string& text) {
                return JsonValue::Parse(text)["arr_home"]["tutorial_step"].AsInt();
            };
            if (script == "sc_home.php" && chapter(spoiled.text) != chapter(reply)) return reply;
            Log::Info("  ", script, " is spoiled:", spoiled.changes);
            return spoiled.text;
        });
    }
    ~SpoiledPlayer() override { Http::Finish(5); }

    std::atomic<bool> spoils = false;
    std::mt19937 luck{static_cast<uint32_t>(GetParam())};
    Peer line;
};

TEST_P(SpoiledPlayer, FindsHomeAsSoonAsRepliesAreSoundAgain) {
    Start();
    spoils = true;
    for (int deed = 0; deed < kDeedsOfAPlayer; ++deed) {
        if (deed % kDeedsBetweenLogins == 0) WWWServer::instance()->ReLogin();
        DoAnything();
    }
    spoils = false;
    ASSERT_TRUE(GoHome()) << "there is no way home";
    WWWServer::instance()->ReLogin();
    Do({"wait ReLoginScene"});
    ASSERT_TRUE(GoHome()) << "there is no way home";
}

INSTANTIATE_TEST_SUITE_P(Seeds, SpoiledPlayer, testing::ValuesIn(SeedsOr({23})), testing::PrintToStringParamName());

}  // namespace
