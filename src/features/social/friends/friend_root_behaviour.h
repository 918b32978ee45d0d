// The scene "friend": friends, requests and blocked players.

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}

namespace social {

class FriendView;

class FriendRootBehaviour : public scene::RootBehaviour {
 public:
  FriendRootBehaviour();
  ~FriendRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<FriendView> friendView{this, "friendView"};
};

}  // namespace social
