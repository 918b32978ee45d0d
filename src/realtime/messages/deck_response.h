// The state of a deck in a battle, of a player or of enemies. Members are in wire order.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace realtime::messages {

struct ActiveSkill {
  uint32_t id = 0;
  uint32_t level = 0;
  uint32_t number = 0;  // the skill's slot on the character
  float coolTime = 0;   // the full cool time in seconds
  float remainCoolTime = 0;
  static constexpr const char* Text = "[ActiveSkill] Id:{0}, Level:{1}, Number:{2} CoolTime:{3} RemainCoolTime:{4}";
};

struct Avatar {
  std::vector<uint32_t> equipmentIds;  // by slot; missing ones at the end are empty slots
  uint32_t stylishFlag = 0;
  uint32_t frontEnhancement = 0;

  uint32_t EquipmentId(size_t slot) const { return slot < equipmentIds.size() ? equipmentIds[slot] : 0; }
  uint32_t Front() const { return EquipmentId(0); }
  uint32_t StylishHead() const { return EquipmentId(1); }
  uint32_t StylishBody() const { return EquipmentId(2); }
  uint32_t StylishCostume() const { return EquipmentId(3); }
  uint32_t StylishWeapon() const { return EquipmentId(4); }
  uint32_t StylishDevice() const { return EquipmentId(5); }

  std::string ToString() const;
};

struct BreakInfo {
  int32_t currentBreakPoint = 0;
  int32_t maxBreakPoint = 0;
  float breakRecoverTime = 0;     // time to recover from a break
  float currentRecoveryTime = 0;  // part of it that has passed
  static constexpr const char* Text =
      "[BreakInfo] CurrentBreakPoint:{0}, MaxBreakPoint:{1}, BreakRecoverTime:{2}, CurrentRecoveryRate:{3}";
};

struct CharacterResponse {
  int16_t id = 0;  // id of the deck
  uint8_t index = 0;
  std::string name;  // for avatars only; other names are in the master data
  uint8_t type = 0;
  uint8_t bossType = 0;
  uint8_t deadCameraType = 0;
  bool isRaid = false;
  uint32_t dataId = 0;  // NPC or monster id
  int16_t level = 0;
  uint8_t jobId = 0;
  int32_t currentHp = 0;
  int32_t maxHp = 0;
  uint32_t awakeningLevel = 0;
  BreakInfo breakInfo;
  int32_t form = 0;
  uint32_t normalActiveSkillId = 0;
  std::vector<ActiveSkill> activeSkills;
  Avatar avatar;

  bool IsAvatar() const { return type == 0; }
  bool IsNpc() const { return type == 1; }
  bool IsMonster() const { return type >= 2; }  // unknown types of newer servers count as monsters
  static constexpr const char* Text =
      "[CharacterResponse]Id:{0}, Index:{1}, Name:{2}, Type:{3}, BossType:{4}, DeadCameraType:{5}, IsRaid:{6}, "
      "DataId:{7}, Level:{8}, JobId:{9}, Hp:{10}/{11}, Form:{14}, Avatar:{17}";
};

struct Potion {
  uint32_t id = 0;
  int32_t num = 0;
  static constexpr const char* Text = "[Potion]Id:{0}, Num:{1}";
};

struct PotionSetting {
  bool isAuto = false;
  int32_t rank = 0;
  static constexpr const char* Text = "[PotionSetting]Auto:{0}, Rank:{1}";
};

// A deck. Battle messages refer to a character by its deck's id and its index in the deck.
struct DeckResponse {
  int32_t actorNr = 0;  // the owner's actor number, 0 for none
  int16_t id = 0;
  uint8_t activeIndex = 0;  // index of the character in front
  std::vector<CharacterResponse> characters;
  std::vector<Potion> potions;
  PotionSetting hpPotionSetting;
  uint8_t jobId = 0;
  uint16_t maxLevel = 0;
};

}  // namespace realtime::messages
