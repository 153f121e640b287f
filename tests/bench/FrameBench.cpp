/*
 * Times one frame of a crowded interface made of scrolling lists, in which half of the rows also
 * have a repeating tween and a waiting task. All of it is built before the loop and shut down
 * after it, so that other benchmarks start without it. The figure allows a tenth of a frame's
 * time.
 */
#include "engine/Engine.h"
#include "engine/anim/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SizeFitter.h"
#include "tests/bench/Figures.h"
#include "tests/support/Frames.h"

namespace {

// Together they make 400 rows with 2,000 widgets, 200 tweens and 200 tasks.
constexpr int Lists = 10;
constexpr int RowsPerList = 40; // of five widgets each

template <class Widget>
Ref<Widget> AddWidget(const Ref<GameObject>& parent, Vector2 size) {
    const Ref<GameObject> object = GameObject::Create("Widget", parent);
    object->GetTransform()->SetSize(size);
    return object->AddComponent<Widget>();
}

Task WaitLong() {
    // Far longer than the benchmark runs, so the number of waiting tasks stays the same in every
    // measured frame.
    co_await Seconds(1e9f);
}

/// A button that lays out an icon, two labels and a badge. Every other one has a tween and a waiting task.
void AddRow(const Ref<GameObject>& content, int index) {
    const Ref<GameObject> row = AddWidget<Image>(content, {400, 60})->GetGameObject();
    const auto button = row->AddComponent<Button>();
    row->AddComponent<HorizontalLayout>()->ChildWidth = ChildSize::Measured;
    const auto icon = AddWidget<Image>(row, {50, 50});
    AddWidget<Label>(row, {200, 50})->SetText(fmt::format("Row {}", index));
    AddWidget<Label>(row, {100, 50})->SetText("x 1,200");
    AddWidget<Image>(row, {20, 20});
    // Rows 0, 2, 4 and so on go further, which makes 20 in each list.
    if (index % 2 != 0) return;

    Tween::Scale(icon->GetTransform(), {2, 2, 1}, 0.5f).WithRepeat(Repeat::BackAndForth);
    button->Start(WaitLong());
}

void BusyFrame(benchmark::State& state) {
    const Ref<GameObject> canvas = GameObject::Create("Canvas")->AddComponent<Canvas>()->GetGameObject();
    for (int list = 0; list < Lists; ++list) {
        const auto view = AddWidget<ScrollView>(canvas, {400, 600});
        // Starts without height; the fitter below gives it the height of its rows.
        view->Content = AddWidget<VerticalLayout>(view->GetGameObject(), {400, 0})->GetGameObject();
        view->Content->AddComponent<SizeFitter>()->FitsHeight = true;
        for (int row = 0; row < RowsPerList; ++row) AddRow(view->Content, row);
    }
    // The first layout of so many new widgets must not count towards an ordinary frame.
    StepFrames(2);

    for (auto _ : state) StepFrames();
    Engine::Shutdown();
}
BENCHMARK(BusyFrame)->Unit(benchmark::kMicrosecond);

const Figure figure = Figure::Within("BusyFrame", FrameSeconds / 10);

} // namespace
