// Shows the player which of their passive skills has been triggered.

#pragma once

#include "features/battle/hud/fading_view.h"
#include "ui/images/asset_bundle_image.h"

namespace battle {

class PassiveSkillNotificationDisplay : public FadingView {
 public:
  // Shows the icon of the equipment with the skill, or the skill's own icon if `equipmentId` is 0.
  void Show(uint32_t passiveId, uint32_t equipmentId);

 private:
  engine::Ref<ui::AssetBundleImage> icon{this, "icon"};
  engine::Ref<engine::Text> text{this, "text"};
};

class PassiveSkillNotificationView : public HudWidget {
 public:
  void Pop(uint32_t passiveId, uint32_t equipmentId) { NextInPool(notifications, index).Show(passiveId, equipmentId); }
  void SetThinner(bool isThin) { SetAlpha(isThin ? 0.3f : 1); }

 private:
  engine::RefList<PassiveSkillNotificationDisplay> notifications{this, "notifications", 3};
  size_t index = 0;
};

}  // namespace battle
