// The scene "shop".

#pragma once

#include "scene/args/economy_args.h"
#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}

namespace economy {

class ShopView;

class ShopRootBehaviour : public scene::RootBehaviour {
 public:
  ShopRootBehaviour();
  ~ShopRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 protected:
  void Destroyed() override;

 private:
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ShopView> shopView{this, "shopView"};
  std::shared_ptr<scene::ShopSceneParameter> arg;
};

}  // namespace economy
