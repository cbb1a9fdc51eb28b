#include "engine/app/Tour.h"

#include <charconv>
#include <sstream>

#include "engine/app/App.h"
#include "engine/app/Device.h"
#include "engine/app/Http.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Format.h"
#include "engine/basics/Letters.h"
#include "engine/basics/Log.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Screens.h"
#include "engine/storage/Files.h"
#include "engine/templates/FieldText.h"
#include "engine/text/TextTags.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Widgets.h"

namespace {

constexpr float kUsualPatience = 10;  // seconds that a step waits for what it needs
constexpr float kReplyPatience =
    0.5f;  // real seconds that a frame waits for a server, so that game time does not run ahead
constexpr int kDeepestInclude = 10;

std::filesystem::path pictures = "shots";
std::function<std::string(const std::string&)> textOf;
std::map<std::string, std::function<void(const std::string&)>> added;

using Arguments = std::vector<std::string>;

[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what); }

void Frame() {
    if (App::Quitting()) Fail("the game has ended");
    if (Device::HasPlayer()) return App::TimedFrame();
    if (Http::Pending() > 0) Http::WaitForReply(kReplyPatience);
    App::Frame();
}

float Number(const Arguments& arguments, size_t index, float otherwise) {
    if (index >= arguments.size()) return otherwise;
    const std::string& text = arguments[index];
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) Fail("no number: " + text);
    return number;
}

float Number(const Arguments& arguments, size_t index) {
    if (index >= arguments.size()) Fail("a number is missing");
    return Number(arguments, index, 0);
}

const std::string& Name(const Arguments& arguments) {
    if (arguments.empty()) Fail("a name is missing");
    return arguments[0];
}

template <class Condition>
bool WaitFor(float seconds, const Condition& fulfilled) {
    for (const double end = Clock::Running() + seconds; !fulfilled();) {
        if (Clock::Running() > end) return false;
        Frame();
    }
    return true;
}

// "Cell/btnBuy" fits every btnBuy directly below a Cell.
bool Fits(const Object& object, std::string_view path) {
    const size_t slash = path.rfind('/');
    if (slash == path.npos) return object.name == path;
    const Object* parent = object.Parent().Get();
    return object.name == path.substr(slash + 1) && parent && Fits(*parent, path.substr(0, slash));
}

void Gather(const Object& from, const std::string& path, std::vector<Object*>& found) {
    if (!from.Shown()) return;
    if (Fits(from, path)) found.push_back(const_cast<Object*>(&from));
    for (const auto& child : from.RawChildren()) Gather(*child, path, found);
}

Object* FindShown(const std::string& path, size_t number = 1) {
    std::vector<Object*> found;
    for (const Object* root : WorldRoots()) Gather(*root, path, found);
    return number >= 1 && number <= found.size() ? found[number - 1] : nullptr;
}

bool IsThere(const std::string& name) { return Screens::Loaded(name) || FindShown(name); }

Vec2 MiddleOf(const Object& object) {
    if (object.rect && Canvas::Of(object)) return object.rect->ToScreen(object.rect->Own().Centre());
    const Ref<Camera> camera = Camera::Main();
    if (!camera) Fail("no camera sees " + object.name);
    return camera->ToScreen(object.Position());
}

// What a tap on the middle of an object would hit in its place; null when nothing is in the way.
Object* CoverOf(const Object& object) {
    const List<Ref<Object>> hit = Input::ObjectsAt(MiddleOf(object));
    if (hit.empty() || hit[0]->IsInside(&object) || object.IsInside(hit[0].Get())) return nullptr;
    return hit[0].Get();
}

void Touched(Vec2 pixels, Touch::Phase phase) {
    Input::Feed({.finger = 0, .position = pixels, .phase = phase});
    Frame();
}

// Lists are scrolled to what is tapped, as a player would.
bool Reachable(const Object& object) {
    const Ref<ScrollView> list = object.GetInParents<ScrollView>();
    if (list && object.rect && !list->object->rect->ContainsScreen(MiddleOf(object))) list->Reveal(*object.rect);
    return !CoverOf(object);
}

void Tap(const Arguments& arguments) {
    const std::string& name = Name(arguments);
    const auto number = static_cast<size_t>(Number(arguments, 1, 1));
    const auto reachable = [&] {
        const Object* object = FindShown(name, number);
        return object && Reachable(*object);
    };
    if (!WaitFor(kUsualPatience, reachable)) {
        const Object* object = FindShown(name, number);
        Fail(object ? name + " is covered by " + CoverOf(*object)->name : name + " is not shown");
    }
    const Vec2 middle = MiddleOf(*FindShown(name, number));
    Touched(middle, Touch::Phase::Began);
    Touched(middle, Touch::Phase::Ended);
}

Vec2 Pixels(const Arguments& arguments, size_t index) {
    const Vec2 window = App::WindowSize();
    return Vec2(Number(arguments, index), Number(arguments, index + 1)) * window /
           Vec2(Canvas::kDesignWidth, Canvas::kDesignHeight);
}

void Drag(const Arguments& arguments) {
    const Vec2 from = Pixels(arguments, 0), to = Pixels(arguments, 2);
    const int frames = std::max(2, static_cast<int>(Number(arguments, 4, 0.5f) * 30));
    Touched(from, Touch::Phase::Began);
    for (int i = 1; i <= frames; ++i)
        Touched(from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)), Touch::Phase::Moved);
    Touched(to, Touch::Phase::Ended);
}

