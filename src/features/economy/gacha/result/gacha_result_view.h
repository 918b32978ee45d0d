// All rewards of a draw, the ceiling points that it added, and the buttons that draw again.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/scroll_area.h"
#include "features/common/icons/equipment_icon_view.h"
#include "features/economy/gacha/draw/gacha_button_view.h"
#include "features/economy/gacha/reveal/gacha_category_label.h"
#include "features/economy/gacha/rules/gacha_reveal.h"

namespace economy {

class GachaRewardIconView : public engine::Component {
 public:
  void Show(const GachaResultEquipmentData& reward);
  void Appear() { face->SetActive(true); }

 private:
  engine::Ref<engine::SceneObject> face{this, "face"};
  engine::Ref<engine::RawImage> background{this, "background"};
  engine::Ref<common::EquipmentIconView> iconView{this, "iconView"};
  engine::Ref<GachaCategoryLabel> category{this, "category"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, limitbreakValue{this, "limitbreakValue"};
  engine::Ref<engine::SceneObject> pickupObject{this, "pickupObject"}, bonusIconObj{this, "bonusIconObj"};
};

class GachaResultView : public engine::Component {
 public:
  // Shows the icons one after another; done when all are shown.
  engine::Task<> SetGachaRewards(RewardDataList rewards);
  void ShowGachaCeilingReceivePoint(uint32_t start, uint32_t end);  // counts up; nothing without a gain
  void ShowNotice(const std::string& text);

  engine::Ref<GachaButtonView> gachaAdButtonView{this, "gachaAdButtonView"}, gachaButtonView{this, "gachaButtonView"};
  engine::Ref<engine::Button> backButton{this, "backButton"};

 private:
  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  engine::RefList<engine::SceneObject> rows{this, "rows", 8};
  engine::Template<GachaRewardIconView> icon{this, "icon"};
  engine::Ref<engine::SceneObject> ceilingRoot{this, "ceilingRoot"};
  engine::Ref<engine::Text> pointsText{this, "pointsText"}, gainText{this, "gainText"};
  engine::Ref<engine::Text> noticeText{this, "noticeText"};
};

}  // namespace economy
