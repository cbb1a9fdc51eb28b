// An entry of the logbook with all that any of its pages shows, for trying out a layout.
#pragma once

#include <string>

struct TestLogBook {
    std::string title, script, descript;
    int progress = 0, maxprogress = 0;
    std::string time, iconpath, imgpath;
    int rewardType = 0, rewardValue = 0;
    std::string myId, anotherId, myProfilePath, anotherProfilePath, myMsg, anotherMsg;
};
