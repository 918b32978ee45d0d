// The splash screen at the start. A tap skips it.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

namespace scene {

class SplashScreen : public engine::Component {
 public:
  SplashScreen();
  // Completes at the end of the animation.
  engine::Task<> Play();

 private:
  engine::Ref<engine::Button> button{this, "button"};  // covers the screen
  engine::Ref<engine::Image> logo{this, "logo"};
};

}  // namespace scene
