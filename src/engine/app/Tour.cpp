/*
 * Plays scripts against the running game, one step a line: the first word picks the step, the
 * others are its arguments. Steps feed touches and keys to Input, look for objects by name below
 * the world's roots, and let the game go on by running frames until a condition holds or patience
 * ends. A failed step throws; the file being played puts its name and line number before the
 * message, and the tour then ends with an error, while "until" and typed steps catch the failure
 * and go on. The last place of the finger, the files being played and the picture folder are kept
 * between steps.
 */
#include "engine/app/Tour.h"

#include <iostream>
#include <sstream>

#include "engine/app/App.h"
#include "engine/app/Device.h"
#include "engine/app/Http.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Format.h"
#include "engine/basics/Letters.h"
#include "engine/basics/Log.h"
#include "engine/basics/ReadNumber.h"
#include "engine/basics/Split.h"
#include "engine/basics/SteadyTime.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Screens.h"
#include "engine/services/Adverts.h"
#include "engine/storage/Files.h"
#include "engine/text/TextTags.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Widgets.h"

namespace {

constexpr float kUsualPatience = 10;  // seconds that a step waits for what it needs
// Real seconds that a frame waits for a server, so that game time does not run ahead.
constexpr float kReplyPatience = 0.5f, kLockstepPatience = 30;
constexpr float kLongestRepeat = 60, kPauseBetweenRepeats = 0.4f;  // seconds
// The tour's own file and ten includes inside one another can be played; the eleventh include
// fails.
constexpr size_t kDeepestInclude = 10;
// The step is played up to 25 times and the check made up to 26 times, since a check comes before
// the first step and after the last.
constexpr int kMostRounds = 25;  // of "until"
constexpr float kSmallestReadable = 18;

// While set, each step first waits for the replies still pending, and a frame waits up to 30 real
// seconds for them instead of half a second.
bool lockstep = false;
std::filesystem::path pictures = "shots";
std::vector<std::filesystem::path> playing;  // the tour's file, and those that it includes just now
// Gives the text for a key that begins with "STRKEY#". While it is empty, keys stay as they are.
std::function<std::string(const std::string&)> textOf;

// Made on first use, since sources add their steps before the program begins.
auto& AddedSteps() {
    static std::map<std::string, std::function<void(const std::string&)>> steps;
    return steps;
}

using Arguments = std::vector<std::string>;

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what); }

// Steps that wait do so through this, so a game that quits ends them with a failure instead of
// leaving them in their loops. Without a player each frame has a fixed length, 1/60 s at 60 frames
// a second, however long it really took. That is why replies are waited for first; when patience
// ends, the frame runs without them.
void Frame() {
    if (App::Quitting()) Fail("the game has ended");
    if (Device::HasPlayer()) return App::TimedFrame();
    if (Http::Pending() > 0) Http::WaitForAll(lockstep ? kLockstepPatience : kReplyPatience);
    App::Frame(1.0 / App::FrameRate());
}

// Only a missing argument gives `otherwise`. One that is there but can't be read fails, so that a
// typing error does not pass for the usual value.
float Number(const Arguments& arguments, size_t index, float otherwise) {
    if (index >= arguments.size()) return otherwise;
    float number = 0;
    if (!ReadNumber(arguments[index], number)) Fail("no number: " + arguments[index]);
    return number;
}

float Number(const Arguments& arguments, size_t index) {
    if (index >= arguments.size()) Fail("a number is missing");
    return Number(arguments, index, 0);
}

// The result refers into `arguments`, which must outlive it.
const std::string& Name(const Arguments& arguments) {
    if (arguments.empty()) Fail("a name is missing");
    return arguments[0];
}

template <class Condition>
bool WaitFor(float seconds, const Condition& fulfilled) {
    // The condition is tested before the clock, so one that holds already costs no frame, and one
    // that comes true in the very last frame still counts.
    for (const double end = Clock::Running() + seconds; !fulfilled();) {
        if (Clock::Running() > end) return false;
        Frame();
    }
    return true;
}

