#include <benchmark/benchmark.h>

#include "engine/tween/tween.h"

namespace engine {

// Measures a frame with many running tweens that fade, move and loop.
void RunTweens(benchmark::State& state) {
  FrameLoop loop;
  std::vector<float> values(static_cast<size_t>(state.range(0)));
  for (size_t i = 0; i < values.size(); ++i) {
    Tween::FromTo(0.f, 1.f, 0.3 + 0.001 * static_cast<double>(i), [&value = values[i]](float v) { value = v; })
        .SetEase(static_cast<Ease>(i % kEases))
        .SetLoops(Tween::kEndless, LoopKind::Yoyo)
        .Play();
  }
  for (auto _ : state) loop.Step();
}
BENCHMARK(RunTweens)->Arg(2000)->Unit(benchmark::kMicrosecond);

}  // namespace engine
