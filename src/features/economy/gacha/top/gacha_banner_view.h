// One gacha in the list of the gacha screen.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/economy/gacha/rules/gacha_model.h"
#include "ui/images/asset_bundle_image.h"

namespace economy {

// Shows one gacha as an entry that can be clicked and highlighted. SetGacha fills the parts and
// replaces the click handler; Select only switches the frame, so whoever owns the banners has to
// deselect the old one itself.
class GachaBannerView : public engine::Component {
 public:
  void SetGacha(const GachaModel& gacha, std::function<void()> onClick);
  void Select(bool isSelected) { activeFrame->SetActive(isSelected); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> banner{this, "banner"};
  engine::Ref<engine::Text> title{this, "title"}, remainingTimeText{this, "remainingTimeText"};
  engine::Ref<engine::SceneObject> activeFrame{this, "activeFrame"}, badge{this, "badge"};
  rx::SerialDisposable clicks;
};

}  // namespace economy