// "Cell/btnBuy" fits every btnBuy directly below a Cell, "Cell//btnBuy" every one at any depth below it.
bool Fits(const Object& object, std::string_view path) {
    // Works from the last name upwards. For "Panel//Cell/btnBuy" the object must be a btnBuy, and
    // its parent must fit "Panel//Cell". There the slash found is the second of two, so `slash -
    // anyDepth` cuts off both, and any object above the Cell may fit "Panel".
    const size_t slash = path.rfind('/');
    if (slash == path.npos) return object.name == path;
    if (object.name != path.substr(slash + 1)) return false;
    const bool anyDepth = slash > 0 && path[slash - 1] == '/';
    for (const Object* above = object.Parent().Get(); above; above = above->Parent().Get()) {
        if (Fits(*above, path.substr(0, slash - anyDepth))) return true;
        if (!anyDepth) break;
    }
    return false;
}

// An object that is not shown ends the search of its branch, so nothing below it is found either.
// Parents come before their children, and this order is what the number in "btnBuy:3" counts by.
void Gather(const Object& from, const std::string& path, std::vector<Object*>& found) {
    if (!from.Shown()) return;
    if (Fits(from, path)) found.push_back(const_cast<Object*>(&from));
    for (const auto& child : from.RawChildren()) Gather(*child, path, found);
}

// Counts from 1 through all roots together. Zero, or a number beyond the last match, gives null.
Object* FindShown(const std::string& path, size_t number = 1) {
    std::vector<Object*> found;
    for (const Object* root : WorldRoots()) Gather(*root, path, found);
    return number >= 1 && number <= found.size() ? found[number - 1] : nullptr;
}

// A name may mean a loaded screen or a path to a shown object. The steps "wait", "gone", "if" and
// "while" all ask this way.
bool IsThere(const std::string& name) { return Screens::Loaded(name) || FindShown(name); }

// In pixels of the window. On a canvas it is the centre of the rectangle; elsewhere it is the
// object's position as the main camera sees it, which fails without a camera.
Vec2 MiddleOf(const Object& object) {
    if (object.rect && Canvas::Of(object)) return object.rect->ToScreen(object.rect->Own().Centre());
    const Ref<Camera> camera = Camera::Main();
    if (!camera) Fail("no camera sees " + object.name);
    return camera->ToScreen(object.Position());
}

// What a tap on the middle of an object would hit in its place; null when nothing is in the way.
Object* CoverOf(const Object& object) {
    // A label inside a tapped button does not cover it, and neither does the button around a
    // tapped label. Null also comes when nothing at all is hit, so it does not prove that a tap
    // would land; TakesTap asks for that.
    const List<Ref<Object>> hit = Input::ObjectsAt(MiddleOf(object));
    if (hit.empty() || hit[0]->IsInside(&object) || object.IsInside(hit[0].Get())) return nullptr;
    return hit[0].Get();
}

Vec2 finger{0};  // where it touched last, in pixels

// Each phase gets a frame of its own, so the game sees a finger come down before it sees it move
// or lift. The place is kept for Release and for places given with "by".
void Touched(Vec2 pixels, Touch::Phase phase) {
    finger = pixels;
    Input::Feed({.finger = 0, .position = pixels, .phase = phase});
    Frame();
}

bool OnScreen(Vec2 pixels) { return Area{Vec2(0), App::WindowSize()}.Contains(pixels); }

// Lists are scrolled to what is tapped, as a player would.
bool Reachable(const Object& object) {
    const Ref<ScrollView> list = object.GetInParents<ScrollView>();
    if (list && object.rect && !list->object->rect->ContainsScreen(MiddleOf(object))) list->Reveal(*object.rect);
    // The middle is worked out anew here, since Reveal may just have moved the object.
    return OnScreen(MiddleOf(object)) && !CoverOf(object) && !Input::Rests();
}

// The middle of an object, once a finger can reach it.
Vec2 Reach(const std::string& name, size_t number) {
    // The object is looked up by name at each try, because the frames in between may remove it or
    // put another in its place.
    const auto reachable = [&] {
        const Object* object = FindShown(name, number);
        return object && Reachable(*object);
    };
    const bool reached = WaitFor(kUsualPatience, reachable);
    // Once more after the wait, now to name the reason. The order matters: the middle can be asked
    // for only when there is an object, and a cover only tells something on the screen. If none of
    // these explains the failure, what is left is that Input rests.
    const Object* object = FindShown(name, number);
    if (!object) Fail(name + " is not shown");
    if (!OnScreen(MiddleOf(*object))) Fail(name + " is outside the screen");
    const Object* cover = CoverOf(*object);
    if (!reached) Fail(name + (cover ? " is covered by " + cover->name : " waits for an answer"));
    return MiddleOf(*object);
}

