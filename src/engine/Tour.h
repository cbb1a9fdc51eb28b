// Plays the game without hands, from a file with a step on each line:
//
//     wait GameScene 20        until a screen, or a shown object of that name, is there (seconds at most)
//     tap btnGuest             presses and releases the middle of a shown object
//     gone Loading 10          until nothing of that name is shown
//     drag 640 360 400 360 0.5
//     wheel 3 640 360
//     type Tamsin
//     key Return
//     back
//     sleep 1.5                game seconds
//     see STRKEY#ERR#REPAIR    a shown label must hold this text (a key stands for its text)
//     shot home.png
//     include login.tour
//
// A step that fails ends the tour, names its line, and leaves a last picture.
#pragma once

#include <string>

class Tour {
public:
    // Runs frames until the tour is over; false when a step failed.
    static bool Play(const std::string& file, const std::string& pictureFolder);
    // One step, as in a file; throws std::runtime_error when it fails.
    static void Step(const std::string& line);
    static void SetPictureFolder(const std::string& folder);
};
