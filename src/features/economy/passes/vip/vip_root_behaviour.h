// The scene "vip": the player's VIP rank, and the benefits of each rank.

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

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::Button> buttonPrevRank{this, "buttonPrevRank"};
  engine::Ref<engine::Button> buttonNextRank{this, "buttonNextRank"};
  engine::Ref<engine::Button> buttonShop{this, "buttonShop"};
  engine::Ref<ui::AssetBundleImage> image{this, "image"};
  engine::Ref<engine::Text> textLv{this, "textLv"}, textNextLv{this, "textNextLv"};
  engine::Ref<engine::Image> nextPointBar{this, "nextPointBar"};
  engine::Ref<VipBonusView> vipBonusView{this, "vipBonusView"};
  size_t shownPlace = 0;  // among all ranks
};

}  // namespace economy
