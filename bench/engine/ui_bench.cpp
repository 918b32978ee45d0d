// Measures a busy screen with 200 rows of five widgets.

#include <benchmark/benchmark.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

class Row : public Component {
 public:
  Ref<Button> choose{this, "choose"};
  Ref<Image> icon{this, "icon"};
  Ref<Text> name{this, "name"}, count{this, "count"}, price{this, "price"};
};

class Dialog : public Component {
 public:
  Ref<Text> name{this, "name"}, count{this, "count"};
  Ref<Button> cancel{this, "cancel"}, choose{this, "choose"};
};

SceneObject& MakeScreen() {
  SceneObject& list = SceneObject::Make("list");
  RectTransform::Of(list).Fill();
  list.Add<Box>();
  const Row& row = Build<Row>(&list);
  for (int i = 1; i < 200; ++i) Instantiate(row, &list);
  return list;
}

void CopyRow(benchmark::State& state) {
  FrameLoop loop;
  const Row& row = Build<Row>();
  for (auto _ : state) {
    Instantiate(row).Object().Destroy();
    loop.Step();
  }
}
BENCHMARK(CopyRow);

void BuildDialog(benchmark::State& state) {
  FrameLoop loop;
  const BuildOptions options{.layout = Layout::Parse(R"({
    "@style": "panel",
    "@column": [
      { "term": "Title", "@style": "dialogTitle" },
      { "@justify": "Center", "@gap": "medium", "@row": [
        { "glyph": "armor", "@style": "icon", "color": "muted" },
        { "@gap": "tiny", "@column": [ { "@part": "name", "@style": "title" }, { "@part": "count", "@style": "number" } ] }
      ] },
      { "@style": "row", "@row": [ { "term": "Price", "@grow": 1 }, { "glyph": "amulet", "@style": "iconSmall" } ] },
      { "@style": "dialogButtons", "@row": [
        { "@part": "cancel", "@style": "button", "term": "Cancel" },
        { "@part": "choose", "@style": "primary", "term": "Choose" }
      ] }
    ]
  })")};
  for (auto _ : state) {
    Build<Dialog>(options).Object().Destroy();
    loop.Step();
  }
}
BENCHMARK(BuildDialog)->Unit(benchmark::kMicrosecond);

void FindWhatIsTouched(benchmark::State& state) {
  FrameLoop loop;
  MakeScreen();
  loop.Step();
  for (auto _ : state) benchmark::DoNotOptimize(HitTest({1, 1}));
}
BENCHMARK(FindWhatIsTouched)->Unit(benchmark::kMicrosecond);

void ArrangeAndBuildMeshes(benchmark::State& state) {
  FrameLoop loop;
  SceneObject& list = MakeScreen();
  for (auto _ : state) {
    LayoutNow(list);
    for (Graphic* const graphic : DrawingOrder()) {
      graphic->SetVerticesDirty();
      benchmark::DoNotOptimize(graphic->Mesh().data());
    }
  }
}
BENCHMARK(ArrangeAndBuildMeshes)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
