// Clips: named timelines that move, turn, scale, fade, colour and swap what they name, with events that call operations.
// They advance with the fixed steps, drawn or not, since weapons fire and panels open on their events. A missing or
// empty clip still ends and still reports its end.
//
// Files stand in assets/Clips and can be shared by many players:
//
//     <Clip name="option_show" length="0.3">
//         <Track target="Option" property="alpha" ease="out">0 0, 0.3 1</Track>
//         <Track target="Option" property="position">0 0 -40, 0.3 0 0</Track>
//         <Event time="0.3" call="FinishPopAnimation" with="option_show"/>
//     </Clip>
//
// A target is a path below the player's object, nothing is the object itself. Properties: position (the anchored one on
// canvases), turn, scale, alpha (of the CanvasGroup, else of the picture), colour, sprite, active, size, fill.
#pragma once

#include <functional>
#include <string>

#include "engine/Component.h"

struct Clip;  // Clips.h: the timeline itself

class ClipPlayer : public Component {
public:
    std::string clips;        // which files below assets/Clips it plays, such as "Panels" or "Parts/Laser"
    std::string defaultClip;  // played when the object is first shown
    // Tells of the end of every clip that was not a loop and not stopped, after its events.
    std::function<void(const std::string& clip)> onEnd;

    // Plays a clip from its start and stops the others; a weight besides them lets them run on.
    void Play(const std::string& clip);
    void PlayBeside(const std::string& clip);
    void Stop();
    void Stop(const std::string& clip);
    bool Playing() const;
    bool Playing(const std::string& clip) const;
    // The clip that was played last.
    const std::string& Current() const;

    bool Has(const std::string& clip) const;
    float Length(const std::string& clip) const;
    float Time(const std::string& clip) const;
    // Shows the pose of that time at once, also at time scale 0, and fires nothing.
    void SetTime(const std::string& clip, float time);
    void SetSpeed(const std::string& clip, float speed);
    float Speed(const std::string& clip) const;

    void OnEnable() override;
    void OnDisable() override;
    FIELDS(clips, defaultClip)

private:
    friend class Clips;
    struct Track;
    struct Run {
        const Clip* clip = nullptr;
        std::string name;
        float time = 0;
        bool playing = false;
    };
    std::vector<Run> runs;
    std::unordered_map<std::string, float> speeds;
    std::string current;
    void Step(float seconds);
};

// All players that run; App steps them after the components' fixed steps.
class Clips {
public:
    static void FixedStep();
    static void Clear();
};