void Tap(Vec2 pixels) {
    Touched(pixels, Touch::Phase::Began);
    Touched(pixels, Touch::Phase::Ended);
}

// From the canvas's design measure to pixels, counted from the lower left corner. In a window
// twice as wide and high as the design, "640 360" becomes 1280 by 720.
Vec2 Pixels(const Arguments& arguments, size_t index) {
    const Vec2 window = App::WindowSize();
    return Vec2(Number(arguments, index), Number(arguments, index + 1)) * window /
           Vec2(Canvas::kDesignWidth, Canvas::kDesignHeight);
}

// Reads "640 360", "by 40 0", "btnBuy" or "btnBuy:3" at `index`, and moves that on.
Vec2 Place(const Arguments& arguments, size_t& index, bool mustReach) {
    if (index >= arguments.size()) Fail("a place is missing");
    const std::string& word = arguments[index];
    const bool relative = word == "by";
    // A word made only of digits, dots and minus signs is taken for a coordinate, so an object
    // with such a name can't be named here.
    if (relative || word.find_first_not_of("-.0123456789") == word.npos) {
        index += relative ? 3 : 2;
        // The index has already moved on, so the two numbers are the last words it passed: for "by
        // 40 0" at 0 it is now 3, and they stand at 1 and 2.
        return (relative ? finger : Vec2(0)) + Pixels(arguments, index - 2);
    }
    ++index;
    const Arguments named = Split(word, ':', Pieces::Filled);
    const auto number = static_cast<size_t>(Number(named, 1, 1));
    // A press has to land on the object, so it waits until a finger can reach it. The end of a
    // move only has to be shown at this moment, even if something covers it.
    if (mustReach) return Reach(Name(named), number);
    const Object* object = FindShown(Name(named), number);
    if (!object) Fail(word + " is not shown");
    return MiddleOf(*object);
}

// Returns the index of the first argument behind the place.
size_t Press(const Arguments& arguments) {
    // For "drag btnItem 640 360 1" this takes the first word and returns 1. Move then reads its
    // goal from there and finds the seconds behind it, at 3.
    size_t next = 0;
    Touched(Place(arguments, next, true), Touch::Phase::Began);
    return next;
}

void Move(const Arguments& arguments, size_t index) {
    // The start is copied, because Touched changes `finger` with each frame. Place moves the index
    // on, so the number read below is the one behind the goal.
    const Vec2 from = finger, to = Place(arguments, index, false);
    const int frames =
        std::max(2, static_cast<int>(Number(arguments, index, 0.5f) * static_cast<float>(App::FrameRate())));
    // Begins at 1, since the finger already lies at the start, and ends with the full way. Half a
    // second at 60 frames a second makes 30 moves, each a thirtieth of the way.
    for (int i = 1; i <= frames; ++i)
        Touched(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)), Touch::Phase::Moved);
}

void Release() { Touched(finger, Touch::Phase::Ended); }

// Counts the seconds the game has run, not real ones. Zero seconds run no frame.
void Sleep(float seconds) {
    for (const double end = Clock::Running() + seconds; Clock::Running() < end;) Frame();
}

void ChooseAdvertResult(const std::string& name) {
    // "failed" and "none" give the same result but differ below: with "none" no advert is
    // available at all, while every other name makes them available again.
    static const std::map<std::string, Adverts::Result> results = {{"finished", Adverts::Result::Finished},
                                                                   {"skipped", Adverts::Result::Skipped},
                                                                   {"failed", Adverts::Result::Failed},
                                                                   {"none", Adverts::Result::Failed}};
    if (!results.contains(name)) Fail("no result of an advert: " + name);
    // Throws when the adverts in use are not those of the desk, which fails the step like any
    // other error.
    auto& adverts = dynamic_cast<DeskAdverts&>(Adverts::Get());
    adverts.result = results.at(name);
    adverts.available.fill(name != "none");
}

// Only a text that begins with the key mark is looked up. A key further inside stays, and FaultOf
// reports it.
std::string Shown(const std::string& text) { return textOf && text.starts_with("STRKEY#") ? textOf(text) : text; }

// What a player sees now, or would once she has scrolled a list. A closed panel may stay active, but transparent or
// outside the screen.
bool CanBeSeen(const Graphic& graphic) {
    const Object& object = *graphic.object;
    if (!graphic.Enabled() || graphic.colour.a <= 0 || CanvasGroup::Above(object).alpha <= 0) return false;
    // Inside a list the middle of the list is tested, not that of the entry, so entries that are
    // scrolled away still count.
    const Ref<ScrollView> list = object.GetInParents<ScrollView>();
    return OnScreen(MiddleOf(list ? *list->object : object));
}

