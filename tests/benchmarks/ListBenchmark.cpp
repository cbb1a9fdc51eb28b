// What a long list costs a frame: chats never forget a line.
#include <benchmark/benchmark.h>

#include "cells/ScrollViewItem.h"
#include "engine/app/App.h"
#include "engine/basics/Format.h"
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
    // Starts at 1 because the template already holds the first line; the copies join it under the
    // same parent.
    for (int i = 1; i < state.range(0); ++i) Instantiate(line, line->Parent());
    // One frame before the loop takes the first layout of the new lines out of the measurement.
    App::Frame();
    Renderer::PaintForPicturesOnly(true);
    for (auto _ : state) App::Frame();
    state.counters["quads"] = Renderer::LastFrame().quads;
    Renderer::PaintForPicturesOnly(false);
    App::Close();
}
BENCHMARK(LongChat)->Arg(10)->Arg(1000)->Unit(benchmark::kMillisecond);

// Builds a page with the given number of rows and returns its scroll view. Callers that want to
// remove the page must destroy the root of the view's object, since the view is only a part of it.
static Ref<ScrollView> OpenLogbook(int rows) {
    Templates::Generate("Benchmark/Logbook", [](const std::string&) {
        return R"(<Object with="Canvas"><Page title="Logbook"><ScrollView inset="10"/></Page></Object>)";
    });
    const Ref<ScrollView> view = Instantiate("Benchmark/Logbook")->GetInChildren<ScrollView>();
    for (int row = 0; row < rows; ++row)
        Instantiate<ScrollViewItem>("Blocks/LogbookRow", view->content->object)
            ->SetMailBox("face-01", Concat("Mail ", row), Concat("A gift for day ", row), "", Concat(row, " min ago"));
    App::Frame();
    App::Frame();
    return view;
}

// Making the rows, and the first two frames.
static void OpenLongList(benchmark::State& state) {
    App::Open({.width = 1280, .height = 720, .offscreen = true});
    Renderer::PaintForPicturesOnly(true);
    // Opens and removes a list of one row first, so that whatever is loaded on first use does not
    // count towards the first round.
    OpenLogbook(1)->object->Root()->DestroyNow();
    for (auto _ : state) {
        const Ref<ScrollView> view = OpenLogbook(static_cast<int>(state.range(0)));
        // Removing the list and the frame after it are not timed. Without the removal, each round
        // would draw the lists of all earlier rounds as well.
        state.PauseTiming();
        view->object->Root()->DestroyNow();
        App::Frame();
        state.ResumeTiming();
    }
    Renderer::PaintForPicturesOnly(false);
    App::Close();
}
BENCHMARK(OpenLongList)->Arg(10)->Arg(500)->Unit(benchmark::kMillisecond);

// A frame while the list glides by a row.
static void ScrollLongList(benchmark::State& state) {
    App::Open({.width = 1280, .height = 720, .offscreen = true});
    Renderer::PaintForPicturesOnly(true);
    const int rows = static_cast<int>(state.range(0));
    const Ref<ScrollView> view = OpenLogbook(rows);
    for (int frame = 0; auto _ : state) {
        // The position is a share of the whole way: with 10 rows it goes 0, 0.1 and so on to 0.9,
        // then jumps back to 0. With 500 rows a step is 0.002.
        view->SetPosition({0, static_cast<float>(frame++ % rows) / static_cast<float>(rows)});
        App::Frame();
    }
    Renderer::PaintForPicturesOnly(false);
    App::Close();
}
BENCHMARK(ScrollLongList)->Arg(10)->Arg(500)->Unit(benchmark::kMillisecond);
