// The equipment and looks of the players in a battle, for the others to see. Members are in wire order.

#pragma once

#include <cstdint>
#include <vector>

namespace realtime::messages {

struct ProfileEquipment {
  uint8_t category = 0;  // 1 main, 2 sub
  uint32_t equipmentId = 0;
  uint8_t rarity = 0;
  uint16_t level = 0;
  uint8_t enhancement = 0;
  uint32_t awakeningLevel = 0;
  static constexpr const char* Text =
      "[ProfileEquipment] Category:{0}, EquipmentId:{1}, Rarity:{2}, Level:{3}, Enhancement:{4}, "
      "AwakeningLevel:{5}";
};

struct ProfileLine {
  uint8_t deckIndex = 0;
  std::vector<ProfileEquipment> equipments;
  static constexpr const char* Text = "[ProfileLine] DeckIndex:{0}";
};

struct Profile {
  int16_t id = 0;  // the id of the player's deck
  uint8_t jobId = 0;
  uint16_t jobLevel = 0;
  uint16_t maxLevel = 0;
  uint32_t power = 0;
  std::vector<ProfileLine> lines;
  static constexpr const char* Text = "[Profile] Id:{0}, JobId:{1}, JobLevel:{2}, MaxLevel:{3}, Power:{4}";
};

}  // namespace realtime::messages
