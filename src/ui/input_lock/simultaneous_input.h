// Prevents two buttons from being pressed at the same time: after a tap, all bound buttons are disabled for a moment.

#pragma once

#include "app/singleton.h"
#include "engine/rx/property.h"

namespace engine {
class Button;
class Component;
}  // namespace engine

namespace ui {

class SharedInteractableLimitSimultaneousInput
    : public app::Singleton<SharedInteractableLimitSimultaneousInput, app::Lifetime::Process> {
 public:
  static constexpr double Duration = 0.1;  // seconds

  // `element` is disabled after a tap: the button's mask, or the button itself.
  rx::Disposable BindToOnClick(engine::Button& button, engine::Component& element);

 private:
  using Property = rx::ReactiveProperty<bool>;
  std::shared_ptr<Property> shared = std::make_shared<Property>(true);  // false for a moment after a tap
};

}  // namespace ui
