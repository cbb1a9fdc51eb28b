// Clips: named timelines that move, turn, scale, fade, colour and swap what they name, with events that call
// operations. They advance with the fixed steps, drawn or not, since weapons fire and panels open on their events. A
// missing or empty clip still ends and still reports its end.
//
// Files stand in assets/Clips and can be shared by many players:
//
//     <Clip name="option_show" length="0.3">
//         <Track target="Option" property="alpha" ease="out">0 0, 0.3 1</Track>
//         <Track target="Option" property="position">0 0 -40, 0.3 0 0</Track>
//         <Event time="0.3" call="FinishPopAnimation" with="option_show"/>
//     </Clip>
//
// A target is a path or a name below the player's object, nothing is the object itself. Properties: position (the
// anchored one on canvases), turn, scale, active, size, alpha (of the CanvasGroup, else of the picture), and any field
// of a component there: colour, sprite, fill. Ways to ease: in, out, inout, back, step. An event calls an operation of
// a component beside the player, or of the nearest above. A first key "0 now" begins with what is there.
#pragma once

#include <functional>
#include <string>

#include "engine/objects/Component.h"

struct Clip;  // Clips.h: the timeline itself

class ClipPlayer : public Component {
public:
    std::string clips;        // which files below assets/Clips it plays, such as "Panels" or "Parts/Laser"
    std::string defaultClip;  // played whenever the object is shown
    float speed = 1;          // of all its clips; 0 holds them where they are
    // Tells of the end of every clip that was not a loop and not stopped, after its events.
    std::function<void(const std::string& clip)> onEnd;

    // Plays a clip from its start and stops the others, or lets them run on. While its object is hidden nothing plays:
    // show it first, or leave it to defaultClip.
    void Play(const std::string& clip);
    void PlayBeside(const std::string& clip);
    void Stop();
    void Stop(const std::string& clip);
    bool Playing() const;
    bool Playing(const std::string& clip) const;
    // The name of the clip that plays, of several the first that was ever played; empty when none does.
    std::string Current() const;

    // Seconds into a clip, also after it was stopped; 0 for one that never played.
    float Time(const std::string& clip) const;
    float Length(const std::string& clip) const;
    // Shows the pose of that time at once, also at time scale 0, and fires nothing.
    void SetTime(const std::string& clip, float time);

    void OnEnable() override;
    void OnDisable() override;
    FIELDS(clips, defaultClip, speed)

private:
    friend class Clips;
    struct Bound {  // what a track moves: a field of a component, or the object itself
        Ref<Object> object;
        Ref<Component> component;
        const Field* field = nullptr;
        std::array<float, 4> start{};  // what was there when the clip started
    };
    struct Run {
        const Clip* clip = nullptr;  // null when there is none of that name
        std::string name;
        std::vector<Bound> bound;
        float time = 0;
        size_t nextEvent = 0;
        bool playing = false;
        bool due = false;  // played when the present step began
        int round = 0;     // grows with every start, so that a handler may start it anew
    };
    std::vector<std::unique_ptr<Run>> runs;
    bool stepped = false;  // Clips has it on its list
    bool posing = false;   // a clip that hides its own player still tells of what happens then

    Run* Find(const std::string& clip) const;
    Run& Prepare(const std::string& clip);
    Bound Bind(const std::string& target, const std::string& property) const;
    void Start(const std::string& clip);
    void Pose(const Run& run);
    void Step(float seconds);
    void Advance(Run& run, float seconds);
    bool TellEvents(Run& run, float until);
    void Call(const std::string& operation, const std::string& argument);
};

// All players that run; App steps them after the components' fixed steps.
class Clips {
public:
    static void FixedStep();
    static void Clear();
};
