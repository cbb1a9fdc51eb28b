/*
 * Holds the game's music as written scores and offers each one as a sound that can be made later.
 * A tune gives tempo, key, one chord a bar and its lines; Perform reads these, plays them and
 * brings the mix to a common loudness. Nothing is played when the list is asked for: each entry
 * carries a function that performs its tune when called. A slip in a score therefore shows up only
 * then, and Play adds the name of the tune to the message. The phrases of the theme are constants,
 * so that several lines can share them.
 */
#include <stdexcept>

#include "sound/Score.h"
#include "sound/Sounds.h"

namespace {
// The theme leaps up a fifth and comes back by steps. The title's horn plays it first, in the minor as the battles do;
// at home it is a whole song in the major.
const std::string kCall = "1--5---- 5-4-3--- ";
// Eight bars, two of them the call. The space at the end matters, here and in the call: bars are
// split at spaces, so without it the last bar would fuse with the next phrase into one bar of 16
// steps, played at double speed, and all later bars would move up by one. The digits are steps of
// the scale, so the tune's mode colours them. Around note 62 in the key of 62, the 3 of the call
// is note 66 in major and 65 in minor, while 1 and 5 are 62 and 69 in both.
const std::string kQuestion = kCall + "2--6---- 6-5-2--- 1--5---- 7-6-5--- 6--a---- 7---5--- ";
// Eight bars again, so question and answer together fill 16, as the lines for bars 9 to 24 of the
// first tune need. It closes on the first step of the scale, where the question stops on the
// fifth. Letters go on above 7: around note 74 in the key of 62, in major, a is 86 and b is 88. In
// "3--a----" the 3 lasts three steps of the bar's eight and the a five.
const std::string kAnswer = kCall + "2--6---- 6-5-2--- 3--a---- b-a-6--- 5-4-2--- 1------- ";

// The number of chords sets the length: 32 bars of 4 beats at tempo 128 last 60 seconds. A line's
// two numbers after its bars are its first and last bar, counted from 1 and both included; without
// them it plays throughout. Its bars repeat from its own first one, so four bars starting at bar 5
// begin again at bar 9. A chord held over the bar line stays the chord of the bar where it was
// struck, which is why "x------- --------" stands over chords that come in pairs. Gains balance
// the lines within a tune, since Perform levels the whole. Drums ignore their note number.
const std::vector<Tune>& AllTunes() {
    using enum Role;
    // clang-format off
    static const std::vector<Tune> table = {
        // Home: calm, wide, a little light. What one hears after every battle is the call over open chords. Then the
        // theme asks and answers, a flute wanders off into the minor and climbs back, and the theme closes: 2 min 40 s.
        {"Chill", 72, 4, 62, false,
         "Dmaj9 Gmaj9 Dmaj9 Gmaj9 Dmaj9 Gmaj9 Em9 Asus4 "
         "Dadd9 Gmaj9 Em9 Asus4 Dadd9 F#m7 Gmaj9 A "
         "Dadd9 Gmaj9 Em9 Asus4 Bm9 Gmaj9 A7sus4 Dadd9 "
         "Bm7 F#m7 Gmaj9 Dmaj9 Em9 Bm7 Gmaj9 Asus4 "
         "Gmaj9 A F#m7 Bm7 Em9 F#m7 Gmaj9 A "
         "Dadd9 Gmaj9 Em9 Asus4 Bm9 Gmaj9 A7sus4 Dadd9",
         {{"warm", Chords, 59, 0.55f, "x-------", 1, 8},
          {"warm", Chords, 59, 0.42f, "x-------", 9, 48},
          {"glass", Chords, 69, 0.3f, "x-------", 17, 40},
          {"bass", Tones, 38, 0.5f, "0-----0- 0------- 0-----2- 0---2---", 5, 48},
          {"keys", Tones, 62, 0.75f, "0.2.1.3. ..2.3.1. 0..2.3.. ..1.2.4.", 1, 8, -0.35f},
          {"keys", Tones, 62, 0.5f, "0.2.1.3. ..2.3.1. 0..2.3.. ..1.2.4.", 9, 24, -0.35f},
          {"harp", Tones, 62, 0.42f, "0.1.2.3. ..4.3.2. ..1.2.3. 4.3..2..", 25, 40, 0.4f},
          {"keys", Tones, 62, 0.4f, "0...2... ..1...3.", 41, 48, -0.35f},
          {"bell", Melody, 74, 0.8f, "........ ........ " + kCall + "........ ........ 2--6---- 5-------", 1, 8, 0.2f},
          {"bell", Melody, 74, 0.75f, kQuestion + kAnswer, 9, 24, 0.15f},
          {"flute", Melody, 62, 0.4f, kQuestion + kAnswer, 9, 24, -0.15f},
          {"flute", Melody, 74, 0.55f,
           "..6-a-b- c-----b- ..a-6-5- 3------- ..2-4-6- a-----6- ..5-4-3- 2------- "
           "6--a---- b-a-7--- 7--c---- c-b-a--- 4--6---- 5--7---- 6--a---- 7---5---", 25, 40, -0.1f},
          {"bell", Melody, 74, 0.7f, "........ ....5-7- ........ ....6-5-", 33, 36, 0.4f},
          {"bell", Melody, 74, 0.85f, kAnswer, 41, 48, 0.15f},
          {"horn", Melody, 62, 0.25f, "3------- 3---1--- 2------- 1------- 1---3--- 2---1--- 2---4--- 3-------", 41, 48,
           -0.2f},
          {"kick", Drums, 0, 0.5f, "x....... x...o...", 17, 40},
          {"brush", Drums, 0, 1.3f, "..o...x. ..o...x. ..o...x. ..o..ox.", 17, 40, 0.3f}}},

        // Title: a horn over strings, as if the fleet came into sight
        {"Open_Loop_2", 76, 4, 64, true, "Em C G D Em C Am Bsus4 C D Em G C D Em Bsus4",
         {{"strings", Chords, 57, 0.5f, "x-------"},
          {"warm", Chords, 57, 0.3f, "x-------"},
          {"bass", Tones, 40, 0.9f, "0-------"},
          {"harp", Tones, 64, 0.7f, "0.1.2.3.4.3.2.1."},
          {"horn", Melody, 64, 0.8f,
           "1---5--- 5---4-3- 5---7--- 4------- 1---5--- a---7-5- 6---5-4- 5------- "
           "3---5--- 4---7--- 5---a--- 7---5--- c-b-a-7- 4---7-b- a------- ........"},
          {"taiko", Drums, 0, 0.9f, "x....... x.....oo", 5, 16}},
         3.2f, 0.45f},

        // Battle: drive without shrillness
        {"war_Loop", 128, 4, 62, true,
         "Dm Dm Bb C Dm Dm Bb A Gm Dm Bb C Gm Dm A A Dm F C Gm Dm F Bb A Bb C Dm Dm Gm Bb C A",
         {{"pulse", Tones, 38, 0.9f, "0.0000.00.0000.0"},
          {"stab", Tones, 62, 0.8f, "0.1.2.1.0.1.2.3. 0.1.2.1.3.2.1.0."},
          {"strings", Chords, 57, 0.5f, "x-------", 9, 32},
          {"horn", Melody, 62, 0.85f,
           kCall + "........ ........ " + kCall + "6-----5- 5------- "
           "4---3-4- 5------- 6---5-4- 5---7--- 6---4--- 5---3--- 2---.... 5---.... "
           "a---7-5- 5---3--- 2---7--- 6-----5- a---b-c- c---a--- a---6--- 5------- "
           "a---c--- b---7--- a------- ........ 6---4--- a---6--- b---7--- 5---b---"},
          {"taiko", Drums, 0, 0.55f, "x..o..x...x.o... x..o..x...x.ooxo"},
          {"snare", Drums, 0, 1.4f, "....x.......x...", 9, 32},
          {"hat", Drums, 0, 1.8f, "x.o.x.o.x.o.x.oo", 5, 32}},
         1.6f, 0.22f},

        // The opening battle
        {"op_01", 100, 4, 60, true, "Cm Cm Ab Ab Fm Fm Gsus4 G Cm Eb Ab Bb Cm Eb Fm G Ab Bb Cm Cm Ab Bb G G",
         {{"strings", Chords, 55, 0.55f, "x-------"},
          {"pulse", Tones, 36, 0.8f, "0.0.0.00"},
          {"stab", Tones, 60, 0.9f, "0.12.10.12.1.210", 5, 24},
          {"horn", Melody, 60, 0.65f,
           "1------- 5-----4- 3------- 1------- 4------- 6-----5- 5------- ........ "
           "5---a--- 7---5--- 6---a--- 7-----b- c---b-a- 7---5--- 6---4--- 5------- "
           "a---c--- b---7--- c------- ........ a---c--- d---b--- 5------- 5-------"},
          {"taiko", Drums, 0, 0.6f, "x...x.o. x...x.xo"},
          {"snare", Drums, 0, 1.5f, "....x... ....x.oo", 9, 24},
          {"hat", Drums, 0, 1.6f, "x.x.x.x.", 9, 24}},
         2, 0.3f},

        // Something is wrong out there
        {"Tension", 84, 4, 65, true, "Fm Fm Db Db Fm Fm Gb Gb Bbm Bbm Db Db Fm Fm C C",
         {{"warm", Chords, 53, 0.5f, "x------- --------"},
          {"glass", Chords, 65, 0.3f, "x-------", 5, 16},
          {"bass", Tones, 34, 0.7f, "0---..0. 0-------"},
          {"pluck", Tones, 53, 0.55f, "0.0.2.0.1.0.2.0.", 3, 16, -0.3f},
          {"bell", Melody, 72, 0.9f,
           "5------- ........ 6------- ........ 5---a--- ........ 4------- ........ "
           "4------- ........ 6------- ........ 5---a--- ........ 4------- 2---5---", 1, 16, 0.2f},
          {"taiko", Drums, 0, 0.4f, "x......x ........"},
          {"tick", Drums, 0, 0.5f, "x.o.x.o.", 5, 16}},
         3.4f, 0.5f},

        // Records from the hold: old music of many ports
        {"Record_1", 104, 3, 60, false,
         "Cmaj7 Am7 Dm7 G7 Em7 Am7 Dm7 G7 Cmaj7 C7 Fmaj7 Fm7 Em7 Am7 Dm7 G7 Fmaj7 Fm7 Em7 A7 Dm7 G7 Cmaj7 G7",
         {{"keys", Chords, 60, 0.3f, "..x-x- ..x-.."},
          {"bass", Tones, 41, 0.55f, "0---.. 0-2-.."},
          {"flute", Melody, 72, 0.6f,
           "3---5- 5----- 4---2- 5----- 7---5- 3----- 2-3-4- 2----- 3---5- a----- a---6- 5---4- "
           "5---3- 6----- 4-3-2- 7----- a---6- 5----- 7---5- 3----- 4---2- 7---2- 3----- ......"},
          {"brush", Drums, 0, 0.9f, "x.o.o. x.o.oo"}},
         1.5f, 0.25f, true},
        {"Record_2", 100, 4, 69, true, "Am F C G Am F C G Dm Am F G Dm Am F E Am F C G",
         {{"pulse", Tones, 45, 0.8f, "0.0.0.0.0.0.0.0."},
          {"pluck", Tones, 69, 0.42f, "0.2.3.2.1.2.3.4. 3.2.1.2.0.2.1.3."},
          {"warm", Chords, 57, 0.35f, "x-------"},
          {"lead", Melody, 69, 0.7f,
           "........ ........ ........ ........ 5---3--- 3---1--- 5---7--- 7-----5- 4---6--- 5---3--- "
           "6-5-3--- 2---7--- 4---a--- 7---5--- 6---a--- 5------- a---7-5- 6---5--- 5---3--- 2-------"},
          {"kick", Drums, 0, 0.55f, "x...x...x...x..."},
          {"snare", Drums, 0, 1, "....x.......x..."},
          {"hat", Drums, 0, 1.6f, "..x...x...x...x."}},
         1.9f, 0.3f, true},
        {"Record_3", 60, 4, 64, false, "Emaj9 Emaj9 C#m9 C#m9 Amaj9 Amaj9 Emaj9 Bsus4 C#m9 Amaj9 Emaj9 Bsus4",
         {{"glass", Chords, 64, 0.4f, "x-------"},
          {"warm", Chords, 57, 0.35f, "x-------"},
          {"bass", Tones, 40, 0.7f, "0-------"},
          {"bell", Melody, 76, 0.9f,
           "5------- 3---2--- 3------- 6---5--- 5------- 3---7--- 5------- 4---2--- 3---5--- c-----b- 7---5--- "
           "2-------"},
          {"harp", Tones, 64, 0.7f, "..0.1.2. ..3.2.1."}},
         4, 0.6f, true},
        {"Record_4", 132, 4, 65, false,
         "Fmaj7 Fmaj7 Gm7 C7 Fmaj7 Dm7 Gm7 C7 Am7 D7 Gm7 C7 Bbmaj7 Bbm7 Am7 D7 Gm7 C7 Fmaj7 Dm7 Gm7 C7 Fmaj7 C7",
         {{"harp", Chords, 60, 0.5f, "x..x..x. .x..x.x."},
          {"bass", Tones, 41, 0.6f, "0--02--0"},
          {"flute", Melody, 65, 0.6f,
           "5--3--5- 7------- 2--4--6- 5------- 3--5--7- 6------- 4--2--4- 2------- 5--7--b- 6------- 4--6--b- "
           "5------- "
           "6--5--3- 4------- 7--5--3- 6------- 4--2--7- 5------- 3--5--7- 6------- 2--4--2- 7------- 3------- "
           "........"},
          {"brush", Drums, 0, 0.8f, "x.oxo.ox"},
          {"kick", Drums, 0, 0.25f, "x..xx..x"}},
         1.3f, 0.2f, true},
        {"Record_5", 78, 4, 60, false, "Dm9 G7 Cmaj9 Am9 Dm9 G7 Em7 Am9 Fmaj9 Em7 Dm9 G7 Fmaj9 Em7 Dm9 G7",
         {{"keys", Chords, 60, 0.36f, "x--x---- ..x--x-- "},
          {"warm", Chords, 57, 0.2f, "x-------"},
          {"bass", Tones, 38, 0.6f, "0--0..2- 0-----1-"},
          {"bell", Melody, 72, 0.8f,
           "........ ........ 5---3--- ........ 2---6--- 5---7--- 3------- 5---3--- "
           "6---a--- 7---5--- a---6--- 5------- a---6--- 5---7--- 6-5-2--- 7-------"},
          {"kick", Drums, 0, 0.5f, "x.....x...x....."},
          {"snare", Drums, 0, 1, "....x.......x..."},
          {"hat", Drums, 0, 1.6f, "x.o.x.o.x.o.x.oo"}},
         1.6f, 0.28f, true},
        {"Record_6", 92, 4, 64, true, "Em G D A Em G C B7 Am Em C G Am Em B7 B7 Em G D A",
         {{"harp", Tones, 52, 0.6f, "0.2.3.2.0.2.3.2."},
          {"bass", Tones, 40, 0.55f, "0---2---"},
          {"strings", Chords, 57, 0.5f, "x-------", 5, 20},
          {"flute", Melody, 64, 0.6f,
           "5-----4- 5---3--- 4------- 1---2--- 3---5--- 7-----5- 3---1--- 2------- 4---6--- 5------- "
           "6-5-3--- 5------- 6---4--- 5---1--- 2------- ........ a-----7- 7---5--- 4------- 4---2---"},
          {"taiko", Drums, 0, 0.35f, "x..x..x. x..x..oo"},
          {"tick", Drums, 0, 0.4f, "..x...x."}},
         2.6f, 0.4f, true},
    };
    // clang-format on
    return table;
}

// Perform's own messages quote the faulty word but not where it stands. With a chord H7 in the
// battle tune, the caller reads: in the tune war_Loop "H7" is no chord. Whatever standard
// exception comes in, a runtime_error goes out.
Channels Play(const Tune& tune) {
    try {
        return Perform(tune);
    } catch (const std::exception& slip) {
        throw std::runtime_error(std::string("in the tune ") + tune.name + ' ' + slip.what());
    }
}
}  // namespace

// The name of a tune becomes the name of its file, so it must differ from those of all other
// sounds, or two of them would write to the same place.
std::vector<SoundSource> Tunes() {
    std::vector<SoundSource> out;
    // The function keeps a reference to the tune, not a copy. That holds because the table is
    // static and outlives the list; a table built anew for each call would leave it dangling.
    // Perform starts from the same seed each time, so making a tune twice gives the same samples.
    for (const Tune& tune : AllTunes()) out.push_back({tune.name, [&tune] { return Play(tune); }});
    return out;
}
