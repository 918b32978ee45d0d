// Measures scrolling a list of 10,000 rows.

#include "ui/lists/scroll_view.h"

#include <benchmark/benchmark.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"

namespace ui {
namespace {

// Times two ways of moving through a list: scrolling by 30 units with a frame after each move, and
// jumping between the last index and the first without stepping a frame. Both build the list,
// choose Row as its cell and set the count before the timed loop, so the setup isn't measured.
constexpr int kRows = 10'000;

struct Row : engine::Component {
  engine::Ref<engine::Button> choose{this, "choose"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> name{this, "name"}, level{this, "level"}, price{this, "price"};
};

void ScrollAFrame(benchmark::State& state) {
  engine::FrameLoop loop;
  auto& list = engine::Build<VerticalScrollView>();
  list.UseCells<Row>();
  list.ResetList(kRows, [](engine::SceneObject& cell, int index) {
    cell.Get<Row>()->name->SetText("Player " + std::to_string(index));
  });
  engine::RectTransform& content = *list.Area().Content();
  const float end = content.Size().y - 1080;
  float position = 0;
  for (auto _ : state) {
    // Starts again at 0 when the next move would reach the end. With an end of 100 the positions
    // run 30, 60, 90, 0.
    position = position + 30 < end ? position + 30 : 0;
    content.SetAnchoredPosition({0, position});
    loop.Step();
  }
  // Reports the children left after the run, which shows how many cells serve the 10,000 rows.
  state.counters["cells"] = static_cast<double>(content.Object().ChildCount());
}
BENCHMARK(ScrollAFrame)->Unit(benchmark::kMicrosecond);

void JumpToTheEndAndBack(benchmark::State& state) {
  engine::FrameLoop loop;
  auto& list = engine::Build<VerticalScrollView>();
  list.UseCells<Row>();
  list.ResetList(kRows, {});
  for (auto _ : state) {
    // The two jumps make one iteration, so the time is that of a pair, and each iteration starts
    // from index 0 again.
    list.MoveToTargetIndex(kRows - 1);
    list.MoveToTargetIndex(0);
  }
}
BENCHMARK(JumpToTheEndAndBack)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace ui
