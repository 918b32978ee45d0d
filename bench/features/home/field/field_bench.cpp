#include <benchmark/benchmark.h>

#include "engine/task/waits.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/home/field/characters/field_character.h"
#include "features/home/field/guild_square.h"
#include "figures/data/motion.h"
#include "game/game.h"
#include "support/journey.h"

namespace home {
namespace {

engine::Task<> CrowdSquare(FieldGuildScene* square, size_t count) {
  co_await square->StartSceneAsync(guild::GuildUtils::OwnGuildId());
  const auto members = co_await FetchGuildMembers();
  for (size_t i = 0; i < count; ++i) {
    auto& spot = engine::SceneObject::Make("spot");
    spot.Transform().SetPosition({static_cast<float>(i % 10) - 4.5f, 0, static_cast<float>(i / 10) - 1});
    co_await SpawnCharacter(*square, {.parent = spot,
                                      .animation = figures::LoadMotion("Motions/Humanoid/chat"),
                                      .detail = members[i % members.size()]});
  }
}

// Measures characters with name plates on the field, without drawing.
void FrameOfAFieldWith30Avatars(benchmark::State& state) {
  support::Journey journey;
  game::StartAt(journey.loop, "settings");
  const auto crowding = CrowdSquare(&engine::Build<FieldGuildScene>(), 29);
  while (!crowding.IsDone()) journey.player.Wait(0.1);
  crowding.Get();
  for (auto _ : state) journey.loop.Step();
}
BENCHMARK(FrameOfAFieldWith30Avatars)->Iterations(1000)->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace home
