// Returns the icons of ailments, buffs and debuffs. Conditions without a picture have none, nor have ailments that are
// neither good nor bad.

#pragma once

#include <optional>

#include "features/battle/hud/conditions/condition_icon.h"
#include "features/battle/state/rules/status/ailment_data.h"
#include "features/battle/state/rules/status/buff_status.h"

namespace battle {

struct ConditionIconDataCreator {
  static uint32_t GetConditionIconId(Ailment ailment);
  static uint32_t GetConditionIconId(DependencyParam param);
  static uint32_t GetConditionIconId(const AccumBuffKey& key);

  static std::optional<ConditionIconData> CreateAilmentIconData(const AilmentData& ailment, int32_t remainingCount);
  static std::optional<ConditionIconData> CreateBuffDebuffIconData(DependencyParam param, int32_t level,
                                                                   ConditionDichotomy dichotomy);
  static std::optional<ConditionIconData> CreateBuffDebuffIconData(const AccumBuffKey& key, int32_t accumCount,
                                                                   ConditionDichotomy dichotomy);
};

}  // namespace battle
