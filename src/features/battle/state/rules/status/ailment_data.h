// The master data of an ailment.

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "figures/models/character_kinds.h"
#include "proto/enum_battle.pb.h"

namespace battle {

using Ailment = proto::StatusAilment::Enum;  // for example proto::StatusAilment::Stone

enum class AilmentDichotomy { None, Good, Bad };
AilmentDichotomy Dichotomy(Ailment ailment);

struct AilmentData {
  std::string name;  // without markup
  Ailment ailment{};
  uint32_t priority = 0;  // a character shows its ailment with the highest value
  std::string effectId = "0";
  int trigger = 0;
  int stopTrigger = -1;
  bool isUseIllnessMotion = false;
  figures::LocationType location = figures::LocationType::EffectRoot;
};
// Created once for each battle and compared by address.
using AilmentDataPtr = std::shared_ptr<const AilmentData>;

// Returns one for each ailment group, in the order of the master data.
std::vector<AilmentDataPtr> CreateAilmentDatas();

}  // namespace battle
