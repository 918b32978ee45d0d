// The small experience gauge of the status bar.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/common/rewards/rules/player_growth.h"

namespace common {

class PlayerExpView : public engine::Component {
 public:
  // ShowFixed keeps the first value, for screens that must not show a gain before its result.
  enum class ShowMode { Hide, Show, ShowFixed };

  void Bind(ShowMode mode);  // shows the player's current job
  void SetGrowth(const Growth& growth);

 private:
  engine::Ref<engine::Text> progressText{this, "progressText"};
  engine::Ref<engine::SceneObject> percentLiteralObject{this, "percentLiteralObject"};
  engine::Ref<engine::Slider> expSlider{this, "expSlider"};
  rx::SerialDisposable binding;
};

}  // namespace common
