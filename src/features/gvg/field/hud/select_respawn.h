// Shown while the own player is out: how long that lasts, and where it comes back. Then it asks the server to return.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/gvg/field/objects/player_controller.h"

namespace gvg {

class SelectRespawn : public engine::Component {
 public:
  void Initialize(PlayerController& figure);

 private:
  // Also while the panel is hidden.
  void Follow();
  void ShowPlaces(const War& war, eTeam team);
  void Choose(size_t index);
  void SendRespawn(const Player& player);

  engine::Ref<engine::SceneObject> panel{this, "panel"};
  engine::Ref<engine::Text> reason{this, "reason"}, remaining{this, "remaining"};
  engine::Ref<engine::SceneObject> places{this, "places"};
  engine::RefList<engine::Button> placeButtons{this, "placeButtons", 4};
  engine::RefList<engine::Text> placeNames{this, "placeNames", 4};

  engine::Weak<PlayerController> figure;
  std::vector<int> returnFacilityIds;  // the sanctuary first
  int returnFacilityId = 0;
  bool isOut = false;  // until the server lets it return
  double nextRequest = 0;
};

}  // namespace gvg
