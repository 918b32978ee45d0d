// Measures scrolling a list of 10,000 items with a filter and a selection.

#include <benchmark/benchmark.h>

#include "engine/scene/build.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "ui/lists/dynamic_scroll_selector.h"

namespace ui {
namespace {

// Times a frame of scrolling through a list that has both a filter and a selection. The list is
// filled, filtered and selected before the timed loop, and three frames are stepped so that this
// setup stays out of the measurement. Each iteration then moves the content and steps the loop
// once.
struct SelectableRow : engine::Component {
  engine::Toggle& SelectionToggle() { return *toggle; }
  engine::Ref<engine::Toggle> toggle{this, "toggle"};
  engine::Ref<engine::Text> name{this, "name"};
};

struct SelectableRows : DynamicScrollSelector<SelectableRow, int> {
  rx::Disposable MakeRelation(SelectableRow& row, const int& number) override {
    row.name->SetText("Item " + std::to_string(number));
    return {};
  }
};

void ScrollAFilteredSelection(benchmark::State& state) {
  engine::FrameLoop loop;
  auto& list = engine::Build<SelectableRows>();
  for (int number = 0; number < 10'000; ++number) list.Add()->Connect(number);
  // Drops the multiples of 3, which are 3,334 of the numbers from 0 to 9,999, so 6,666 pass.
  list.SetFilter([](int number) { return number % 3 != 0; });
  list.SelectAll();
  for (int frame = 0; frame < 3; ++frame) loop.Step();
  engine::RectTransform& content = *engine::Part<ScrollView>(list, "scrollView").Area().Content();
  for (auto _ : state) {
    // The remainder brings the offset back towards the top, so any number of iterations stays
    // within the content.
    content.SetAnchoredPosition({0, std::fmod(content.AnchoredPosition().y + 30, content.Size().y - 1080)});
    loop.Step();
  }
}
BENCHMARK(ScrollAFilteredSelection)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace ui
