// The battle server's answer to an entering player: the state of the whole battle, which may already be running.
// Members are in wire order.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "realtime/messages/deck_response.h"

namespace realtime::messages {

struct WaveResponse {
  int32_t waveId = 0;
  int32_t subId = 0;
};

// The deck ids of the selected targets; 0 for none.
struct TargetResumeResponse {
  int16_t allyTargetId = 0;
  int16_t enemyTargetId = 0;
};

struct PotionCommandResumeResponse {
  uint8_t type = 0;  // 1 HP, 2 MP
  float remainCoolTime = 0;
};

struct SwitchCommandResumeResponse {
  bool isReserve = false;
  uint8_t deckIndex = 0;  // of the character to switch in
};

struct SkillCommandResumeResponse {
  std::vector<uint32_t> sealNumbers;
};

struct BattleResumeResponse {
  TargetResumeResponse targetResume;
  std::vector<PotionCommandResumeResponse> potionCommandResumes;
  SwitchCommandResumeResponse switchCommandResume;
  SkillCommandResumeResponse skillCommandResume;
};

struct BattleEnterResponse {
  uint32_t stageId = 0;
  int64_t closeTs = 0;  // Unix seconds
  uint8_t startWave = 0;
  uint8_t continueCount = 0;
  int32_t seed = 0;
  std::vector<WaveResponse> waves;
  std::vector<std::vector<DeckResponse>> teams;  // allies, enemies, guests
  BattleResumeResponse resume;
  uint32_t raidId = 0;
  std::string partyId;
  uint32_t gvgBattleFieldId = 0;
  uint8_t gvgBuildingCategory = 0;
  uint32_t risk = 0;

  // Returns an empty list for a team that the message lacks.
  const std::vector<DeckResponse>& GetTeam(size_t index) const;
  const std::vector<DeckResponse>& Allies() const { return GetTeam(0); }
  const std::vector<DeckResponse>& Enemies() const { return GetTeam(1); }
  const std::vector<DeckResponse>& Guests() const { return GetTeam(2); }
};

}  // namespace realtime::messages
