#include <benchmark/benchmark.h>

#include "assets/spawning_pool.h"
#include "figures/avatars/avatar_creator.h"
#include "figures/avatars/avatar_equipment.h"
#include "figures/effects/effect.h"
#include "figures/sample_figures.h"

namespace figures {
namespace {

struct Stage : SampleFigures {
  Stage() { Effect::Instance().LoadRequestBattleCommon(); }
  void TestBody() override {}
};

// Measures composing a prefab from loaded parts by merging their meshes. Workers paint the atlas.
void ComposeAvatar(benchmark::State& state) {
  Stage stage;
  const AvatarCreateData knight = AvatarEquipment::CreateFromMasterEquipment({.front = 1});
  const auto parts = LoadAvatarParts(knight);
  stage.Succeeds(parts);
  for (auto _ : state) {
    benchmark::DoNotOptimize(AvatarCreator::Build(parts.Get(), {}));
    stage.loop.Step();
  }
}
BENCHMARK(ComposeAvatar)->Unit(benchmark::kMillisecond);

// Measures one frame in which each character attacks every two seconds, at different times.
void ThirtyCharactersPlayTimelines(benchmark::State& state) {
  Stage stage;
  std::vector<std::unique_ptr<SampleCharacter>> characters;
  for (int i = 0; i < 30; ++i) {
    characters.push_back(stage.Spawn(*CharacterComposerFactory::Create(CharacterType::Avatar, 1)));
    characters.back()->machine->ChangeStateForce("Idle");
  }
  size_t frame = 0;
  for (auto _ : state) {
    if (++frame % 4 == 0) characters[frame / 4 % characters.size()]->machine->ChangeStateForce("250100130");
    stage.loop.Step();
  }
}
BENCHMARK(ThirtyCharactersPlayTimelines)->Unit(benchmark::kMillisecond);

// The counter "copies" must not depend on the number of iterations.
void AThousandEffects(benchmark::State& state) {
  Stage stage;
  for (auto _ : state) {
    for (int i = 0; i < 1000; ++i) {
      Effect::Instance().Play("400000001", {.trigger = 1});
      stage.loop.Step();
    }
  }
  state.counters["copies"] = assets::SpawningPool::Scene().CacheCount() + assets::SpawningPool::Scene().ActiveCount();
}
BENCHMARK(AThousandEffects)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace figures