// The key is looked up first, since the text behind it may bring tags of its own, which are then
// dropped.
std::string WordsOf(const Label& label) { return TaggedText::Read(Shown(label.text)).plain; }

// All such labels, with their words as a player reads them.
std::vector<std::pair<Object*, std::string>> ShownTexts() {
    std::vector<std::pair<Object*, std::string>> texts;
    for (const Object* root : WorldRoots())
        for (const Ref<Label>& label : root->GetAllInChildren<Label>())
            if (CanBeSeen(*label)) texts.emplace_back(&*label->object, WordsOf(*label));
    return texts;
}

// Tags in the wanted text are dropped too, so that it compares with what the labels give. It may
// stand anywhere in a label.
bool Reads(const std::string& wanted) {
    const std::string words = TaggedText::Read(wanted).plain;
    return std::ranges::any_of(ShownTexts(), [&](const auto& text) { return text.second.find(words) != words.npos; });
}

void See(const std::string& wanted) {
    const std::string text = Shown(wanted);
    if (!WaitFor(kUsualPatience, [&] { return Reads(text); })) Fail("nobody reads \"" + text + "\"");
}

// Looks once and does not wait, unlike See. A text that is still fading out makes it fail.
void Miss(const std::string& unwanted) {
    const std::string text = Shown(unwanted);
    if (Reads(text)) Fail("somebody reads \"" + text + "\"");
}

// A closed panel may stay in place, unseen and without taking taps.
bool TakesTap(const Object& object) {
    // Stricter than CoverOf: something must be hit, and it must belong to the object.
    const List<Ref<Object>> hit = Input::ObjectsAt(MiddleOf(object));
    return OnScreen(MiddleOf(object)) && !hit.empty() && hit[0]->IsInside(&object) && !Input::Rests();
}

std::vector<const Object*> ButtonsWithinReach() {
    std::vector<const Object*> buttons;
    for (const Object* root : WorldRoots())
        for (const Ref<Button>& button : root->GetAllInChildren<Button>())
            if (button->Works() && TakesTap(*button->object)) buttons.push_back(&*button->object);
    return buttons;
}

void Choose(const std::string& wanted) {
    const std::string text = Shown(wanted);
    Vec2 place;
    // Takes the first button within reach whose label begins with the text, unless a later one
    // reads exactly so. With "Engine mount" before "Engine", the wanted text "Engine" first notes
    // the mount, then replaces it and stops.
    const auto found = [&] {
        bool any = false;
        for (const auto& [label, words] : ShownTexts()) {
            const Ref<Button> button = words.starts_with(text) ? label->GetInParents<Button>() : Ref<Button>();
            // Reachable comes first because it scrolls a list to the button; only then can
            // TakesTap tell whether the tap would land there.
            if (!button || !Reachable(*button->object) || !TakesTap(*button->object)) continue;
            const bool exact = words == text;  // In Thai the name of a part can begin with that of its tab.
            if (exact || !any) place = MiddleOf(*button->object);
            any = true;
            if (exact) break;
        }
        return any;
    };
    if (!WaitFor(kUsualPatience, found)) Fail("no button within reach reads \"" + text + "\"");
    Tap(place);
}

// What a player can't read of a text; empty when all is well.
std::string FaultOf(const Label& label, const std::string& text) {
    if (text.find("STRKEY#") != text.npos) return "shows a key";
    if (!label.Fits()) return "overflows";
    // A label designed smaller than the limit is measured by its own size. Font 14 shown at 14
    // passes, font 30 shown at 20 passes too, but font 30 shown at 16 is reported.
    if (label.ShownSize() < std::min(label.font, kSmallestReadable)) return Concat("shrinks to ", label.ShownSize());
    return {};
}

