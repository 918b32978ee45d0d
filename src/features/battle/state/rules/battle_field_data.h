// The root of one battle's state: teams, stage, waves, status and clocks. It mirrors what the server reports.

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

// What a player who joins a running battle still waits for.
struct BattleMidwayStatus {
  bool isMidwayReadyWaiting = false;
  bool isMidwayStartWaiting = false;
};

class BattleFieldData {
 public:
  // Waves count from 1. `teamNumber` is the local player's.
  BattleFieldData(std::vector<TeamData> teams, StageData stage, std::vector<WaveData> waves, int startWave,
                  int teamNumber);
  // With empty teams: decks join when their figures are ready.
  static std::unique_ptr<BattleFieldData> Create(const realtime::messages::BattleEnterResponse& response,
                                                 StageData stage, int teamNumber);

  const StageData& Stage() const { return stage; }

  BattleStatus Status() const { return status.Value(); }
  void SetStatus(BattleStatus value) { status = value; }
  rx::Observable<BattleStatus> ObserveBattleStatus() const { return status; }
  rx::Observable<bool> ObserveInBattle() const;  // once for each status, so it may repeat false

  // Waves that the battle does not have are argument errors.
  int CurrentWaveNumber() const { return currentWaveNumber.Value(); }
  int TotalWaveNumber() const { return static_cast<int>(waves.size()); }
  bool IsFirstWave() const { return CurrentWaveNumber() == 1; }
  bool IsLastWave() const { return CurrentWaveNumber() == TotalWaveNumber(); }
  const WaveData& CurrentWave() const { return GetWave(CurrentWaveNumber()); }
  const WaveData& GetWave(int wave) const;
  void AdvanceWave(uint8_t wave);
  // Waves in a battle area that the stage's map doesn't have move to its last one.
  void KeepWavesWithin(int areaCount);
  rx::Observable<int> ObserveCurrentWaveNumber() const { return currentWaveNumber; }

  std::vector<TeamData>& Teams() { return teams; }
  TeamData& GetTeam(int number);  // or an ArgumentOutOfRange
  TeamData& AllyTeam() { return GetTeam(allyTeamNumber); }
  TeamData& EnemyTeam() { return GetTeam(AllyTeam().targetTeamNr); }
  TeamData& GimickTeam() { return GetTeam(TeamData::AllyGimick); }
  bool HasAllyTeamFallen() const;

  // Null for whatever is not on the field: ids and indices come from the server.
  DeckPtr FindDeck(int16_t id) const;
  CharacterPtr FindCharacter(int16_t id, uint8_t index) const;

  // Seconds of battle-logic time.
  float battleTime = 0;  // in this wave
  float moveTime = 0;    // between all waves
  rx::ReactiveProperty<float> totalBattleTime;
  bool isHeld = false;  // by a tutorial: the total time stands still, as it does on the server

 private:
  std::vector<TeamData> teams;
  StageData stage;
  std::vector<WaveData> waves;
  int allyTeamNumber;
  rx::ReactiveProperty<BattleStatus> status{BattleStatus::Initialize};
  rx::ReactiveProperty<int> currentWaveNumber;
};

}  // namespace battle
