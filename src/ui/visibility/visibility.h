// Whether a part of a view is shown. The layout says how it begins, code changes it, and what should follow does so.
// Anything else that is true or false joins in as a stream of bool:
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
  Visibility() = default;  // as the layout says, until code has its say
  explicit Visibility(bool isShown) { SetState(isShown); }

  void Show() { SetState(true); }
  void Hide() { SetState(false); }
  void SetState(bool isShown) { state = isShown; }
  // At once, and then every change.
  rx::Observable<bool> ObserveState();

 private:
  engine::Setting<bool> defaultState{this, "defaultState"};
  rx::ReactiveProperty<bool> state{std::nullopt};
};

// Shown while one of the two is, or while both are. What has told nothing yet is hidden.
rx::Observable<bool> Sum(const rx::Observable<bool>& first, const rx::Observable<bool>& second);
rx::Observable<bool> Multiply(const rx::Observable<bool>& first, const rx::Observable<bool>& second);

// Activates an object, enables a component, or shows another visibility, and the opposite. Targets that are gone are
// left alone.
rx::Disposable StartCopyVisibility(const rx::Observable<bool>& shown, engine::SceneObject& target);
rx::Disposable StartCopyVisibility(const rx::Observable<bool>& shown, engine::Component& target);
rx::Disposable StartCopyVisibility(const rx::Observable<bool>& shown, Visibility& target);

// Passes it on and writes each change to the log: "[badge] Show".
rx::Observable<bool> Debug(const rx::Observable<bool>& shown, std::string label);

}  // namespace ui
