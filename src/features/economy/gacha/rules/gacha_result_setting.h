// The settings that designers tune for the reveal of a draw. The values are in data/resources/Gacha/ResultSetting.json;
// rarities are numbers of proto::Rarity, probabilities and weights are percent.

#pragma once

#include <glm/vec3.hpp>

#include "figures/data/data_fields.h"

namespace economy {

// One shot of a cut scene: what the actor does and how the camera moves meanwhile.
struct GachaTimeline {
  std::string state;  // the state that the character plays
  float duration = 1;
  glm::vec3 cameraFrom{0}, cameraTo{0}, lookAt{0};
  float glow = 1;      // the size that the crystal's light reaches
  float flashAt = -1;  // seconds; negative: no flash
  bool burns = false;  // the flash darkens the edges instead
  int cue = 0;         // a built-in sound effect at its start
  DATA_FIELDS(state, duration, cameraFrom, cameraTo, lookAt, glow, flashAt, burns, cue)
};

struct LineupData {
  uint32_t equipmentId = 0;
  glm::vec3 position{0};
  std::string state;
  DATA_FIELDS(equipmentId, position, state)
};

struct LineupTable {
  int num = 0;                       // the row applies from this number of rewards of the line-up's rarity on
  std::vector<int> listProbability;  // by the number of characters, from 0
  DATA_FIELDS(num, listProbability)
};

struct SlashEffectProbability {
  uint32_t rairty = 0;                                      // the row applies from this rarity on
  std::vector<int> listProbability, listProbabilityPickup;  // by the number of slashes, from 1
  int effectTrigger = 0, effectTriggerPickup = 0;           // the look of the last slash
  DATA_FIELDS(rairty, listProbability, listProbabilityPickup, effectTrigger, effectTriggerPickup)
};

struct GachaResultAssetsSetting {
  static GachaResultAssetsSetting Load();

  // ---- cut scenes
  uint32_t mainEquipmentId = 0, highRarityEquipmentId = 0, titanMonsterId = 0;
  std::vector<GachaTimeline> listMainTimelines, listTitanTimelines;
  std::vector<LineupData> listFirstLineups;
  std::vector<LineupTable> listFirstLineupTables;
  uint32_t firstLineupRairty = 0, highRarityCharacterLineupRairty = 0, pickupRarity = 0;
  int highRarityCharacterLineupProbability = 0, pickupProbability = 0, pickupAddBackgroundColorProbability = 0;

  // ---- slashes and cards
  std::vector<std::string> slashColors;  // theme colours, by trigger
  std::vector<float> listSlashAngles;
  float lastSlashAngles = 0;
  std::vector<SlashEffectProbability> listSlashEffectProbability;
  float slashWaitTimeMin = 0, slashWaitTimeMax = 0, slashEndTime = 0;
  float iconScaleXL = 1, iconScaleM = 1;
  uint32_t highRarityOpenReward = 0;

  DATA_FIELDS(mainEquipmentId, highRarityEquipmentId, titanMonsterId, listMainTimelines, listTitanTimelines,
              listFirstLineups, listFirstLineupTables, firstLineupRairty, highRarityCharacterLineupRairty, pickupRarity,
              highRarityCharacterLineupProbability, pickupProbability, pickupAddBackgroundColorProbability, slashColors,
              listSlashAngles, lastSlashAngles, listSlashEffectProbability, slashWaitTimeMin, slashWaitTimeMax,
              slashEndTime, iconScaleXL, iconScaleM, highRarityOpenReward)
};

}  // namespace economy
