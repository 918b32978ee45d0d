// The camera with which a model films its own entrances and skill cut-ins. Timelines move its object.

#pragma once

#include "engine/camera/virtual_camera.h"

namespace figures {

class CutsceneCameraAnimator : public engine::Component {
 public:
  // Its priority keeps it off the screen except in the shots of a timeline. Battles know it by its name.
  engine::Ref<engine::VirtualCamera> virtualCamera{
      this, "virtualCamera", engine::LaidOut{R"({ "@name": "TimelineVCam", "priority": -1000, "@active": false })"}};
};

}  // namespace figures
