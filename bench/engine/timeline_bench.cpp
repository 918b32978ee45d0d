#include <benchmark/benchmark.h>

#include "engine/loop/frame_loop.h"
#include "engine/timeline/timeline_player.h"

namespace engine {
namespace {

struct Move : ClipBehaviour {
  Weak<SceneObject> model;
  void Created(TimelinePlayer& player) override { model = player.Object(); }
  void Frame(const ClipMoment& moment) override {
    model->Transform().SetLocalPosition({0, 0, static_cast<float>(moment.time)});
  }
};

}  // namespace

// Measures a frame with a crowd in which each character plays its own timeline.
void RunTimelines(benchmark::State& state) {
  FrameLoop loop;
  const auto action = std::make_shared<Timeline>(Timeline{.name = "Run", .duration = 1, .loops = true});
  for (int i = 0; i < 8; ++i) {
    TimelineTrack track{.name = "track"};
    for (int j = 0; j < 4; ++j) track.clips.push_back(MakeClip(0.25 * j, 0.4, Move()));
    action->tracks.push_back(std::make_shared<TimelineTrack>(track));
  }
  for (int64_t i = 0; i < state.range(0); ++i) SceneObject::Make("character").Add<TimelinePlayer>().Play(action);
  for (auto _ : state) loop.Step();
}
BENCHMARK(RunTimelines)->Arg(100)->Unit(benchmark::kMicrosecond);

}  // namespace engine