// Nobody looks at every picture in nine languages, so the log names what is worth a look, once in a tour.
void WarnOfBadTexts(const std::string& step) {
    static std::set<std::string> told;
    for (const Object* root : WorldRoots())
        for (const Ref<Label>& label : root->GetAllInChildren<Label>()) {
            if (!label->Enabled() || label->text.empty()) continue;
            const std::string text = Shown(label->text), fault = FaultOf(*label, text);
            const Object& object = *label->object;
            // Here the label's own middle counts, so an entry of a list is reported only once it
            // has been scrolled onto the screen.
            if (fault.empty() || !OnScreen(MiddleOf(object))) continue;
            // This line is also what `told` remembers. Cells that repeat the same label with the
            // same words are told of once, while a new text in the same place is news again.
            const std::string news =
                Concat(object.Parent()->name, "/", object.name, " ", fault, ": ", text.substr(0, text.find('\n')));
            if (told.insert(news).second) Log::Warn(step, ": ", news);
        }
}

void Tell(const Tour::Sight& sight) {
    std::string buttons, texts;
    for (const std::string& button : sight.buttons) buttons += " " + button;
    for (const std::string& text : sight.texts) texts += " | " + text;
    Log::Info("buttons:", buttons, "\ntexts:", texts);
}

// The texts on the screen, the names of its images and the buttons that take taps: a line for each, with its kind and
// the names of its object and of the one above.
std::string Inventory() {
    std::string lines;
    const auto tell = [&lines](const char* kind, const Object& object, const std::string& content) {
        const Ref<Object> above = object.Parent();
        lines += Concat(kind, '\t', above ? above->name : "", '\t', object.name, '\t', content, '\n');
    };
    for (const Object* root : WorldRoots())
        for (const Ref<Graphic>& graphic : root->GetAllInChildren<Graphic>()) {
            if (!CanBeSeen(*graphic)) continue;
            const auto* label = dynamic_cast<const Label*>(&*graphic);
            // Labels are graphics too, so one walk finds both. A graphic with neither words nor a
            // picture gets no line.
            std::string content = label ? WordsOf(*label) : graphic->Picture() ? graphic->Picture()->name : "";
            // Each entry is one line, which a break inside a label would split.
            std::ranges::replace(content, '\n', ' ');
            if (!content.empty()) tell(label ? "text" : "image", *graphic->object, content);
        }
    for (const Object* button : ButtonsWithinReach()) tell("button", *button, "takes taps");
    return lines;
}

// Beside the picture lies what it shows in words, which ./pictures compares.
void TakePicture(const std::string& name) {
    // Without a window the step passes and leaves no files.
    if (!App::HasWindow()) return;
    if (!Renderer::SavePicture((pictures / name).string())) Fail("no picture " + name);
    Files::Write((pictures / name).replace_extension(".shown"), Inventory());
}

void PlayFile(const std::filesystem::path& file, const std::string& value) {
    const std::optional<std::string> text = Files::Read(file);
    if (!text) Fail("no tour " + file.string());
    // Tested before the file is noted, so a failure here leaves `playing` as it was.
    if (playing.size() > kDeepestInclude) Fail(file.string() + " includes itself");
    playing.push_back(file);
    std::istringstream lines(*text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        // Only the first mark in a line is replaced. After "include buy.txt btnBuy", the line "tap
        // $*" in that file becomes "tap btnBuy".
        if (const size_t mark = line.find("$*"); mark != line.npos) line.replace(mark, 2, value);
        try {
            // The number of the frame tells whether the step let the game go on. If not, nothing
            // can have changed on the screen, and the search for bad texts is spared.
            const int frame = Clock::Frame();
            Tour::Step(line);
            if (App::HasWindow() && Clock::Frame() != frame)
                WarnOfBadTexts(line);  // What is new has its place by then.
        } catch (const std::exception& failure) {
            // The file has to go before the failure travels on. "until" may catch it and continue,
            // and Include then takes its folder from the last file noted. Each file adds its own
            // place, which gives "main.txt:3: buy.txt:7: btnBuy is not shown".
            playing.pop_back();
            Fail(Concat(file.filename().string(), ":", number, ": ", failure.what()));
        }
    }
    playing.pop_back();
}

// Names are relative to the folder of the file that includes. Steps typed by hand have no such
// file, so theirs start from the current directory.
void Include(const std::string& file, const std::string& value) {
    const std::filesystem::path folder = playing.empty() ? "" : playing.back().parent_path();
    PlayFile(folder / file, value);
}

// What went wrong with a step; empty when it was done.
std::string Attempt(const std::string& step) {
    try {
        Tour::Step(step);
        return {};
    } catch (const std::exception& failure) {
        return failure.what();
    }
}

