// What copies of templates and pooled objects cost.
#include <benchmark/benchmark.h>

#include "engine/app/App.h"
#include "engine/drawing/Renderer.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/Clips.h"
#include "engine/templates/Templates.h"

namespace {

class Row : public Component {
public:
    Ref<Row> name, price;
    std::string text;
    float weight = 1;
    int level = 0;
    FIELDS(name, price, text, weight, level)
};

// 20 objects, each with a Rect and another component.
std::string RowXml(const std::string&) {
    std::string xml = "<Row size='400 80'>";
    for (int i = 0; i < 17; ++i) xml += "<Row name='cell' at='10 0' text='Iron' level='3' Row.name='' price=''/>";
    return xml + "<Row name='name' Row.name='' price=''/><Row name='price' Row.name='' price=''/></Row>";
}

// One iteration makes 1000 copies of 20 objects, so the time reported is that of 20,000 objects.
void CopyTemplates(benchmark::State& state) {
    App::Open({.headless = true});
    Templates::Generate("Benchmark/Row", RowXml);
    const Ref<Object> list = Object::Make("list");
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) benchmark::DoNotOptimize(*Instantiate("Benchmark/Row", list));
        // Clearing up is not timed. Without it the list would grow by 1000 rows an iteration, and
        // later iterations would work beside more objects than earlier ones.
        state.PauseTiming();
        list->DestroyChildrenNow();
        App::Frame();
        state.ResumeTiming();
    }
    App::Close();
}
BENCHMARK(CopyTemplates)->Unit(benchmark::kMillisecond);

// The two overrides are empty and the routine only waits for the next step, so a missile costs
// what it takes to call and resume it.
class Missile : public Component {
public:
    Routine CoFly() {
        while (true) co_await FixedStep{};
    }
    void OnEnable() override { StartRoutine(&Missile::CoFly); }
    void OnFixedStep() override {}
    void OnFrame() override {}
};

// A frame with 20 missiles on their way, and so many in the pool that have flown.
void FrameWithPool(benchmark::State& state) {
    App::Open({.offscreen = true});
    Renderer::PaintForPicturesOnly(true);
    ClipFiles::Generate("Benchmark", [](const std::string&) {
        return R"(<Clip name="fly" loop="true"><Track property="turn">0 0, 1 360</Track></Clip>)";
    });
    // The first 20 stay active; the rest start their clip and are then switched off. An argument
    // of 5000 makes 5020 missiles, an argument of 0 only the 20, and the difference between the
    // two results is the price of the pool.
    for (int i = 0; i < state.range(0) + 20; ++i) {
        const Ref<Object> missile = Object::Make("missile");
        missile->Add<Missile>();
        const Ref<ClipPlayer> player = missile->Add<ClipPlayer>();
        player->clips = "Benchmark";
        player->Play("fly");
        if (i >= 20) missile->SetActive(false);
    }
    for (auto _ : state) App::Frame();
    Renderer::PaintForPicturesOnly(false);
    App::Close();
}
BENCHMARK(FrameWithPool)->Arg(0)->Arg(5000);

}  // namespace

// An explicit instantiation has to stand in a namespace that encloses its template, so it cannot
// move into the unnamed one above.
template struct Registered<Row>;
