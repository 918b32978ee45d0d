#include "features/battle/state/rules/status/ailment_data.h"

#include <algorithm>
#include <regex>

#include "master/master_util.h"
#include "master/queries/skills.h"
#include "pmaster/passive_skill.pb.h"
#include "schema/enumeration.h"

namespace battle {

AilmentDichotomy Dichotomy(Ailment ailment) {
  using Is = proto::StatusAilment;
  constexpr Ailment kNeither[] = {Is::None, Is::ExtortionHeal, Is::AutoResuscitation};
  if (!schema::IsMember<Ailment>(ailment) || std::ranges::count(kNeither, ailment) > 0) return AilmentDichotomy::None;
  const bool isGood = (ailment >= Is::HpRegeneration && ailment <= Is::ForceDebuff) ||
                      ailment == Is::CotImmediateShorten || ailment == Is::Counterattack;
  return isGood ? AilmentDichotomy::Good : AilmentDichotomy::Bad;
}

std::vector<AilmentDataPtr> CreateAilmentDatas() {
  static const std::regex markup("<[^<>]*>");
  std::vector<AilmentDataPtr> datas;
  for (const auto* group : master::StatusAilmentGroupMaster::FindAll()) {
    datas.push_back(std::make_shared<const AilmentData>(AilmentData{
        .name = std::regex_replace(master::MasterUtil::GetText(group->text_name()), markup, ""),
        .ailment = static_cast<Ailment>(group->id()),
        .priority = group->effect_priority(),
        .effectId = std::to_string(group->effect()),
        .trigger = static_cast<int>(group->effect_trigger()),
        .stopTrigger = group->effect_stop_trigger(),
        .isUseIllnessMotion = group->tired_motion_flag() == 1,
        .location = schema::Known(group->effect_location_type(), figures::LocationType::EffectRoot),
    }));
  }
  return datas;
}

}  // namespace battle
