// The battle that a menu wants to enter.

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
  uint32_t fixedStageSequenceId = 0;  // replaces the stage's own sequences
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
  int32_t aroundNum = 0;   // the number of battles that the server plays
  bool isDeadEnd = false;  // stop after a defeat
};

struct ArenaOpponentPlayer {
  bool operator==(const ArenaOpponentPlayer&) const = default;

  uint64_t id = 0;
  bool dummy = false;
};

struct EntryData {
  uint32_t stageId = 0;
  bool canIntrude = false;  // whether others may join the running battle
  uint32_t role = 0;        // a proto.Role, needed for joining a running battle
  ArenaOpponentPlayer opponent = {};
  MultiEntryOption multiEntryOption = {};
  BackgroundEntryOption backgroundEntryOption = {};
};

}  // namespace battle
