// A facility in the castle, with its level, the remaining time of a build, and skill points that can be collected.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/guild/castle/rules/guild_castle.h"
#include "ui/buttons/badge_view.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace guild {

class GuildCastleFacilityView : public engine::Component {
 public:
  // Shows the facility's present state.
  void Show(const GuildCastle& castle, Facility facility) const;
  engine::Task<> PlayLevelUp();

  rx::Observable<rx::Unit> ObserveButtonTap() const { return button->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveCollectTap() const { return buttonSPIcon->ObserveClick(); }

 private:
  void ShowTraining(const Training& training) const;

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Image> picture{this, "picture"};
  engine::Ref<engine::Text> facilityName{this, "facilityName"}, lv{this, "lv"};
  engine::Ref<ui::BadgeView> badge{this, "badge"};

  engine::Ref<engine::SceneObject> rootLock{this, "rootLock"};
  engine::Ref<engine::Text> textReleaseLv{this, "textReleaseLv"};

  engine::Ref<engine::SceneObject> rootRemainingTimeGauge{this, "rootRemainingTimeGauge"};
  engine::Ref<engine::Slider> remainingTimeGauge{this, "remainingTimeGauge"};
  engine::Ref<engine::Text> textRemainingTimeGauge{this, "textRemainingTimeGauge"};

  engine::Ref<engine::SceneObject> rootTrainingGauge{this, "rootTrainingGauge"};
  engine::Ref<engine::Slider> trainingGauge{this, "trainingGauge"};
  engine::Ref<engine::Text> spQuantity{this, "spQuantity"};
  engine::Ref<engine::Button> buttonSPIcon{this, "buttonSPIcon"};

  engine::Ref<ui::TweenInvokerForWindow> lvupDoneEffect{this, "lvupDoneEffect"};
};

}  // namespace guild
