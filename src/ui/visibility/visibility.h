// The visibility of a part of a view. The layout defines its initial state, code changes it, and objects can follow it.
// Other conditions are combined with it as streams of bool:
//
//   engine::Nested<Visibility> badge{this, "badge"};        // "badge": { "defaultState": true }
//
//   const auto shown = Multiply(badge->ObserveState(), model.ObserveNews().Select([](int count) { return count > 0;
//   })); subscriptions << StartCopyVisibility(shown, *icon);

#pragma once

#include <string>

#include "engine/rx/property.h"
#include "engine/scene/fields.h"

namespace engine {
class Component;
class SceneObject;
}  // namespace engine

namespace ui {

class Visibility : public engine::Block {
 public:
  Visibility() = default;  // uses the layout's state until code changes it
  explicit Visibility(bool isShown) { SetState(isShown); }

  void Show() { SetState(true); }
  void Hide() { SetState(false); }
  void SetState(bool isShown) { state = isShown; }
  // Emits the current state, then every change.
  rx::Observable<bool> ObserveState();

 private:
  engine::Setting<bool> defaultState{this, "defaultState"};
  rx::ReactiveProperty<bool> state{std::nullopt};
};

// Combine two streams: Sum is true if one of them is, Multiply if both are. A stream without a value counts as false.
rx::Observable<bool> Sum(const rx::Observable<bool>& first, const rx::Observable<bool>& second);
rx::Observable<bool> Multiply(const rx::Observable<bool>& first, const rx::Observable<bool>& second);

// Activates an object, enables a component or shows another visibility while the stream is true. Destroyed targets are
// ignored.
rx::Disposable StartCopyVisibility(const rx::Observable<bool>& shown, engine::SceneObject& target);
rx::Disposable StartCopyVisibility(const rx::Observable<bool>& shown, engine::Component& target);
rx::Disposable StartCopyVisibility(const rx::Observable<bool>& shown, Visibility& target);

// Forwards the stream and logs each change: "[badge] Show".
rx::Observable<bool> Debug(const rx::Observable<bool>& shown, std::string label);

}  // namespace ui
