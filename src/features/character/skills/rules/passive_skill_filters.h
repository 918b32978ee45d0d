// Which passive skills count for a character, a deck line or sub equipment.

#pragma once

#include <cstdint>

namespace pmaster {
class PassiveSkill;
}

namespace character {

struct JobIdValidator {
  // In a job mask, bit 0 stands for job 1. An empty mask stands for all jobs.
  static constexpr bool Validate(uint32_t jobIdFlag, uint32_t jobId) {
    return jobIdFlag == 0 || (jobIdFlag >> ((jobId - 1) % 32) & 1) != 0;
  }
};

// Skills that aren't bound to one content or area.
struct AllPassiveSkillFilter {
  static bool Apply(const pmaster::PassiveSkill& skill);
};

// Skills that aren't bound to an event.
struct EventIdFilter {
  static bool Apply(const pmaster::PassiveSkill& skill);
};

struct JobFilter {
  bool Apply(const pmaster::PassiveSkill& skill) const;

  uint32_t jobId;
};

// Skills whose demands the line's front equipment meets.
struct FrontEquipmentFilter {
  // For a line without front equipment: only skills that demand nothing.
  static constexpr FrontEquipmentFilter NoMain() { return {.hasFront = false}; }
  bool Apply(const pmaster::PassiveSkill& skill) const;

  uint32_t jobId = 0;
  uint32_t effectRace = 0;
  bool hasFront = true;
};

// Sub equipment passes on only flat bonuses to the wearer's base kinds.
struct SubEquipmentFilter {
  static bool Apply(const pmaster::PassiveSkill& skill);
};

}  // namespace character
