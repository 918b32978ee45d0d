// The settings for an effect on a character.

#pragma once

#include "figures/data/data_fields.h"
#include "figures/models/character_kinds.h"

namespace figures {

struct CharacterEffectPresetData {
  std::string effectId;
  int trigger = -1;
  std::vector<LocationType> locations{LocationType::EffectRoot};  // plays a copy at each location
  float delay = 0;                                                // seconds until the next queued effect
  int playMaxCount = 3;
  bool isFollow = false;
  bool isCharacterScale = false;

  bool IsPlayable() const { return !effectId.empty() && trigger >= 0; }

  DATA_FIELDS(effectId, trigger, locations, delay, playMaxCount, isFollow, isCharacterScale)
};

}  // namespace figures