std::string Shown(const std::string& text) { return textOf && text.starts_with("STRKEY#") ? textOf(text) : text; }

bool Reads(const std::string& wanted) {
    for (const Object* root : WorldRoots())
        for (const Ref<Label>& label : root->GetAllInChildren<Label>()) {
            const std::string text = Shown(label->text);
            if (label->Enabled() &&
                (text.find(wanted) != text.npos || TaggedText::Read(text).plain.find(wanted) != text.npos))
                return true;
        }
    return false;
}

void See(const std::string& wanted) {
    const std::string text = Shown(wanted);
    if (!WaitFor(kUsualPatience, [&] { return Reads(text); })) Fail("nobody reads \"" + text + "\"");
}

void TakePicture(const std::string& name) {
    if (!App::HasWindow()) return;
    if (!Renderer::SavePicture((pictures / name).string())) Fail("no picture " + name);
}

void PlayFile(const std::filesystem::path& file, int depth) {
    const std::optional<std::string> text = Files::Read(file);
    if (!text || depth > kDeepestInclude) Fail(text ? file.string() + " includes itself" : "no tour " + file.string());
    std::istringstream lines(*text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        try {
            if (line.starts_with("include "))
                PlayFile(file.parent_path() / SplitText(line.substr(8), '\n').at(0), depth + 1);
            else Tour::Step(line);
        } catch (const std::exception& failure) {
            Fail(Concat(file.filename().string(), ":", number, ": ", failure.what()));
        }
    }
}

struct Command {
    std::string_view name;
    void (*run)(const Arguments& arguments, const std::string& rest);
};

const Command commands[] = {
    {"wait",
     [](const Arguments& arguments, const std::string&) {
         const std::string& name = Name(arguments);
         if (!WaitFor(Number(arguments, 1, kUsualPatience), [&] { return IsThere(name); }))
             Fail(name + " does not come");
     }},
    {"gone",
     [](const Arguments& arguments, const std::string&) {
         const std::string& name = Name(arguments);
         if (!WaitFor(Number(arguments, 1, kUsualPatience), [&] { return !IsThere(name); }))
             Fail(name + " does not go");
     }},
    {"tap", [](const Arguments& arguments, const std::string&) { Tap(arguments); }},
    {"touch",
     [](const Arguments& arguments, const std::string&) {
         const Vec2 place = Pixels(arguments, 0);
         Touched(place, Touch::Phase::Began);
         Touched(place, Touch::Phase::Ended);
     }},
    {"if",
     [](const Arguments& arguments, const std::string& rest) {
         const std::string& name = Name(arguments);
         if (IsThere(name)) Tour::Step(rest.substr(name.size()));
     }},
    {"drag", [](const Arguments& arguments, const std::string&) { Drag(arguments); }},
    {"wheel",
     [](const Arguments& arguments, const std::string&) {
         Input::FeedWheel(Number(arguments, 0), Pixels(arguments, 1));
         Frame();
     }},
    {"type",
     [](const Arguments&, const std::string& rest) {
         Input::FeedText(ToLetters(rest));
         Frame();
     }},
    {"key",
     [](const Arguments& arguments, const std::string&) {
         Input::FeedKey(Name(arguments));
         Frame();
     }},
    {"back",
     [](const Arguments&, const std::string&) {
         Input::FeedKey("Escape");
         Frame();
     }},
    {"sleep",
     [](const Arguments& arguments, const std::string&) {
         for (const double end = Clock::Running() + Number(arguments, 0); Clock::Running() < end;) Frame();
     }},
    {"screen",
     [](const Arguments& arguments, const std::string&) {
         Screens::Load(Name(arguments));
         Frame();
     }},
    {"see", [](const Arguments&, const std::string& rest) { See(rest); }},
    {"shot", [](const Arguments& arguments, const std::string&) { TakePicture(Name(arguments)); }},
};

}  // namespace

void Tour::Step(const std::string& line) {
    const Arguments words = SplitText(line, ' ');
    if (words.empty() || words[0].starts_with('#')) return;
    const size_t begin = line.find(words[0]) + words[0].size();
    const std::vector<std::string> rest = SplitText(line.substr(begin), '\n');
    for (const Command& command : commands)
        if (command.name == words[0]) return command.run({words.begin() + 1, words.end()}, rest.empty() ? "" : rest[0]);
    if (const auto step = added.find(words[0]); step != added.end()) return step->second(rest.empty() ? "" : rest[0]);
    Fail("no step of a tour: " + words[0]);
}

bool Tour::Play(const std::string& file, const std::string& pictureFolder) {
    SetPictureFolder(pictureFolder);
    Renderer::PaintForPicturesOnly(App::Offscreen());
    const int errors = Log::Errors();
    try {
        PlayFile(file, 0);
        if (Log::Errors() > errors) Fail("something went wrong on the way, as said above");
        return true;
    } catch (const std::exception& failure) {
        Log::Error("the tour ends: ", failure.what());
        if (App::HasWindow()) Renderer::SavePicture((pictures / "failed.png").string());
        return false;
    }
}

void Tour::SetPictureFolder(const std::string& folder) { pictures = folder; }

void Tour::Add(const std::string& name, std::function<void(const std::string& rest)> step) {
    added[name] = std::move(step);
}

void Tour::SetTexts(std::function<std::string(const std::string& key)> texts) { textOf = std::move(texts); }
