#include "features/common/icons/parameter_icon.h"

#include "assets/resource_context.h"
#include "engine/text/names.h"
#include "proto/enum_battle.pb.h"

namespace common {

engine::SpritePtr ParameterIcon(character::Parameter kind) {
  const auto target = character::ToTargetParam(kind);
  const auto name = target == proto::TargetParam::None ? engine::EnumName(kind) : engine::EnumName(target);
  return assets::ResourceContext::Instance().Get<engine::Sprite>("ConditionIcons-pm_" + name);
}

}  // namespace common
