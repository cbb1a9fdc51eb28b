/*
 * Runs coroutines that belong to a component and checks when they go on, what ends them and where
 * their exceptions go. Worker holds the routines; each writes words into a shared diary, and the
 * tests drive it with App::Frame and compare the words. The word "never" marks places that must
 * not be reached. Further tests cover delayed calls, the relation of frames to fixed steps, and
 * the form of co_await expressions in the sources.
 */
#include "tests/engine/World.h"

#include "engine/basics/Clock.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Files.h"

namespace {

std::string routineDiary;

class Worker : public Component {
public:
    Routine CoCount(std::string name, int steps) {
        // Writes a number before each wait, so the first comes at once and the end one step after
        // the last. With 0 steps it finishes without waiting at all.
        for (int i = 0; i < steps; ++i) {
            routineDiary += name + std::to_string(i) + " ";
            co_await FixedStep{};
        }
        routineDiary += name + "end ";
    }
    Routine CoOuter() {
        routineDiary += "in ";
        co_await CoCount("n", 1);
        co_await CoCount("z", 0);
        routineDiary += "out ";
    }
    Routine CoStopsItself(std::shared_ptr<int> held) {
        co_await NextFrame{};
        // Stops every routine of this method, its own included, so the new one must be started
        // afterwards. The stopped one still runs to its next co_await and writes "finished", but
        // is not resumed from there.
        StopRoutine(&Worker::CoStopsItself);
        StartRoutine(&Worker::CoStopsItself, held);
        routineDiary += "finished ";
        co_await NextFrame{};
        if (held.use_count() > 0) routineDiary += "never ";
    }
    Routine CoEnds(bool destroys) {
        co_await FixedStep{};
        if (destroys) object->DestroyNow();
        else object->SetActive(false);
        // Reads the name after the object has been ended, so object and routine must last until
        // this step is over.
        routineDiary += object->name + " ";
        co_await FixedStep{};
        routineDiary += "never ";
    }
    Routine CoFails(int depth) {
        co_await FixedStep{};
        // Depth 2 makes three routines that each wait one step before the innermost throws; the
        // exception then passes through all of them.
        if (depth > 0) co_await CoFails(depth - 1);
        else Ref<Object>()->SetActive(true);
        routineDiary += "never ";
    }
    Routine CoCatches() {
        try {
            co_await CoFails(2);
        } catch (const MissingReference&) {
            routineDiary += "caught ";
        }
    }
    Routine CoWaits(std::shared_ptr<int> held) {
        co_await Seconds{0.1f};
        routineDiary += "seconds ";
        while (*held != 1) co_await NextFrame{};
        routineDiary += "condition ";
        // Reached in the same frame in which the condition came true.
        co_await FrameEnd{};
        routineDiary += "end ";
    }
    Routine CoRests() {
        // Even a wait of no length gives way, and it does not end while time is stopped.
        co_await Seconds{0};
        routineDiary += "rested ";
    }
    // A fade as screens write it: by a step and a short wait.
    Routine CoFade(double* ended) {
        co_await Seconds{0.5f};
        // The expected total is 1.5 s, not 0.8 s: after the first 0.5 s the thirty short waits
        // share one second, so each counts as 1/30 s although it asks for 0.01 s.
        for (int step = 0; step < 30; ++step) co_await Seconds{0.01f};
        *ended = Clock::Exact();
    }
    void OnFrame() override {
        // The flag is cleared as it is read, so the routine starts in one frame and not again.
        if (std::exchange(startsInFrame, false)) StartRoutine(&Worker::CoNextFrame);
    }
    Routine CoNextFrame() {
        routineDiary += "begun ";
        co_await NextFrame{};
        routineDiary += "next ";
    }
    bool startsInFrame = false;
    // The awaited routine belongs to the other component, whose end therefore matters to this one.
    Routine CoRuns(Ref<Worker> other) { co_await other->CoCount("other", 100); }
};

class Routines_ : public WorldTest {
protected:
    Routines_() { routineDiary.clear(); }
    std::string Read() { return std::exchange(routineDiary, {}); }
    Ref<Worker> worker = Object::Make("worker")->Add<Worker>();
};

TEST_F(Routines_, StepsOfAMovementTakeAsLongAtEveryFrameRate) {
    for (const double framesPerSecond : {4, 8, 30, 60, 144}) {
        SCOPED_TRACE(framesPerSecond);
        const double frame = 1 / framesPerSecond, begin = Clock::Exact();
        double ended = 0;
        worker->StartRoutine(&Worker::CoFade, &ended);
        while (Clock::Exact() < begin + 2) App::Frame(frame);
        // A wait can end no sooner than a frame does, so the error allowed is one frame: 0.25 s at
        // 4 frames a second.
        EXPECT_NEAR(ended - begin, 1.5, frame + 0.001);
    }
}

TEST_F(Routines_, RunAtOnceUpToTheirFirstWait) {
    worker->StartRoutine(&Worker::CoCount, "a", 2);
    worker->StartRoutine(&Worker::CoCount, "b", 1);
    // Both first parts run inside StartRoutine, before any frame.
    EXPECT_EQ(Read(), "a0 b0 ");
    App::Frame(0.02);
    EXPECT_EQ(Read(), "a1 bend ");
    EXPECT_TRUE(worker->RoutineRuns(&Worker::CoCount));
    worker->StopRoutine(&Worker::CoCount);
    EXPECT_FALSE(worker->RoutineRuns(&Worker::CoCount));
    worker->object->SetActive(false);
    // On a hidden object nothing is run, not even the part before the first wait, and the handle
    // is not running.
    EXPECT_FALSE(worker->StartRoutine(&Worker::CoCount, "c", 2).Running());
    App::Frame(0.02);
    EXPECT_EQ(Read(), "");
}

TEST_F(Routines_, RunOthersAsAPartOfThemselves) {
    const RoutineHandle outer = worker->StartRoutine(&Worker::CoOuter);
    EXPECT_EQ(Read(), "in n0 ");
    App::Frame(0.02);
    // All in one step, since a routine of 0 steps does not hold up the one that awaits it.
    EXPECT_EQ(Read(), "nend zend out ");
    EXPECT_FALSE(outer.Running());
    worker->StartRoutine(&Worker::CoOuter);
    // Stopping the outer routine ends the inner one it waits for as well.
    worker->StopRoutine(&Worker::CoOuter);
    Read();
    App::Frame(0.02);
    EXPECT_EQ(Read(), "");
}

TEST_F(Routines_, FinishTheStepInWhichTheyAreStopped) {
    auto held = std::make_shared<int>();
    worker->StartRoutine(&Worker::CoStopsItself, held);
    Frames(3);
    EXPECT_EQ(Read(), "finished finished finished ");
    worker->StopAllRoutines();
    // The routines held copies of this pointer; a count of 1 shows that the stopped ones have been
    // freed.
    EXPECT_EQ(held.use_count(), 1);

    worker->StartRoutine(&Worker::CoEnds, false);
    App::Frame(0.02);
    // Showing the object again does not revive a routine that ended when it was hidden.
    worker->object->SetActive(true);
    App::Frame(0.02);
    worker->StartRoutine(&Worker::CoEnds, true);
    App::Frame(0.02);
    App::Frame(0.02);
    EXPECT_EQ(Read(), "worker worker ");
}

TEST_F(Routines_, PassExceptionsToThoseWhoWait) {
    // The uncaught failure is logged once; the other is caught by the routine that awaited it and
    // leaves nothing in the log.
    ExpectExceptions(1);
    worker->StartRoutine(&Worker::CoFails, 2);
    worker->StartRoutine(&Worker::CoCatches);
    for (int i = 0; i < 4; ++i) App::Frame(0.02);
    EXPECT_EQ(Read(), "caught ");
    EXPECT_EQ(logged.size(), 1u);
}

TEST_F(Routines_, WaitForTimeAndConditions) {
    auto held = std::make_shared<int>(0);
    worker->StartRoutine(&Worker::CoWaits, held);
    Frames(2);
    // With time stopped, waits and calls of zero seconds stay pending too, which is why the diary
    // is still empty ten frames later.
    Clock::SetScale(0);
    worker->StartRoutine(&Worker::CoRests);
    worker->CallLater(0, [] { routineDiary += "called "; });
    Frames(10);
    Clock::SetScale(1);
    EXPECT_EQ(Read(), "");
    Frames(2);
    EXPECT_EQ(Read(), "seconds rested called ");
    *held = 1;
    App::Frame();
    EXPECT_EQ(Read(), "condition end ");
    EXPECT_EQ(held.use_count(), 1);
}

TEST_F(Routines_, WaitForTheNextFrameAlsoWhenTheyBeginWithinOne) {
    worker->startsInFrame = true;
    // The next frame is not the one in which the routine began, even though that frame is still
    // under way.
    Frames(1);
    EXPECT_EQ(Read(), "begun ");
    Frames(1);
    EXPECT_EQ(Read(), "next ");
}

TEST_F(Routines_, EndWithTheComponentWhoseWorkTheyAre) {
    ExpectExceptions(1);
    Ref<Worker> other = Object::Make("other")->Add<Worker>();
    const RoutineHandle routine = worker->StartRoutine(&Worker::CoRuns, other);
    // Ends the awaited routine from outside. The waiting one belongs to the living worker but ends
    // too, with one exception in the log.
    other->object->DestroyNow();
    Frames(2);
    EXPECT_FALSE(routine.Running());
    EXPECT_EQ(Read(), "other0 ");
    EXPECT_EQ(logged.size(), 1u);
}

TEST_F(Routines_, DelayedCallsComeThroughUnlessTheOwnerEnds) {
    Ref<Worker> other = Object::Make("other")->Add<Worker>();
    worker->CallLater(0.05f, [] { routineDiary += "late "; });
    // Both calls are due in the same frame, yet the first still cancels the second.
    worker->CallLater(0, [&] { routineDiary += "soon ", other->CancelCalls(); });
    other->CallLater(0, [] { routineDiary += "cancelled "; });
    // Hiding ends routines but not delayed calls; destroying the owner, further down, drops them.
    worker->object->SetActive(false);
    App::Frame();
    EXPECT_EQ(Read(), "soon ");
    Frames(2);
    EXPECT_EQ(Read(), "late ");
    worker->CallLater(0, [] { routineDiary += "never "; });
    worker->object->DestroyNow();
    Frames(2);
    EXPECT_EQ(Read(), "");
}

// What GCC 12 would free twice (Routine.h).
TEST(RoutineSources, NameWhatAwaitedRoutinesNeed) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(Assets::Folder().parent_path() / "src")) {
        const std::string source = file.is_regular_file() ? Files::Read(file.path()).value_or("") : "";
        for (size_t at = source.find("co_await "); at != source.npos; at = source.find("co_await ", at + 1)) {
            // Cuts out what stands between "co_await ", which is nine characters long, and the
            // next semicolon, such as CoCount("n", 1).
            const std::string awaited = source.substr(at + 9, source.find(';', at) - at - 9);
            const bool plainWait = awaited.starts_with("Seconds{") || awaited.ends_with("{}");
            // Braces and question marks are refused in an awaited expression, apart from plain
            // waits such as Seconds{0.1f} or NextFrame{}.
            EXPECT_TRUE(plainWait || awaited.find_first_of("{?") == awaited.npos) << file.path() << ": " << awaited;
        }
    }
}

TEST(Clock, ThirtyFramesMakeFiftySteps) {
    App::Open({.headless = true});
    class Counter : public Component {
    public:
        int steps = 0, frames = 0;
        bool stopsTime = false;
        void OnFixedStep() override {
            ++steps;
            if (stopsTime) Clock::SetScale(0);
        }
        void OnFrame() override { ++frames; }
    };
    Ref<Counter> counter = Object::Make("counter")->Add<Counter>();
    for (int i = 0; i < 300; ++i) App::Frame();
    // 300 frames are 10 s, which at 0.02 s a step make 500 steps.
    EXPECT_EQ(counter->steps, 500);
    Clock::SetScale(0);
    for (int i = 0; i < 30; ++i) App::Frame();
    EXPECT_EQ(counter->steps, 500);
    // Frames go on while time is stopped; steps do not.
    EXPECT_EQ(counter->frames, 330);
    EXPECT_NEAR(Clock::Now(), 10, 1e-4);
    Clock::SetScale(1);
    counter->stopsTime = true;
    // 0.1 s would hold five steps, but the first sets the scale to 0 and the remaining ones must
    // not run.
    App::Frame(0.1);
    EXPECT_EQ(counter->steps, 501);
    App::Close();
}

}  // namespace
