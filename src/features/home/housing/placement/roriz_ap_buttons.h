// Two buttons for the room's light, which update themselves.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/images/asset_bundle_image.h"

namespace home {

// Shows the current light and its remaining time.
class RorizAPItemButton : public engine::Component {
 public:
  rx::Observable<rx::Unit> ObserveTapSetItem() const { return buttonSetItem->ObserveClick(); }

 private:
  void Created() override;
  void SetupGauge();

  engine::Ref<engine::Button> buttonSetItem{this, "buttonSetItem"};
  engine::Ref<ui::AssetBundleImage> iconImage{this, "iconImage"};
  engine::Ref<engine::Image> emptyIconImage{this, "emptyIconImage"}, gaugeLifespan{this, "gaugeLifespan"};
  engine::Ref<engine::Text> remainingTime{this, "remainingTime"};
  engine::Ref<engine::SceneObject> flame{this, "flame"};
};

// Shows the progress to the next lottery for visitors. A tap reopens the room, because the server then draws.
class RorizApItemLotButton : public engine::Component {
 private:
  void Created() override;
  void UpdateGauge();

  engine::Ref<engine::Button> buttonUpdate{this, "buttonUpdate"};
  engine::Ref<engine::Image> gauge{this, "gauge"}, clockHand{this, "clockHand"};
  engine::Ref<engine::SceneObject> rootFullInfo{this, "rootFullInfo"};
};

}  // namespace home