// A failure is only told and the next line is read, whereas in a file the first failure ends the
// tour.
void PlayTypedSteps() {
    for (std::string line; std::getline(std::cin, line);)
        if (const std::string failure = Attempt(line); !failure.empty()) Log::Warn(line, ": ", failure);
}

void RepeatUntil(const std::string& checkAndStep) {
    // Splits "see Sold: tap btnSell" into the check "see Sold" and the step "tap btnSell". The
    // blank behind the colon is part of the mark, so the colon in "tap btnBuy:3" does not split.
    const size_t colon = checkAndStep.find(": ");
    if (colon == checkAndStep.npos) Fail("a colon is missing");
    for (int round = 0;; ++round) {
        // A check keeps its own patience: "see" takes up to ten seconds in each round before the
        // step is played again.
        const std::string failure = Attempt(checkAndStep.substr(0, colon));
        if (failure.empty()) return;
        if (round == kMostRounds) Fail(Concat("after ", round, " rounds ", failure));
        Tour::Step(checkAndStep.substr(colon + 1));
    }
}

void Wait(const Arguments& arguments, bool there) {
    const std::string& name = Name(arguments);
    if (!WaitFor(Number(arguments, 1, kUsualPatience), [&] { return IsThere(name) == there; }))
        Fail(name + (there ? " does not come" : " does not go"));
}

void RepeatWhileThere(const std::string& name, const std::string& step) {
    // The time is looked at only between steps, so a long step may run past the limit. A step that
    // fails ends the loop at once.
    for (const double end = Clock::Running() + kLongestRepeat; IsThere(name); Sleep(kPauseBetweenRepeats)) {
        if (Clock::Running() > end) Fail(name + " does not go");
        Tour::Step(step);
    }
}

void Repeat(float times, const std::string& step) {
    // A broken number is rounded up: 2.5 plays the step for 0, 1 and 2, three times in all.
    for (float done = 0; done < times; ++done) {
        Tour::Step(step);
        Sleep(kPauseBetweenRepeats);
    }
}

// A step's arguments, word by word and as one text.
struct Line {
    Arguments words;
    std::string rest;
    // The search starts behind the first word, which may contain the second. In "tap.txt tap" it
    // starts at 7 and finds "tap" at 8, not at 0. Cutting the text instead of joining words keeps
    // blanks inside it as they were written.
    std::string AfterFirst() const { return words.size() < 2 ? "" : rest.substr(rest.find(words[1], words[0].size())); }
};

// clang-format off
const std::map<std::string, void (*)(const Line&)> kSteps = {
    {"options",    [](const Line&) { /* the program has read them before it began */ }},
    {"wait",       [](const Line& line) { Wait(line.words, true); }},
    {"gone",       [](const Line& line) { Wait(line.words, false); }},
    {"tap",        [](const Line& line) { Tap(Reach(Name(line.words), static_cast<size_t>(Number(line.words, 1, 1)))); }},
    {"touch",      [](const Line& line) { Tap(Pixels(line.words, 0)); }},
    {"if",         [](const Line& line) { if (IsThere(Name(line.words))) Tour::Step(line.AfterFirst()); }},
    {"while",      [](const Line& line) { RepeatWhileThere(Name(line.words), line.AfterFirst()); }},
    {"times",      [](const Line& line) { Repeat(Number(line.words, 0), line.AfterFirst()); }},
    {"until",      [](const Line& line) { RepeatUntil(line.rest); }},
    {"include",    [](const Line& line) { Include(Name(line.words), line.AfterFirst()); }},
    {"choose",     [](const Line& line) { Choose(line.rest); }},
    {"look",       [](const Line&) { Tell(Tour::Look()); }},
    {"press",      [](const Line& line) { Press(line.words); }},
    {"move",       [](const Line& line) { Move(line.words, 0); }},
    {"release",    [](const Line&) { Release(); }},
    {"drag",       [](const Line& line) { Move(line.words, Press(line.words)); Release(); }},
    {"hold",       [](const Line& line) { Sleep(Number(line.words, Press(line.words), 1)); Release(); }},
    {"wheel",      [](const Line& line) { Input::FeedWheel(Number(line.words, 0), Pixels(line.words, 1)); Frame(); }},
    {"type",       [](const Line& line) { Input::FeedText(ToLetters(line.rest)); Frame(); }},
    {"key",        [](const Line& line) { Input::FeedKey(Name(line.words)); Frame(); }},
    {"back",       [](const Line&) { Input::FeedKey("Escape"); Frame(); }},
    {"sleep",      [](const Line& line) { Sleep(Number(line.words, 0)); }},
    {"pass",       [](const Line& line) { PassTime(Number(line.words, 0)); Frame(); }},
    {"background", [](const Line& line) { App::Pause(true); PassTime(Number(line.words, 0, 1)); App::Pause(false); Frame(); }},
    {"slow",       [](const Line& line) { Http::DelayReplies(Number(line.words, 0)); }},
    {"advert",     [](const Line& line) { ChooseAdvertResult(Name(line.words)); }},
    {"screen",     [](const Line& line) { Screens::Load(Name(line.words)); Frame(); }},
    {"see",        [](const Line& line) { See(line.rest); }},
    {"unseen",     [](const Line& line) { Miss(line.rest); }},
    {"shot",       [](const Line& line) { TakePicture(Name(line.words)); }},
};
// clang-format on

}  // namespace

