// Small views of values that several menus share.

#pragma once

#include "engine/scene/component.h"
#include "proto/enum_battle.pb.h"

namespace engine {
class Text;
}

namespace ui {

// Shows a campaign's discount in percent, such as "-20".
class CampaignDiscountFlagView : public engine::Component {
 public:
  CampaignDiscountFlagView();
  ~CampaignDiscountFlagView() override;

  void SetShow(bool isShown);
  void SetValueByRate(float rate);
  // Shows the campaign that lowers these costs whenever there is one.
  void Follow(proto::BoostSourceMain::Enum costs);

 private:
  engine::Ref<engine::Text> textCampaignValue{this, "textCampaignValue"};
};

// Shows a value with its change, or that it has reached its maximum.
class BeforeAfterValueView : public engine::Component {
 public:
  BeforeAfterValueView();
  ~BeforeAfterValueView() override;

  void SetDefaultValue(std::string value);
  void SetDifferenceValue(std::string before, std::string after);
  void SetMaxText();

 private:
  enum class DispType { Default, Difference, MaxText };
  void SwitchText(DispType type);

  engine::Ref<engine::Text> defaultValue{this, "defaultValue"};
  engine::Ref<engine::SceneObject> rootDifference{this, "rootDifference"};
  engine::Ref<engine::Text> beforeValue{this, "beforeValue", engine::Under{"rootDifference"}};
  engine::Ref<engine::Text> afterValue{this, "afterValue", engine::Under{"rootDifference"}};
  engine::Ref<engine::SceneObject> maxText{this, "maxText"};
};

}  // namespace ui
