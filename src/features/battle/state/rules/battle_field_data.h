// The state of a battle: its teams, stage, waves, status and clocks. It has the values that the server reports.

#pragma once

#include <memory>
#include <vector>

#include "features/battle/state/rules/stage/stage_data.h"
#include "features/battle/state/rules/stage/wave_data.h"
#include "features/battle/state/rules/team_data.h"

namespace realtime::messages {
struct BattleEnterResponse;
}

namespace battle {

enum class BattleStatus { Initialize, Battle, BattleEndWait, MoveWave, Exit };

// The steps for which a player who joins midway is waiting.
struct BattleMidwayStatus {
  bool isMidwayReadyWaiting = false;
  bool isMidwayStartWaiting = false;
};

class BattleFieldData {
 public:
  // The number of the first wave is 1. `teamNumber` is that of the local player.
  BattleFieldData(std::vector<TeamData> teams, StageData stage, std::vector<WaveData> waves, int startWave,
                  int teamNumber);
  // The teams are empty at first. Each deck joins when its figures have been loaded.
  static std::unique_ptr<BattleFieldData> Create(const realtime::messages::BattleEnterResponse& response,
                                                 StageData stage, int teamNumber);

  const StageData& Stage() const { return stage; }

  BattleStatus Status() const { return status.Value(); }
  void SetStatus(BattleStatus value) { status = value; }
  rx::Observable<BattleStatus> ObserveBattleStatus() const { return status; }
  rx::Observable<bool> ObserveInBattle() const;  // emits after each change of the status, so a value may repeat

  // Unknown waves cause an ArgumentError.
  int CurrentWaveNumber() const { return currentWaveNumber.Value(); }
  int TotalWaveNumber() const { return static_cast<int>(waves.size()); }
  bool IsFirstWave() const { return CurrentWaveNumber() == 1; }
  bool IsLastWave() const { return CurrentWaveNumber() == TotalWaveNumber(); }
  const WaveData& CurrentWave() const { return GetWave(CurrentWaveNumber()); }
  const WaveData& GetWave(int wave) const;
  void AdvanceWave(uint8_t wave);
  // Moves waves to the last battle area if the stage's map doesn't have theirs.
  void KeepWavesWithin(int areaCount);
  rx::Observable<int> ObserveCurrentWaveNumber() const { return currentWaveNumber; }

  std::vector<TeamData>& Teams() { return teams; }
  TeamData& GetTeam(int number);  // throws ArgumentOutOfRange
  TeamData& AllyTeam() { return GetTeam(allyTeamNumber); }
  TeamData& EnemyTeam() { return GetTeam(AllyTeam().targetTeamNr); }
  TeamData& GimickTeam() { return GetTeam(TeamData::AllyGimick); }
  bool HasAllyTeamFallen() const;

  // Return null for unknown ids and indices, because these come from the server.
  DeckPtr FindDeck(int16_t id) const;
  CharacterPtr FindCharacter(int16_t id, uint8_t index) const;

  // These clocks count seconds of battle-logic time.
  float battleTime = 0;  // in the current wave
  float moveTime = 0;    // between the current wave and the one before
  rx::ReactiveProperty<float> totalBattleTime;
  bool isHeld = false;  // a tutorial has stopped the total time, here and on the server

 private:
  std::vector<TeamData> teams;
  StageData stage;
  std::vector<WaveData> waves;
  int allyTeamNumber;
  rx::ReactiveProperty<BattleStatus> status{BattleStatus::Initialize};
  rx::ReactiveProperty<int> currentWaveNumber;
};

}  // namespace battle
