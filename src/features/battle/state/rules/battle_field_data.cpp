/*
 * Holds the teams and waves of a battle and guards access to them. The constructor rejects
 * unusable input, so later code can rely on at least two teams, at least one wave and an existing
 * ally team. Wave numbers start at 1, but team numbers index the vector from 0. GetWave and
 * GetTeam throw for a bad number, while the Find functions return null.
 */
#include "features/battle/state/rules/battle_field_data.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "realtime/messages/battle_enter_response.h"

namespace battle {

using engine::Format;

BattleFieldData::BattleFieldData(std::vector<TeamData> allTeams, StageData stage, std::vector<WaveData> allWaves,
                                 int startWave, int teamNumber)
    : teams(std::move(allTeams)),
      stage(std::move(stage)),
      waves(std::move(allWaves)),
      allyTeamNumber(teamNumber),
      currentWaveNumber(startWave) {
  if (teams.size() < 2) throw engine::ArgumentError("Team is null or short.", "teams");
  if (waves.empty()) throw engine::ArgumentError("Wave is null or empty.", "waves");
  // With 3 waves, a start at 3 passes and a start at 4 throws.
  if (startWave > TotalWaveNumber()) {
    throw engine::ArgumentOutOfRange(Format("Start wave is out of range {0}/{1}.", startWave, waves.size()),
                                     "startWave");
  }
  GetTeam(teamNumber);  // throws if the team doesn't exist
}

std::unique_ptr<BattleFieldData> BattleFieldData::Create(const realtime::messages::BattleEnterResponse& response,
                                                         StageData stage, int teamNumber) {
  std::vector<WaveData> waves;
  for (const auto& wave : response.waves) {
    // waves.size() is the count so far, so the first wave gets index 0 and the second gets 1.
    // `stage` is still needed here and may be moved only after the loop.
    waves.push_back(
        WaveData::Create(stage, waves.size(), static_cast<uint32_t>(wave.waveId), static_cast<uint32_t>(wave.subId)));
  }
  return std::make_unique<BattleFieldData>(TeamData::Create(), std::move(stage), std::move(waves), response.startWave,
                                           teamNumber);
}

rx::Observable<bool> BattleFieldData::ObserveInBattle() const {
  return ObserveBattleStatus().Select([](BattleStatus value) { return value == BattleStatus::Battle; });
}

const WaveData& BattleFieldData::GetWave(int wave) const {
  // Wave 1 is element 0. Wave 0 fails the test and throws.
  if (wave >= 1 && wave <= TotalWaveNumber()) return waves[static_cast<size_t>(wave - 1)];
  throw engine::ArgumentOutOfRange(Format("Wave is out of range {0}/{1}.", wave, waves.size()), "wave");
}

void BattleFieldData::AdvanceWave(uint8_t wave) {
  // Checked before the assignment, so a rejected number leaves the current wave as it was and
  // notifies nobody.
  if (wave > TotalWaveNumber())
    throw engine::ArgumentError(Format("Invalid wave {0}/{1}.", wave, waves.size()), "wave");
  currentWaveNumber = wave;
}

void BattleFieldData::KeepWavesWithin(int areaCount) {
  for (WaveData& wave : waves) {
    if (wave.positionNo < areaCount) continue;
    engine::LogWarning(Format("The stage has no battle area {0} for wave {1}.", wave.positionNo, wave.id));
    // With 3 areas, position 5 becomes 2. With 0 areas, the -1 is raised to 0, so the position
    // never becomes negative.
    wave.positionNo = std::max(areaCount - 1, 0);
  }
}

TeamData& BattleFieldData::GetTeam(int number) {
  if (number >= 0 && number < std::ssize(teams)) return teams[static_cast<size_t>(number)];
  throw engine::ArgumentOutOfRange(Format("{0}/{1}.", number, teams.size()), "team");
}

bool BattleFieldData::HasAllyTeamFallen() const {
  // Indexes without a check because the constructor has validated the number. A team without decks
  // counts as fallen, since all_of is true for an empty range.
  return std::ranges::all_of(teams[static_cast<size_t>(allyTeamNumber)].Decks(), &BattleDeckData::IsAllDead);
}

DeckPtr BattleFieldData::FindDeck(int16_t id) const {
  // The team number is derived from the id, so it needs the range check before it can index the
  // vector.
  const int number = TeamData::IdToTeamNo(id);
  return number >= 0 && number < std::ssize(teams) ? teams[static_cast<size_t>(number)].Find(id) : nullptr;
}

CharacterPtr BattleFieldData::FindCharacter(int16_t id, uint8_t index) const {
  const auto deck = FindDeck(id);
  return deck ? deck->TryFindCharacter(index) : nullptr;
}

}  // namespace battle
