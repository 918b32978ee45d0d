// The scene "vip": the player's rank, and what each rank brings.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "scene/navigation/root_behaviour.h"
#include "scene/navigation/scene_navigator.h"

namespace common {
class HeaderMenuView;
}
namespace engine {
class Image;
}
namespace ui {
class AssetBundleImage;
}

namespace economy {

class VipBonusView;

class VipRootBehaviour : public scene::RootBehaviour {
 public:
  VipRootBehaviour();
  ~VipRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void ShowProgress();
  void ShowRank(size_t place);

  engine::Ref<common::HeaderMenuView> header;
  engine::Ref<engine::Button> buttonPrevRank, buttonNextRank, buttonShop;
  engine::Ref<ui::AssetBundleImage> image;
  engine::Ref<engine::Text> textLv, textNextLv;
  engine::Ref<engine::Image> nextPointBar;
  engine::Ref<VipBonusView> vipBonusView;
  size_t shownPlace = 0;  // among all ranks
};

}  // namespace economy
