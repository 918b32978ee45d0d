// The season's picture, how long it lasts, and the way to its missions.

#pragma once

#include "engine/scene/component.h"
#include "engine/values/time_span.h"
#include "features/goals/missions/requests/mission.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
namespace pmaster {
class SeasonPass;
}
namespace ui {
class AssetBundleImage;
}

namespace economy {

class SeasonPosterView : public engine::Component {
 public:
  SeasonPosterView();
  ~SeasonPosterView() override;

  // Call this once per view, because each call subscribes another handler to the detail button.
  void Show(const pmaster::SeasonPass& season);
  // Made for repeated calls with a fresh span; it also decides whether the challenge button can be
  // pressed.
  void ShowRemaining(engine::TimeSpan remaining);
  // Separate from Show because the missions are read after the server has answered.
  void ShowMissionCounts(const goals::Mission& missions);
  // Just reports the click. The owner opens the missions, since it holds the state for returning
  // to them.
  rx::Observable<rx::Unit> ObserveChallengeClicked() const;

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::Ref<engine::Text> remainingText{this, "remainingText"};
  engine::Ref<engine::Text> dailyText{this, "dailyText"};
  engine::Ref<engine::Text> weeklyText{this, "weeklyText"};
  engine::Ref<engine::Button> detailButton{this, "detailButton"}, challengeButton{this, "challengeButton"};
  engine::Ref<ui::AssetBundleImage> poster{this, "poster"};
};

}  // namespace economy
