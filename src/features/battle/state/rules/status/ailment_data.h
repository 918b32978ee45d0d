// What the master data says about an ailment.

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "figures/models/character_kinds.h"
#include "proto/enum_battle.pb.h"

namespace battle {

using Ailment = proto::StatusAilment::Enum;  // members: proto::StatusAilment::Stone

enum class AilmentDichotomy { None, Good, Bad };
AilmentDichotomy Dichotomy(Ailment ailment);

struct AilmentData {
  std::string name;  // without markup
  Ailment ailment{};
  uint32_t priority = 0;  // the highest one is shown on the character
  std::string effectId = "0";
  int trigger = 0;
  int stopTrigger = -1;
  bool isUseIllnessMotion = false;
  figures::LocationType location = figures::LocationType::EffectRoot;
};
// Made once per battle and compared by identity.
using AilmentDataPtr = std::shared_ptr<const AilmentData>;

// One for each ailment group, in master order.
std::vector<AilmentDataPtr> CreateAilmentDatas();

}  // namespace battle
