// The scene "guild_shop": what the player's guild offers its members.

#pragma once

#include "scene/args/economy_args.h"
#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}

namespace economy {

class ShopView;

class GuildShopBehaviour : public scene::RootBehaviour {
 public:
  GuildShopBehaviour();
  ~GuildShopBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 protected:
  void Destroyed() override;

 private:
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ShopView> shopView{this, "shopView"};
  std::shared_ptr<scene::GuildShopArgs> arg;
};

}  // namespace economy
