#include <benchmark/benchmark.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"

using namespace engine;

namespace {

class Moving : public Component {
 public:
  int frames = 0;

 protected:
  void Update() override { ++frames; }
};

class Part : public Component {
 public:
  Setting<float> width{this, "width", 1};
};

class View : public Component {
 public:
  RefList<Part> parts{this, "parts", 10};
  Ref<Part> title{this, "title", SameAs{"parts/0"}};
  Setting<std::string> text{this, "text", "none"};
};

void Frame(benchmark::State& state) {
  FrameLoop loop;
  for (int i = 0; i < state.range(0); ++i) SceneObject::Make("moving").Add<Moving>();
  loop.Step();
  for (auto _ : state) loop.Step(0.001);
}
BENCHMARK(Frame)->Arg(0)->Arg(10000)->Unit(benchmark::kMicrosecond);

// Creates and destroys a view with 11 components.
template <class Make>
void MakeViews(benchmark::State& state, const Make& make) {
  FrameLoop loop;
  const View& original = Build<View>();
  for (auto _ : state) {
    for (int i = 0; i < 100; ++i) make(original).Object().Destroy();
    loop.Step();
  }
  state.SetItemsProcessed(state.iterations() * 100);
}

void CopyView(benchmark::State& state) {
  MakeViews(state, [](const View& view) -> View& { return Instantiate(view); });
}
void BuildView(benchmark::State& state) {
  MakeViews(state, [](const View&) -> View& { return Build<View>(); });
}

}  // namespace

BENCHMARK(CopyView)->Unit(benchmark::kMicrosecond);
BENCHMARK(BuildView)->Unit(benchmark::kMicrosecond);
