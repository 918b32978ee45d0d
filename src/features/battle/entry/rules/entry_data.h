// What a menu says about the battle that it wants.

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace pmaster {
class Stage;
}

namespace battle {

struct EntryStage {
  uint32_t Id() const;  // 0 without a stage
  bool IsValid() const { return stage != nullptr; }
  bool IsFixedStageSequence() const { return fixedStageSequenceId != 0; }
  bool operator==(const EntryStage& other) const {
    return Id() == other.Id() && fixedStageSequenceId == other.fixedStageSequenceId;
  }

  const pmaster::Stage* stage = nullptr;
  uint32_t fixedStageSequenceId = 0;  // played instead of the stage's own sequences
};

enum class EntryMode : uint8_t { Single, Multi };

struct MultiEntryOption {
  static MultiEntryOption CreateForRaid(uint32_t raidId, std::string partyId, std::string partyName) {
    return {raidId, std::move(partyId), std::move(partyName)};
  }
  static MultiEntryOption CreateForAutoMatch() { return {.autoMatch = true}; }

  uint32_t raidId = 0;
  std::string partyId = {};
  std::string partyName = {};
  bool autoMatch = false;
};

struct GvgEntryOption {
  int32_t requiredPlayerCount = 1;
  std::optional<std::vector<uint64_t>> requiredPlayerIds = {};
};

struct BackgroundEntryOption {
  int32_t aroundNum = 0;   // battles for the server to play
  bool isDeadEnd = false;  // it stops at the first defeat
};

struct ArenaOpponentPlayer {
  bool operator==(const ArenaOpponentPlayer&) const = default;

  uint64_t id = 0;
  bool dummy = false;
};

struct EntryData {
  uint32_t stageId = 0;
  bool canIntrude = false;  // others may join while it runs
  uint32_t role = 0;        // a proto.Role; needed to join another's battle
  ArenaOpponentPlayer opponent = {};
  MultiEntryOption multiEntryOption = {};
  BackgroundEntryOption backgroundEntryOption = {};
};

}  // namespace battle
