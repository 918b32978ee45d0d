// Warns of a slow connection, and ends a lost one: the client starts anew.

#pragma once

#include "engine/scene/scene_object.h"
#include "features/gvg/session/connection_health.h"

namespace gvg {

class ConnectionCheck : public engine::Component {
 public:
  // From now on. Before that the field loads, and answers may be late.
  void Begin();

 private:
  void Update() override;
  void GiveUp();

  engine::Ref<engine::SceneObject> connectionErrorIcon{this, "connectionErrorIcon"};
  ConnectionHealth health;
  bool isWatching = false;
  double nextCheck = 0;
};

}  // namespace gvg