void Tour::Step(const std::string& line) {
    const Arguments words = Split(line, ' ', Pieces::Filled);
    if (words.empty() || words[0].starts_with('#')) return;
    // Replies that have arrived are still handed over only in the next frame. If they take too
    // long, the step begins without them.
    if (lockstep) Http::WaitForAll(kLockstepPatience);
    // The remainder is cut from the line itself, so "type a  b" keeps both blanks, which the split
    // words have lost.
    const size_t begin = line.find(words[0]) + words[0].size();
    const Line step{{words.begin() + 1, words.end()}, std::string(Trim(line.substr(begin)))};
    // The built-in steps are asked first, so an added one of the same name is never reached.
    if (const auto known = kSteps.find(words[0]); known != kSteps.end()) return known->second(step);
    if (const auto other = AddedSteps().find(words[0]); other != AddedSteps().end()) return other->second(step.rest);
    Fail("no step of a tour: " + words[0]);
}

bool Tour::Play(const std::string& file, const std::string& pictureFolder) {
    SetPictureFolder(pictureFolder);
    Renderer::PaintForPicturesOnly(App::Offscreen());
    // Errors that the game logs during the tour make it fail at the end, even when each step was
    // done. Earlier ones don't count.
    const int errors = Log::Errors();
    const double began = Clock::UnixExact();
    try {
        if (file == "-") PlayTypedSteps();
        else PlayFile(file, {});
        if (Log::Errors() > errors) Fail("something went wrong on the way, as said above");
        Log::Info(Format("the tour is over after {0:N0} s on the game's clock, of which {1:N0} were played",
                         Clock::UnixExact() - began, Clock::Running()));
        return true;
    } catch (const std::exception& failure) {
        Log::Error("the tour ends: ", failure.what());
        if (App::HasWindow()) Renderer::SavePicture((pictures / "failed.png").string());
        return false;
    }
}

// Only the first line that begins with "options " counts, and included files are not searched. A
// file that can't be read gives no options here; playing it is what fails.
std::vector<std::string> Tour::Options(const std::string& file) {
    std::istringstream lines(Files::Read(file).value_or(""));
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with("options ")) return Split(line.substr(line.find(' ')), ' ', Pieces::Filled);
    return {};
}

bool Tour::Shows(const std::string& name) { return IsThere(name); }

Tour::Sight Tour::Look() {
    Sight sight;
    for (const Object* button : ButtonsWithinReach()) sight.buttons.push_back(button->name);
    for (const auto& [label, words] : ShownTexts()) {
        // ShownTexts also brings entries that are scrolled out of a list's view. Here only those
        // count whose own middle is on the screen.
        if (!OnScreen(MiddleOf(*label))) continue;
        if (words.empty()) sight.blankLabels.push_back(label->name);
        else sight.texts.push_back(words);
    }
    return sight;
}

void Tour::SetPictureFolder(const std::string& folder) { pictures = folder; }

// Sets the flag for the waits here and makes requests travel one after the other, so both change
// together.
void Tour::SetLockstep(bool on) { Http::SendInTurn(lockstep = on); }

// The step gets everything behind its name as one text. Adding a name again replaces the earlier
// step.
void Tour::Add(const std::string& name, std::function<void(const std::string& rest)> step) {
    AddedSteps()[name] = std::move(step);
}

// An empty function turns the lookup off again.
void Tour::SetTexts(std::function<std::string(const std::string& key)> texts) { textOf = std::move(texts); }
