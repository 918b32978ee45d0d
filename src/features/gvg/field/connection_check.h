// Warns about a slow connection. If the connection is lost, the client restarts.

#pragma once

#include "engine/scene/scene_object.h"
#include "features/gvg/session/connection_health.h"

namespace gvg {

class ConnectionCheck : public engine::Component {
 public:
  // Starts the checks. Call it once the field has loaded, since answers may be late before that.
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
