// A component that nothing makes and a reference that nothing fills look finished and never work.
#include <fstream>
#include <set>

#include <gtest/gtest.h>

#include "engine/basics/Split.h"
#include "engine/storage/Assets.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/Clips.h"
#include "engine/templates/Templates.h"
#include "shared/parts/PartTable.h"
#include "tests/support/Game.h"

namespace {

// The code offers these references to layouts, and no present layout has them.
const std::set<std::string> kInNoLayout = {"btnArrowNotch", "btnObject",       "canvas",
                                           "effAnim",       "effBlockAnim",    "imgAlpha",
                                           "imgInfoIcon",   "imgLoading",      "imgMain",
                                           "imgNoGray",     "imgPrefabs",      "imgSub",
                                           "imgSubIcon",    "middleTransform", "objChatBtn",
                                           "objModalBtn",   "objChatBtnNotch", "objModalBtnNotch",
                                           "objPackPrice",  "objPackDisPrice", "objSecond",
                                           "objsideimg",    "popDisCount",     "objSubscriptionwithdrawal",
                                           "rtLeftRight",   "sacleObject",     "spPipeRotate",
                                           "textResult2",   "txtEvery2",       "txtImm2",
                                           "txtNoGray",     "txtPercent2",     "txtRichDis",
                                           "txtVal5",       "txtVal6",         "txtRichOriginal",
                                           "uiNpcIcon",     "uianimation",     "txt_event_1st_grand2"};

// What all templates together have.
class TemplatesInUse : public testing::Test {
protected:
    // gtest runs this once, before the first test, and makes a new fixture object for each test,
    // so what is gathered here has to stay in static members.
    static void SetUpTestSuite() {
        App::Open({.headless = true});
        for (const auto& file : std::filesystem::recursive_directory_iterator(Assets::Folder())) {
            // The name is the path below the asset folder without its ending: "Prefabs/Shop.xml"
            // becomes "Prefabs/Shop".
            const std::string name = std::filesystem::relative(file.path(), Assets::Folder()).replace_extension();
            // Clip files are not templates. NoteClips reads them through the players that name
            // them.
            if (file.path().extension() != ".xml" || name == "theme" || name.starts_with("Clips/")) continue;
            // "Effects/" has eight letters, so "Effects/Spark" is read as "Effects/Burst/Spark".
            Read(name.starts_with("Effects/") ? "Effects/Burst/" + name.substr(8) : name);
        }
        // Looks count from 1, and the last one is Looks() itself.
        for (const PartFamily& family : PartFamilies())
            for (int look = 1; look <= family.Looks(); ++look) Read("Prefabs/Parts/" + family.Template(look));
        // The app may close before the tests run, because the sets and the map keep only strings.
        App::Close();
    }
    // A field's name can stand in both filled and empty, when one template sets it and another
    // does not. Only a name that is in empty alone counts as never filled.
    inline static std::set<std::string> components, filled, empty;
    inline static std::map<std::string, std::string> lacks;  // by clip: what the fittest of its players doesn't have

private:
    static void Read(const std::string& path) {
        for (const Ref<Component>& each : Templates::Pattern(path).GetAllInChildren<Component>(Hidden::Include)) {
            components.insert(each->Kind().name);
            // The cast to void* gives the start of the whole object, whatever class it has and
            // wherever Component lies in it. The fields are looked up from that address.
            for (const Field& field : each->Kind().info().fields) Note(field, dynamic_cast<void*>(each.Get()));
            if (const auto* player = dynamic_cast<ClipPlayer*>(each.Get())) NoteClips(*each->object, player->clips);
            // It brings the player of the panels along.
            const bool opensPanels = each->Kind().name == "UIAnimationController" && !each->object->Get<ClipPlayer>();
            // These are two clip files, "Panels" and "Pick". A controller that has a ClipPlayer
            // beside it is left out here, since that player's own list is noted when its turn
            // comes.
            if (opensPanels) NoteClips(*each->object, "Panels Pick");
        }
    }
    static void NoteClips(const Object& player, const std::string& files) {
        for (const std::string& file : Split(files, ' ', Pieces::Filled))
            for (const Clip& clip : ClipFiles::Read(file)) {
                // An empty text means that this player has everything the clip needs.
                const std::string here = LacksOf(player, clip);
                // emplace leaves an entry that is already there untouched, so known points at what
                // the players before this one lacked.
                const auto [known, isNew] = lacks.emplace(file + "/" + clip.name, here);
                // The shorter text wins. If one player lacks " a.alpha b.size" and another "
                // a.alpha", the second stays; one player that lacks nothing clears the clip for
                // good.
                if (here.size() < known->second.size()) known->second = here;
            }
    }
    // Each thing missing is added with a space before it, so the text is empty exactly when
    // nothing is missing.
    static std::string LacksOf(const Object& player, const Clip& clip) {
        std::string missing;
        for (const Clip::Track& track : clip.tracks) {
            // The target is first looked up with Find, and by its name alone when that gives
            // nothing.
            Ref<Object> moved = player.Find(track.target);
            if (!moved) moved = player.FindByName(track.target);
            // A track without a target moves the player itself, and then moved plays no part.
            // Otherwise the object must exist before its properties are asked for.
            if (track.target.empty() ? !Has(player, track.property) : !moved || !Has(*moved, track.property))
                missing += Concat(" ", track.target, ".", track.property);
        }
        for (const Clip::Event& event : clip.events) {
            // The call may be answered by the player or by an object above it. The climb ends at
            // the first that knows the operation, or at null beyond the root, and only then is the
            // call missing.
            const Object* above = &player;
            while (above && !Does(*above, event.call)) above = above->Parent().Get();
            if (!above) missing += " " + event.call;
        }
        return missing;
    }
    static bool Has(const Object& object, const std::string& property) {
        // An object has these by itself; anything else must be a field of one of its components.
        static const std::set<std::string> own = {"position", "turn", "scale", "active", "size"};
        return own.contains(property) || std::ranges::any_of(object.RawComponents(), [&](const auto& component) {
                   const TypeInfo& info = component->Kind().info();
                   // A component with a colour can be faded, so "alpha" is found there even
                   // without a field of that name.
                   return info.FindField(property) || (property == "alpha" && info.FindField("colour"));
               });
    }
    static bool Does(const Object& object, const std::string& operation) {
        return std::ranges::any_of(object.RawComponents(), [&](const auto& component) {
            return component->Kind().info().FindOperation(operation);
        });
    }
    static void Note(const Field& field, void* owner) {
        // For a list the type of its elements tells whether the field is optional.
        const FieldType& type = field.type->element ? *field.type->element : *field.type;
        if (!type.optional) return;
        // A list is filled as soon as it has one element, and the elements are not looked into. A
        // single reference is filled when it is not null.
        const bool some = field.type->element ? field.type->count(field.In(owner)) > 0
                                              : static_cast<OptionalRef<Object>*>(field.In(owner))->Get() != nullptr;
        (some ? filled : empty).insert(field.name);
    }
};

// Fields are compared by name and not by class: a name filled in one component also clears the
// same name in another.
TEST_F(TemplatesInUse, FillEveryOptionalReferenceSomewhere) {
    std::string dead;
    for (const std::string& name : empty)
        if (!filled.contains(name) && !kInNoLayout.contains(name)) dead += name + " ";
    // Comparing the whole text lets one failure show all the names at once.
    EXPECT_EQ(dead, "");
}

// A clip that doesn't find what it moves, or whom it calls, only warns.
TEST_F(TemplatesInUse, HaveWhatTheirClipsMoveAndCall) {
    // Without this an empty map would pass, because the loop below would have nothing to check.
    EXPECT_GT(lacks.size(), 100u);
    for (const auto& [clip, missing] : lacks) EXPECT_EQ(missing, "") << clip;
}

// The engine's own are there for whoever needs them, and src/dormant holds those that wait for a use.
TEST_F(TemplatesInUse, NameEveryComponentThatTheGameDoesNotMakeItself) {
    // All the source is put into one text first, since a component may be registered in one file
    // and made in another.
    std::string code, dead;
    for (const auto& folder : std::filesystem::directory_iterator(Assets::Folder() / "../src")) {
        if (folder.path().filename() == "engine" || folder.path().filename() == "dormant") continue;
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            // The iterator also yields the folders it goes through.
            if (!file.is_regular_file()) continue;
            std::ifstream stream(file.path());
            code.append(std::istreambuf_iterator<char>(stream), {});
        }
    }
    const std::string registered = "template struct Registered<";
    for (size_t at = code.find(registered); at != code.npos; at = code.find(registered, at + 1)) {
        // From "template struct Registered<Foo>;" this takes "Foo", the part up to the next ">".
        const size_t begin = at + registered.size();
        const std::string name = code.substr(begin, code.find('>', begin) - begin);
        // A component is in use when a template has it or the code holds "<Foo>(", a call that
        // names it as its type. The registration does not count as one, because no bracket follows
        // its ">".
        if (!components.contains(name) && code.find("<" + name + ">(") == code.npos) dead += name + " ";
    }
    EXPECT_EQ(dead, "");
}

}  // namespace
