// Everybody whom the player meets. `npc-NN` is the picture of person NN of the dialogues, `face-NN` the same face in a
// small frame; four of them have names of their own, by which the game finds their holiday dress.
#include "people/People.h"

namespace {

using enum Wear;

// One entry of the crew. Its number isn't stored, but follows from its place in the list.
struct Named {
    // Portraits looks at the first character to tell whether there is a name, so this must be an
    // empty string and not a null pointer.
    const char* name;  // empty: by its number
    Person person;
};

// Five steps from dark to light, like the other tones, here as the skin of the android.
constexpr Tone kPorcelain{"#38485c", "#7f95aa", "#bccbd8", "#e4ecf2", "#ffffff"};

// The place in this list is the person's number: the entry at index 0 is person 1. Inserting or
// removing one in the middle renumbers everybody after it, so new people belong at the end.
// Entries with a name of their own count too and leave a gap among the npc pictures. Fields that
// aren't given keep the defaults of Person, and those that are must follow the order of its
// declaration. The list is built at the first call and never changes afterwards, so references to
// its people stay valid for the pictures that hold them.
const std::vector<Named>& Crew() {
    // clang-format off
    static const std::vector<Named> crew = {
        // 1: builds ships for anybody who pays
        {"cha_dondon_01", {.skin = kTan, .hair = kCopper, .cut = Hair::Buzz, .beard = Beard::Full, .broad = true,
                           .mood = Mood::Smile, .suit = Suit::Work, .cloth = "#f2a32e", .trim = "#f2a32e",
                           .wear = {Goggles}}},
        // 2: the player's own captain
        {"", {.hair = kChestnut, .cut = Hair::Quiff, .beard = Beard::Stubble, .broad = true, .eyes = "#4a8ac8",
              .wear = {Headset}}},
        // 3: head of research
        {"cha_ellen_01", {.skin = kPale, .hair = kBlond, .cut = Hair::Bun, .mood = Mood::Smile, .eyes = "#3a9a5a",
                          .suit = Suit::Coat, .cloth = "#dfe7ea", .trim = "#1c8a9a", .wear = {Glasses}}},
        {"", {.skin = kDark, .hair = kBlack, .cut = Hair::Locks, .eyes = "#8a5a2a", .suit = Suit::Uniform,
              .cloth = "#31465d", .trim = "#35c2c6"}},
        // 5: owns the black market
        {"cha_swarovski_01", {.skin = kPale, .hair = kWhite, .cut = Hair::Slick, .beard = Beard::Goatee, .broad = true,
                              .age = .7, .mood = Mood::Stern, .eyes = "#8a7aff", .suit = Suit::Formal,
                              .cloth = "#2a2438", .trim = "#8a3ad0"}},
        // 6, 7: guns for hire
        {"", {.skin = kTan, .hair = kRose, .cut = Hair::Mohawk, .mood = Mood::Stern, .eyes = "#e08a2a",
              .cloth = "#5a4a52", .trim = "#d0284d", .wear = {Scar}}},
        {"", {.skin = kBrown, .hair = kBlack, .cut = Hair::None, .beard = Beard::Goatee, .broad = true,
              .mood = Mood::Stern, .eyes = "#7a5a3a", .cloth = "#5c6a4a", .trim = "#c8a03a", .wear = {Patch}}},
        // 8: an android
        {"", {.skin = kPorcelain, .hair = kWhite, .cut = Hair::Bob, .eyes = "#35e1e1", .cloth = "#dfe7ea",
              .trim = "#35c2c6", .head = AndroidHead}},
        // 9: crew of the visitors
        {"", {.skin = kGreen, .eyes = "#5fe08a", .suit = Suit::Uniform, .cloth = "#2c4a4a", .trim = "#5fe08a",
              .head = VisitorHead}},
        {"", {.hair = kChestnut, .cut = Hair::Slick, .beard = Beard::Moustache, .broad = true, .age = .4,
              .mood = Mood::Smile, .suit = Suit::Formal, .cloth = "#31465d", .trim = "#e0a03a", .wear = {Glasses}}},
        // 11: wanders from port to port
        {"", {.skin = kTan, .hair = kBlack, .cut = Hair::Short, .beard = Beard::Stubble, .broad = true, .age = .3,
              .eyes = "#6a8a5a", .suit = Suit::Cloak, .cloth = "#8a6a48", .trim = "#b9783f", .wear = {Hat}}},
        {"", {.hair = kBlack, .cut = Hair::Knot, .broad = true, .mood = Mood::Stern, .eyes = "#4a3020",
              .suit = Suit::Robe, .cloth = "#8a2434", .trim = "#e2d2a8", .wear = {Scar}}},
        // 13: keeps the shields up
        {"", {.cut = Hair::Bob, .wear = {Headset, Eyepiece}}},
        {"", {.skin = kBrown, .hair = kBlack, .cut = Hair::Buzz, .broad = true, .mood = Mood::Stern, .cloth = "#4a6a9a",
              .trim = "#e0c04a", .wear = {Helmet}}},
        {"", {.skin = kPale, .hair = kBlack, .cut = Hair::Slick, .broad = true, .mood = Mood::Stern, .cloth = "#2f4668",
              .trim = "#e0c04a", .wear = {Visor}}},
        // 16: deals in wanted men
        {"cha_swarovski_04", {.skin = kDark, .hair = kRose, .cut = Hair::Curls, .mood = Mood::Smile, .eyes = "#d08a2a",
                              .suit = Suit::Coat, .cloth = "#7a2450", .trim = "#f2a32e", .wear = {Eyepiece}}},
        {"", {.skin = kTan, .hair = kWhite, .cut = Hair::None, .beard = Beard::Long, .broad = true, .age = 1,
              .eyes = "#6a9ac0", .suit = Suit::Cloak, .cloth = "#5a6478", .trim = "#8fbfdb"}},
        {"", {.hair = kCopper, .cut = Hair::Curls, .mood = Mood::Smile, .eyes = "#5a9a4a", .suit = Suit::Uniform,
              .cloth = "#c8542a", .trim = "#ffd27a", .wear = {Cap}}},
        {"", {.skin = kTan, .hair = kBlond, .cut = Hair::Quiff, .beard = Beard::Moustache, .broad = true,
              .mood = Mood::Smile, .eyes = "#3a7ac8", .suit = Suit::Uniform, .cloth = "#b83a2a", .trim = "#ffd27a"}},
        {"", {.skin = kBrown, .hair = kWhite, .cut = Hair::Short, .beard = Beard::Full, .broad = true, .age = .6,
              .suit = Suit::Uniform, .cloth = "#24405e", .trim = "#f2c04d", .wear = {Cap}}},
        {"", {.skin = kCopper, .eyes = "#8ae04a", .suit = Suit::Cloak, .cloth = "#5a3a6a", .trim = "#f2a32e",
              .head = CatHead}},
        {"", {.skin = kFair, .hair = kBlack, .cut = Hair::Locks, .broad = true, .mood = Mood::Stern, .eyes = "#c03a3a",
              .cloth = "#3c3441", .trim = "#d0284d", .wear = {Mask}}},
        // 23: asks what nobody should ask
        {"", {.skin = kPale, .hair = kWhite, .cut = Hair::Curls, .beard = Beard::Moustache, .broad = true, .age = .9,
              .mood = Mood::Worried, .suit = Suit::Coat, .cloth = "#e4ecee", .trim = "#5fa04a", .wear = {Goggles}}},
        {"", {.skin = kBrown, .hair = kJade, .cut = Hair::Long, .eyes = "#e0b04a", .suit = Suit::Robe, .cloth = "#1c5a5a",
              .trim = "#a8f5f0", .wear = {Marks}}},
        // 25, 26: heads of two houses
        {"", {.hair = kCopper, .cut = Hair::Long, .mood = Mood::Stern, .eyes = "#3aa06a", .cloth = "#d0a03a",
              .trim = "#b83a2a"}},
        {"", {.skin = kDark, .hair = kWhite, .cut = Hair::Buzz, .beard = Beard::Full, .broad = true, .age = .5,
              .cloth = "#6a4a8a", .trim = "#d0a8ff", .wear = {Marks}}},
        {"", {.cloth = "#a9b7c2", .trim = "#35c2c6", .head = RobotHead}},
        // 28: speaks for death
        {"", {.eyes = "#ff4a55", .suit = Suit::Cloak, .cloth = "#2a2030", .trim = "#d0284d", .wear = {Hood},
              .head = SkullHead}},
        {"", {.skin = kPale, .hair = kViolet, .cut = Hair::Bob, .mood = Mood::Worried, .eyes = "#a05ad0",
              .suit = Suit::Cloak, .cloth = "#4a3a7a", .trim = "#d0a8ff"}},
        // 30 to 32: heads and guards of the other houses
        {"", {.skin = kBlue, .hair = kWhite, .cut = Hair::Slick, .broad = true, .age = .5, .mood = Mood::Stern,
              .eyes = "#ffd27a", .cloth = "#2f5aa0", .trim = "#f2c04d", .wear = {Horns}}},
        {"", {.skin = kViolet, .mood = Mood::Stern, .eyes = "#e0a8ff", .suit = Suit::Robe, .cloth = "#3a2460",
              .trim = "#5fe08a", .head = VisitorHead}},
        {"", {.skin = kCrimson, .hair = kBlack, .cut = Hair::None, .broad = true, .mood = Mood::Stern, .eyes = "#ffc04d",
              .cloth = "#6d7e8d", .trim = "#e0561c", .wear = {Horns}}},
        {"", {.eyes = "#ff9a34", .suit = Suit::Work, .cloth = "#f2c02e", .trim = "#2a2a38", .head = RobotHead}},
    };
    // clang-format on
    return crew;
}

constexpr Tone kUmber{"#1e1410", "#4a3020", "#7a5436", "#b08458", "#e8c89a"};
// These have no place among the numbered people and get a face, but no bust. They live at file
// scope because their pictures refer to them instead of copying them.
const Person kBeasts[] = {
    {.skin = kUmber, .eyes = "#ffc04d", .cloth = "#5a4a3a", .trim = "#b08458", .head = BeastHead},
    {.skin = kBlue, .eyes = "#8af0ff", .cloth = "#2f4668", .trim = "#4c7cc8", .head = BeastHead},
    {.skin = kCrimson, .eyes = "#ffe08a", .cloth = "#5a2430", .trim = "#d0284d", .head = BeastHead}};

// Pads to two digits: 7 becomes npc-07 and 12 becomes npc-12. From 100 on the number simply gets
// longer.
std::string Number(const char* name, size_t i) { return name + std::string(i < 10 ? "0" : "") + std::to_string(i); }

// The head alone before its cabin.
Picture Face(std::string name, const Person& person) {
    // The drawing function holds only a reference to the person, so whoever is passed must live as
    // long as the picture. The callers below pass nothing but static objects.
    return Picture(std::move(name), 96, 96,
                   [&person](Pen& p) {
                       // The person's own drawing is 200 x 240. At .59 its x = 101 lands on 48,
                       // the middle of the frame, and the frame shows about x = 20 to 182 and the
                       // upper 161 units, which cuts off the lower third.
                       p.Open({.x = 48 - 101 * .59, .y = 1, .scale = .59});
                       // The cabin comes first so that the person stands in front of it. Both are
                       // drawn inside the same Open and Shut, so they shift and shrink together.
                       DrawCabin(p, person);
                       DrawPerson(p, person);
                       p.Shut();
                   })
        .Margin(0)
        .Density(1.5);
}

Picture Bust(std::string name, const Person& person) {
    // The bust has no cabin behind it, unlike the face; the cabin is a picture of its own. The
    // person is held by reference here too.
    return Picture(std::move(name), 400, 480,
                   [&person](Pen& p) {
                       // Doubling turns the 200 x 240 of the drawing into the full 400 x 480 of
                       // the picture.
                       p.Open({.scale = 2});
                       DrawPerson(p, person);
                       p.Shut();
                   })
        .Pivot(.5, 0)
        .Density(1.5)
        .Alone();
}

// Makes a bust and a face for each of the crew, a second bust in holiday dress for those with a
// name of their own, then the faces of the beasts and the empty cabin. It is meant to run once: a
// second run would add to festive again and move the people whom earlier pictures refer to.
std::vector<Picture> Portraits() {
    std::vector<Picture> pictures;
    // Static because the busts keep references to these people after the function has returned.
    static std::vector<Person> festive;
    // Room for everybody with a name of their own, at present persons 1, 3, 5 and 16. If the
    // vector had to grow in the loop, its people would move and the busts made before would refer
    // to freed memory. A fifth name needs a larger number here.
    festive.reserve(4);
    for (size_t i = 0; i < Crew().size(); i++) {
        const auto& [own, person] = Crew()[i];
        // Person 3 becomes cha_ellen_01 and person 4 npc-04, so there is no npc-03. Numbers begin
        // at 1, hence i + 1.
        const std::string name = *own ? own : Number("npc-", i + 1);
        pictures.push_back(Bust(name, person));
        // Faces go by number even for those with a name: the face of cha_ellen_01 is face-03.
        pictures.push_back(Face(Number("face-", i + 1), person));
        if (!*own) continue;
        // A copy, so that the person in the crew keeps the everyday dress. The reference stays
        // good because the room was reserved above.
        Person& dressed = festive.emplace_back(person);
        // Added to what is worn already, so goggles or glasses stay on; only the colours of the
        // clothes are replaced.
        dressed.wear.push_back(Festive);
        dressed.cloth = "#c8283a", dressed.trim = "#2f8a4a";
        pictures.push_back(Bust(name + "_ev1", dressed));
    }
    // Their numbers aren't padded: face-beast-1 to face-beast-3.
    for (size_t i = 0; i < std::size(kBeasts); i++)
        pictures.push_back(Face("face-beast-" + std::to_string(i + 1), kBeasts[i]));
    // The same 200 x 240 as the drawing of a person, half the size of a bust. The cabin is drawn
    // from a Person, so a default one stands in; it is made while drawing, and nothing has to be
    // kept alive for it.
    pictures.push_back(Picture("cabin", 200, 240, [](Pen& p) { DrawCabin(p, Person{}); }).Margin(0).Density(1));
    return pictures;
}
// Building this object at the start of the program makes all the portraits. It has to stay below
// the beasts, because objects of one file are initialised in the order in which they are defined.
const Pictures portraits(Portraits());

}  // namespace
