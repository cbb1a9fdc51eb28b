// A frame full of text: a thousand labels, of which a hundred change.
#include <benchmark/benchmark.h>

#include "engine/drawing/DrawState.h"
#include "engine/objects/World.h"
#include "engine/widgets/Label.h"

static void DrawLabels(benchmark::State& state) {
    std::vector<Label*> labels;
    for (int i = 0; i < 1000; ++i) {
        const Ref<Object> object = Object::Make("Label");
        object->Add<Rect>()->size = Vec2(120, 30);
        labels.push_back(object->Add<Label>().Get());
        labels.back()->text = "Gun turret " + std::to_string(i);
        // Ten columns 128 apart and a hundred rows 7 apart, so that all labels start within the
        // 1280 by 720 picture.
        object->SetLocalPosition(Vec3(i % 10 * 128, i / 10 * 7, 0));
    }
    DrawList list;
    int count = 0;
    for (auto _ : state) {
        // Changes every tenth label. The count goes on rising from frame to frame, so each new
        // text is one that has not been shown before and cannot be reused from an earlier frame.
        for (int i = 0; i < 100; ++i) labels[i * 10]->text = std::to_string(18420 + ++count) + " / 42,960";
        list.Raw().Begin(Vec2(1280, 720));
        for (Label* label : labels) label->Draw(list, label->object->WorldMatrix(), 1);
    }
    World::Clear();
}
BENCHMARK(DrawLabels)->Unit(benchmark::kMillisecond);
