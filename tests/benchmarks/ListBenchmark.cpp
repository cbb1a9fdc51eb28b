// What a long list costs a frame: chats never forget a line.
#include <benchmark/benchmark.h>

#include "engine/app/App.h"
#include "engine/drawing/Renderer.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Widgets.h"

static void LongChat(benchmark::State& state) {
    App::Open({.width = 1280, .height = 720, .offscreen = true});
    Templates::Generate("Benchmark/Chat", [](const std::string&) {
        return R"(<Object with="Canvas"><Page title="Chat"><ScrollView inset="10">
            <Object name="line" with="ColumnLayout Fitter" size="600 40" stretch="true">
                <Label name="who" size="600 24" style="name" text="Captain"/>
                <Label name="says" with="Fitter" size="600 24" text="The shields are holding, but the relays run hot: build a second one before the next jump."/>
            </Object></ScrollView></Page></Object>)";
    });
    const Ref<Object> canvas = Instantiate("Benchmark/Chat");
    const Ref<Object> line = canvas->FindByName("line");
    for (int i = 1; i < state.range(0); ++i) Instantiate(line, line->Parent());
    App::Frame();
    Renderer::PaintForPicturesOnly(true);
    for (auto _ : state) App::Frame();
    state.counters["quads"] = Renderer::LastFrame().quads;
    Renderer::PaintForPicturesOnly(false);
    App::Close();
}
BENCHMARK(LongChat)->Arg(10)->Arg(1000)->Unit(benchmark::kMillisecond);
