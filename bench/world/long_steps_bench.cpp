// The longest steps of the world, which hold up all requests.

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "proto/stored_data.pb.h"
#include "support/sample_ids.h"
#include "world/game_world.h"
#include "world/referee/background_runs.h"

namespace world {
namespace {

double StepMilliseconds(GameWorld& world) {
  const auto start = std::chrono::steady_clock::now();
  world.Step(0);
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

void BackgroundRunAfterANight(benchmark::State& state) {
  constexpr uint32_t kBattles = 450;
  constexpr int64_t kNight = 8 * 3600;
  double& longest = state.counters["longest_step_ms"].value;
  for ([[maybe_unused]] const auto& turn : state) {
    GameWorld world({});
    auto& player = world.AddPlayer(Database::kFirstAccount);
    world.Edit(Database::kFirstAccount, [](Request& request) {
      BeginBackgroundRun(request, {.room = "run", .stageId = sample::kFirstBattle, .count = kBattles});
    });
    world.SetUnixNow(world.UnixNow() + kNight);
    while (player.Get<proto::StoredData>().background_battle().total() < kBattles)
      longest = std::max(longest, StepMilliseconds(world));
  }
}
BENCHMARK(BackgroundRunAfterANight)->Unit(benchmark::kSecond)->Iterations(1);

void ChangeOfRound(benchmark::State& state) {
  constexpr int64_t kSeason = 28 * 24 * 3600;
  GameWorld world({.followsCalendar = true});
  for ([[maybe_unused]] const auto& turn : state) {
    world.SetUnixNow(world.UnixNow() + kSeason);
    world.Step(0);
  }
}
BENCHMARK(ChangeOfRound)->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
}  // namespace world
