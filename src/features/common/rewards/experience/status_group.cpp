#include "features/common/rewards/experience/status_group.h"

#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "features/common/icons/parameter_icon.h"
#include "master/enumeration_texts.h"
#include "proto/battle_player.pb.h"
#include "proto/enum_battle.pb.h"

namespace common {
namespace {

using character::Parameter;
using proto::BaseParameter;
using proto::TargetParam;

constexpr struct ListedStat {
  uint32_t (BaseParameter::*value)() const;
  TargetParam::Enum name;
  Parameter icon;
} kListedStats[] = {
    {&BaseParameter::hp, TargetParam::Hp, Parameter::Hp},
    {&BaseParameter::mp, TargetParam::Mp, Parameter::Mp},
    {&BaseParameter::phy_atk, TargetParam::PhyAtk, Parameter::PhyAtk},
    {&BaseParameter::mag_atk, TargetParam::MagAtk, Parameter::MagAtk},
    {&BaseParameter::phy_def, TargetParam::PhyDef, Parameter::PhyDef},
    {&BaseParameter::mag_def, TargetParam::MagDef, Parameter::MagDef},
    {&BaseParameter::heal, TargetParam::Heal, Parameter::Heal},
    {&BaseParameter::accuracy, TargetParam::Accuracy, Parameter::Accuracy},
    {&BaseParameter::agility, TargetParam::Agility, Parameter::Agility},
    {&BaseParameter::critical, TargetParam::Critical, Parameter::Critical},
    {&BaseParameter::dodge, TargetParam::Dodge, Parameter::Dodge},
};

}  // namespace

void StatusUp::Setup(const std::string& name, uint32_t before, uint32_t after, engine::SpritePtr sprite) {
  Object().SetActive(true);
  statusName->SetText(name);
  statusBefore->SetText(app::ToCommaString(before));
  statusAfter->SetText(app::ToCommaString(after));
  icon->SetSprite(std::move(sprite));
}

void StatusUp::Hide() { Object().SetActive(false); }

void StatusGroup::Setup(const BaseParameter& before, const BaseParameter& after) {
  for (const auto row : statusUps) row->Hide();
  size_t used = 0;
  for (const auto& stat : kListedStats) {
    const uint32_t from = (before.*stat.value)(), to = (after.*stat.value)();
    if (from >= to || used == statusUps.size()) continue;
    statusUps[used++]->Setup(master::Localize(stat.name), from, to, ParameterIcon(stat.icon));
  }
}

}  // namespace common
