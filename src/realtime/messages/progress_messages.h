// The progress of a battle: its waves, its end and its rewards. Members are in wire order.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "realtime/messages/deck_response.h"
#include "realtime/messages/enumerations.h"

namespace realtime::messages {

struct NextWaveReponse {
  uint8_t wave = 0;
  std::vector<DeckResponse> enemies;
};

// Tells a player who joins a running battle whether it may start to play, or what to wait for before it asks again.
struct MidwayReadyResponse {
  bool success = false;
  uint8_t state = 0;
  float elapsedTime = 0;  // of the battle in seconds
  NextWaveReponse nextWave;
  std::vector<int16_t> characterIds;  // the decks that enter before this one

  bool IsWaveWait() const { return state == 1; }
  bool IsBattle() const { return state == 2; }
};

struct BattleExitResponse {
  std::string roomId;
  BattleResultType resultType{};
};

struct DropRewardResponse {
  int16_t characterId = 0;
  std::vector<uint8_t> boxColors;
  static constexpr const char* Text = "[DropReward]CharacterId:{0}, BoxColors:{1:#,}";
};

struct BreakRecoveryTimeInfo {
  int16_t id = 0;
  uint8_t index = 0;
  float currentRecoveryTime = 0;
  static constexpr const char* Text = "[BreakRecoveryTimeInfo]Id:{0}, Index:{1}, CurrentRecoveryTime:{2}";
};

struct BreakRecoveryTimeResponse {
  std::vector<BreakRecoveryTimeInfo> breakRecoveryTimeInfos;
};

// Currency earned since the battle began.
struct TreasureBattleStatus {
  int32_t bossDodo = 0;
  int32_t enemyDodo = 0;
  int32_t criticalDodo = 0;
  static constexpr const char* Text = "[TreasureBattleStatus] BossDodo:{0}, EnemyDodo:{1}, CriticalDodo:{2}.";
};

}  // namespace realtime::messages
