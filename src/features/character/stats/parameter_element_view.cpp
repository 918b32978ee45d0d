/*
 * Shows a stat as icon, name and value, with an optional enhanced value beside it. The ways to set
 * the main value all end in Fill, which also hides the enhanced value. SetEnhancedValue therefore
 * has to come after them.
 */
#include "features/character/stats/parameter_element_view.h"

#include "engine/scene/scene_object.h"
#include "engine/values/rounding.h"
#include "features/common/icons/parameter_icon.h"
#include "master/enumeration_texts.h"
#include "master/queries/skills.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "schema/enumeration.h"

namespace character {
namespace {

std::string SignedValue(Parameter kind, double value, bool withPlus) {
  // Zero gets a plus too. A negative value gets nothing added here.
  return (withPlus && value >= 0 ? "+" : "") + FormatValue(kind, value);
}

}  // namespace

void ParameterElementView::Set(Parameter kind, double value, double enhancedValue, bool isShowEnhancedPlus) {
  // The plus flag is meant for the enhanced value here, so the main value is set without one.
  Set(kind, value, false);
  SetEnhancedValue(kind, enhancedValue, isShowEnhancedPlus);
}

void ParameterElementView::Set(Parameter kind, double value, bool isShowEnhancedPlus) {
  Fill(common::ParameterIcon(kind), Localize(kind), SignedValue(kind, value, isShowEnhancedPlus));
}

void ParameterElementView::SetEnhancedValue(Parameter kind, double enhancedValue, bool isShowEnhancedPlus) {
  enhancedValueText->SetText(SignedValue(kind, enhancedValue, isShowEnhancedPlus));
  // Kinds shown as integers are truncated before the test: 0.4 would read as 0, so it is hidden,
  // while other kinds show it.
  SetActiveEnhancedValue(IsDisplayAtIntegerNumber(kind) ? engine::TruncateTo<int32_t>(enhancedValue) != 0
                                                        : enhancedValue != 0);
}

void ParameterElementView::SetPassive(const pmaster::PassiveSkill& skill) {
  // Without an icon, Fill hides the image.
  Fill(nullptr, master::Localize(schema::Known<proto::TargetParam::Enum>(skill.target_param())),
       master::FormatValue(skill, 2));
}

void ParameterElementView::Fill(engine::SpritePtr icon, const std::string& name, const std::string& value) {
  if (iconImage) {
    // The null test must come before the move below, which gives the pointer away.
    iconImage->Object().SetActive(icon != nullptr);
    iconImage->SetSprite(std::move(icon));
  }
  nameText->SetText(name);
  valueText->SetText(value);
  SetActiveEnhancedValue(false);
}

}  // namespace character
