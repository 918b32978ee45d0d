// Packs two small values into one number, in the battle server's format.

#pragma once

#include <cstdint>
#include <vector>

namespace realtime {

struct IdIndexDataPacker {
  static int32_t Pack(int16_t id, uint8_t index) { return id * 0x10000 + index * 0x100; }
  static int16_t UnpackId(int32_t data) { return static_cast<int16_t>(data >> 16); }
  static uint8_t UnpackIndex(int32_t data) { return static_cast<uint8_t>(data >> 8); }
};

// The content of a skill or switch command: the character's index in the deck, and the skill to use.
struct SkillDataPacker {
  static int64_t Pack(uint8_t index, int32_t skillId) { return (int64_t{index} << 32) + skillId; }
  static uint8_t UnpackIndex(int64_t data) { return static_cast<uint8_t>(data >> 32); }
  static int32_t UnpackSkillId(int64_t data) { return static_cast<int32_t>(data); }
};

// An accumulating buff kind and one of its steps, 1 to 5.
struct AccumBuffDebuffPacker {
  static constexpr int32_t NumberLimit = 5;

  static int16_t Pack(uint8_t value, int32_t number);
  static uint8_t UnPackValue(int16_t code) { return static_cast<uint8_t>((code - 1) / NumberLimit); }
  static int32_t UnPackNumber(int16_t code) { return (code - 1) % NumberLimit + 1; }

  // Every step of every kind, ordered by kind.
  static std::vector<int16_t> CreateAccumBuffs(const std::vector<uint8_t>& buffs);
};

}  // namespace realtime
