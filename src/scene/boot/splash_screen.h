// The first thing that players see. A tap takes it away.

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
  // Done when it is over.
  engine::Task<> Play();

 private:
  engine::Ref<engine::Button> button{this, "button"};  // covers the screen
  engine::Ref<engine::Image> logo{this, "logo"};
};

}  // namespace scene
