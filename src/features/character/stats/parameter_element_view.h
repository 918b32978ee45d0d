// One stat: icon, name, value, and what an enhancement would add.

#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/character/stats/rules/parameter.h"

namespace pmaster {
class PassiveSkill;
}

namespace character {

class ParameterElementView : public engine::Component {
 public:
  void Set(Parameter kind, double value, double enhancedValue, bool isShowEnhancedPlus);
  // Shows no enhanced value. `isShowEnhancedPlus` puts a plus before the value.
  void Set(Parameter kind, double value, bool isShowEnhancedPlus);
  // A value that would be displayed as 0 is hidden.
  void SetEnhancedValue(Parameter kind, double enhancedValue, bool isShowEnhancedPlus);
  void SetPassive(const pmaster::PassiveSkill& skill);
  void SetActiveEnhancedValue(bool isActive) { enhancedValueText->Object().SetActive(isActive); }

 private:
  void Fill(engine::SpritePtr icon, const std::string& name, const std::string& value);

  engine::Ref<engine::Image> iconImage{this, "iconImage", engine::Optional};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Text> valueText{this, "valueText"};
  engine::Ref<engine::Text> enhancedValueText{this, "enhancedValueText"};
};

}  // namespace character
