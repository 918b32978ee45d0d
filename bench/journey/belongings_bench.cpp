// Measures the main screens and a request for players who own 40, 400 and 4,000 pieces of equipment. The last lines
// show how the times grow: those of screens should stay the same, and that of a request should grow in proportion to
// the pieces.

#include <benchmark/benchmark.h>

#include <chrono>

#include "app/stored_data/stored_context.h"
#include "net/api/equipment_api.h"
#include "proto/nocontent.pb.h"
#include "proto/stored_data.pb.h"
#include "scene/navigation/transition.h"
#include "support/journey.h"

namespace {

constexpr uint64_t kFirstPiece = 1'000'000;

// Adds locked pieces, which no screen offers to spend.
void GiveEquipment(proto::StoredData& player, int64_t pieces) {
  auto& owned = *player.mutable_equipment()->mutable_list();
  puser::Equipment piece = owned.begin()->second;
  piece.set_is_protected(1);
  for (uint64_t id = kFirstPiece; std::cmp_less(owned.size(), pieces); ++id) {
    piece.set_id(id);
    owned[id] = piece;
  }
  player.mutable_player()->set_character_slots(5000);
  player.mutable_player()->set_accessory_slots(5000);
}

template <class Awaitable>
void Await(support::Journey& journey, Awaitable awaitable) {
  const auto task = [](Awaitable awaited) -> engine::Task<> { co_await awaited; }(std::move(awaitable));
  journey.player.WaitUntil([&] { return task.IsDone(); });
  task.Get();
}

void ForEachSize(benchmark::internal::Benchmark* test) {
  for (const int64_t pieces : {40, 400, 4000}) test->Arg(pieces);
}

void OpensTheMainScreens(benchmark::State& state) {
  support::Journey journey;
  GiveEquipment(journey.world.Player().Get<proto::StoredData>(), state.range(0));
  game::LogIn(journey.loop);
  for (auto _ : state) {
    for (const char* scene : {"character_top", "character_deck", "blacksmith", "shop", "gacha_top", "mission"}) {
      scene::Transition::Jump(scene);
      journey.player.Settle();
    }
  }
  state.SetComplexityN(state.range(0));
}
BENCHMARK(OpensTheMainScreens)->Apply(ForEachSize)->Iterations(1)->Unit(benchmark::kMillisecond)->Complexity();

// Measures the world's part of a request, during which all other requests wait.
void AnswersAChangedRequest(benchmark::State& state) {
  using Clock = std::chrono::steady_clock;
  support::Journey journey;
  GiveEquipment(journey.world.Player().Get<proto::StoredData>(), state.range(0));
  game::LogIn(journey.loop);
  const uint64_t piece = app::StoredContext::Instance().Get<proto::StoredEquipment>().begin()->first;
  Clock::duration answering{};
  journey.others.Clear();
  journey.others << journey.loop.Every(engine::Phase::EndOfFrame, [&] {
    const auto start = Clock::now();
    journey.MoveOthers();
    answering += Clock::now() - start;
  });
  for (auto _ : state) {
    answering = {};
    Await(journey, net::EquipmentApi::Unlock(piece));
    Await(journey, net::EquipmentApi::Lock(piece));
    state.SetIterationTime(std::chrono::duration<double>(answering).count() / 2);
  }
  state.SetComplexityN(state.range(0));
}
BENCHMARK(AnswersAChangedRequest)
    ->Apply(ForEachSize)
    ->Iterations(5)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Complexity();

}  // namespace
