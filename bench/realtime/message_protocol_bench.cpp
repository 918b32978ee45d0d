#include <benchmark/benchmark.h>

#include "realtime/events/message_protocol.h"
#include "realtime/messages/battle_enter_response.h"

namespace realtime {

using namespace messages;

// The largest battle: four players against the enemies of six waves.
BattleEnterResponse FullBattle() {
  CharacterResponse character{.name = "Somebody", .activeSkills = std::vector<ActiveSkill>(5)};
  character.avatar.equipmentIds.resize(6);
  const DeckResponse deck{.characters = {3, character}, .potions = std::vector<Potion>(10)};
  BattleEnterResponse battle;
  battle.waves.resize(6);
  battle.teams = {{4, deck}, {6, deck}, {}};
  return battle;
}

void EncodeAndDecodeBattleEntry(benchmark::State& state) {
  const auto battle = FullBattle();
  for (auto _ : state) benchmark::DoNotOptimize(Deserialize<BattleEnterResponse>(Serialize(battle)));
}
BENCHMARK(EncodeAndDecodeBattleEntry)->Unit(benchmark::kMicrosecond);

}  // namespace realtime
