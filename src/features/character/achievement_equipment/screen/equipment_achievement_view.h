// An achievement as a card with its steps.

#pragma once

#include <functional>

#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/character/achievement_equipment/rules/equipment_achievements.h"
#include "features/character/stats/parameter_element_view.h"
#include "ui/lists/recycle_prefab.h"

namespace character {

// Shows one step but doesn't remember which, so whoever observes its button has to keep the row
// alongside.
class EquipmentAchievementStepView : public engine::Component {
 public:
  void Show(const AchievementStep& step);
  // The value carries no step. It is the same button at each Show, so an observer must end its
  // subscription before the view is given another step.
  rx::Observable<rx::Unit> ObserveReceive() const { return buttonToReceive->ObserveClick(); }

 private:
  engine::Ref<engine::Text> requirement{this, "requirement"}, stampPoint{this, "stampPoint"};
  engine::Ref<engine::SceneObject> stamp{this, "stamp"}, receivedRoot{this, "receivedRoot"};
  engine::Ref<engine::Button> buttonToReceive{this, "buttonToReceive"};
  engine::Nested<ui::RecyclePrefab<ParameterElementView>> gains{this, "gains"};
};

class EquipmentAchievementView : public engine::Component {
 public:
  using ReceiveStep = std::function<void(const pmaster::AchievementEquipment&)>;
  // Can be called again for another achievement. The callback is copied into the subscriptions and
  // receives the master row itself, whose address may be kept while the master data lives.
  void Show(const EquipmentAchievement& achievement, const ReceiveStep& onReceive);

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> title{this, "title"}, progressValue{this, "progressValue"};
  engine::Ref<engine::Slider> progressGauge{this, "progressGauge"};
  engine::Nested<ui::RecyclePrefab<EquipmentAchievementStepView>> steps{this, "steps"};
  // The taps of the steps now shown, replaced as a whole by Show.
  rx::CompositeDisposable clicks;
};

}  // namespace character
