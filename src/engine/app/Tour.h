// Plays the game without hands, from a file with a step on each line:
//
//     options --state advanced --seed 3    how the program starts for this tour, as on its command line
//     wait GameScene 20        until a screen, or a shown object of that name, is there (seconds at most)
//     tap btnGuest             presses and releases the middle of a shown object, once nothing covers it; lists scroll
//     tap Cell/btnBuy 3        the third one whose name and parents fit
//     tap MyShip//engine       at any depth below MyShip
//     choose STRKEY#ATTACK     taps the button whose words begin so (a key stands for its text)
//     gone Loading 10          until nothing of that name is shown
//     touch 640 360            taps a place, whatever is there
//     if TierUpDownEffect back a step for what does not always come
//     while DialogPop back     a step again and again, as long as that is shown
//     times 3 tap btnPlus
//     until see 100%: tap btnRepair    a step again and again, until the one before the colon succeeds
//     drag 640 360 400 360 0.5 from a place to another, in so many seconds. A place may also be the middle of an object
//     drag Cell:3 by 0 200     (here the third of that name), or be counted from where the finger is
//     hold btnPlus 2
//     press engine             with "move by 64 0" and "release" a drag in single steps
//     wheel 3 640 360
//     type Tamsin
//     key Return
//     back
//     sleep 1.5                game seconds
//     pass 3600                so many seconds go by at once, for the game and its local server
//     background 60            the game goes to the background, and returns after so many seconds
//     slow 3                   from now on each answer of a server takes so many game seconds
//     advert skipped           how the next adverts end: finished, skipped, failed, or none when there is none
//     see STRKEY#ERR#REPAIR    a label that can be read must hold this text (a key stands for its text)
//     unseen STRKEY#OFF        no such label may hold it now
//     shot home.png            home.shown beside it lists the texts, images and buttons on the screen
//     screen BootScene         loads another screen
//     include build.steps LASER    plays another file, in which $* stands for the words behind its name
//     look                     lists the buttons within reach and the texts on the screen
//
// Places are units of the 1280 x 720 screen from its lower left corner. "#" opens a remark.
// A step that fails ends the tour, names its line, and leaves a last picture. A tour also fails when the log tells of
// an error on the way. The log also names texts that overflow their place, shrink to a size that is hard to read, or
// show as their key. The tour "-" takes its steps from the standard input, and goes on after one that fails.
#pragma once

#include <functional>
#include <string>
#include <vector>

class Tour {
public:
    // Runs frames until the tour is over; false when a step failed.
    static bool Play(const std::string& file, const std::string& pictureFolder);
    // The words of a tour's line "options".
    static std::vector<std::string> Options(const std::string& file);
    // One step, as in a file; throws std::runtime_error when it fails.
    static void Step(const std::string& line);
    // Whether a screen, or a shown object of that name, is there.
    static bool Shows(const std::string& name);
    // The buttons within reach, the texts on the screen, and the labels there that have none, in the order of the tree.
    struct Sight {
        std::vector<std::string> buttons, texts, blankLabels;
    };
    static Sight Look();
    static void SetPictureFolder(const std::string& folder);
    // In lockstep requests go out one by one, and no frame and no step begins before they are answered: a tour is then
    // the same run however busy the machine is. Otherwise the game goes on while a server stalls.
    static void SetLockstep(bool on);
    // Adds steps of another kind, such as those that the game's server understands.
    static void Add(const std::string& name, std::function<void(const std::string& rest)> step);
    // The game tells how it writes the text of a key.
    static void SetTexts(std::function<std::string(const std::string& key)> textOf);
};
