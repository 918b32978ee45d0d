// Keeps the player from pressing two buttons at once: after a tap, all buttons that are bound rest for a moment.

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

  // `element` is what gets locked: the button's mask, or the button itself.
  rx::Disposable BindToOnClick(engine::Button& button, engine::Component& element);

 private:
  using Property = rx::ReactiveProperty<bool>;
  std::shared_ptr<Property> shared = std::make_shared<Property>(true);  // whether a tap may start
};

}  // namespace ui
