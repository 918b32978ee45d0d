#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/device/services.h"
#include "engine/drawing/painter.h"
#include "engine/drawing/picture.h"
#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/battle/hud/battle_ui_view.h"
#include "support/battle_entry.h"
#include "world/referee/battles.h"

namespace battle {
namespace {

// Measures a full party against eight enemies, including the referee's work.
void FrameOfTheLargestBattle(benchmark::State& state, bool draws) {
  constexpr int32_t kLargestStage = 2900002;
  support::Journey journey;
  engine::AppServices().screen.SetDisplay({1280, 720});
  game::StartAt(journey.loop, "field_normal");
  journey.world.Battles().isFrozen = true;
  support::OpenBattle(journey, kLargestStage);
  support::WaitForWave(journey, 1);
  for (size_t party = 2; party <= 4; ++party) {
    journey.world.Battles().AddGuest();
    journey.player.WaitUntil([party] { return support::RunningBattle()->Parts().Allies().size() == party; });
  }
  journey.world.Battles().isFrozen = false;
  if (draws) engine::CaptureScreen();  // uploads, and compiles shaders
  for (auto _ : state) {
    journey.loop.Step();
    if (!draws) continue;
    engine::Painter& painter = engine::Painter::Current();
    painter.Submit(painter.BuildScreen(1280, 720));
    painter.Finish();
  }
  state.counters["enemies left"] = static_cast<double>(support::RunningBattle()->Parts().Enemies().size());
}
BENCHMARK_CAPTURE(FrameOfTheLargestBattle, Logic, false)->Iterations(400)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(FrameOfTheLargestBattle, Drawn, true)->Iterations(400)->Unit(benchmark::kMillisecond)->UseRealTime();

// Measures the main thread's work in a frame of the loading screen.
void MakeScreen(benchmark::State& state) {
  support::Journey journey;
  game::StartAt(journey.loop, "field_normal");
  for (auto _ : state) {
    BattleUIView& view = engine::Build<BattleUIView>();
    journey.loop.Step();
    state.PauseTiming();
    view.Object().Destroy();
    journey.loop.Step();
    state.ResumeTiming();
  }
}
BENCHMARK(MakeScreen)->Unit(benchmark::kMillisecond);

// What the frames of a fight cost. Those in which the client only waits for a server, with next to no game time, are
// left out.
class FightClock {
 public:
  explicit FightClock(engine::FrameLoop& loop) {
    subscriptions << loop.Every(engine::Phase::Input, [this] { frameStart = Now(); });
    subscriptions << loop.Every(engine::Phase::EndOfFrame, [this, &loop] {
      constexpr double kShortestStep = 1. / 120;
      if (!isRunning || loop.Time().delta < kShortestStep) return;
      busy += Now() - frameStart;
      game += loop.Time().delta;
    });
  }

  bool isRunning = false;
  double busy = 0, game = 0;

 private:
  static double Now() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
  }

  double frameStart = 0;
  rx::CompositeDisposable subscriptions;
};

// Three waves, from the complete stage to the result. "speed" is game time over the time that it takes; "objects"
// and "bytes" are what a battle with its entry and its result leaves behind.
void WholeBattles(benchmark::State& state) {
  support::Journey journey;
  FightClock clock(journey.loop);
  const auto waitFor = [&journey](const char* scene) {
    journey.player.WaitUntil([scene] { return engine::Scenes::Active() == scene; }, scene);
  };
  const auto fight = [&] {
    journey.world.Battles().ForceWin();
    support::OpenBattle(journey);
    clock.isRunning = true;  // a won wave may be over within a frame, so none is waited for
    waitFor("battle_result");
    clock.isRunning = false;
    waitFor("field_normal");
    journey.player.Settle();
    journey.world.Server().ForgetCalls();
  };
  const auto objects = [] { return static_cast<double>(engine::SceneWorld::Current().roots.size()); };
  const auto bytes = [] { return static_cast<double>(mallinfo2().uordblks); };
  game::StartAt(journey.loop, "field_normal");
  for (int warmUp = 0; warmUp < 5; ++warmUp) fight();

  const double objectsBefore = objects(), bytesBefore = bytes();
  clock.busy = clock.game = 0;
  for (auto _ : state) {
    const double before = clock.busy;
    fight();
    state.SetIterationTime(clock.busy - before);
  }
  state.counters["speed"] = clock.game / clock.busy;
  state.counters["objects"] = {objects() - objectsBefore, benchmark::Counter::kAvgIterations};
  state.counters["bytes"] = {bytes() - bytesBefore, benchmark::Counter::kAvgIterations};
}
BENCHMARK(WholeBattles)->Iterations(50)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
}  // namespace battle
