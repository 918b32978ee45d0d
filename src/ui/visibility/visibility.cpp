#include "ui/visibility/visibility.h"

#include "engine/log.h"
#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace ui {
namespace {

using Shown = rx::Observable<bool>;

// Combines two streams once both have emitted, then whenever one of them changes.
Shown Combine(const Shown& first, const Shown& second, bool (*rule)(bool, bool)) {
  return Shown::Create([=](const rx::SinkPtr<bool>& sink) {
    struct Flags {
      bool values[2] = {false, false};
      bool isReady = false;
    };
    const auto flags = std::make_shared<Flags>();
    const auto tell = [sink, flags, rule] { sink->OnNext(rule(flags->values[0], flags->values[1])); };
    for (const int i : {0, 1}) {
      const auto follow = [flags, tell, i](bool isShown) {
        if (std::exchange(flags->values[i], isShown) != isShown && flags->isReady) tell();
      };
      sink->Owns((i == 0 ? first : second).Subscribe(follow));
    }
    flags->isReady = true;
    tell();
  });
}

}  // namespace

Shown Visibility::ObserveState() {
  if (!state.HasValue()) state = defaultState.Get();
  return state;
}

Shown Sum(const Shown& first, const Shown& second) {
  return Combine(first, second, [](bool a, bool b) { return a || b; });
}

Shown Multiply(const Shown& first, const Shown& second) {
  return Combine(first, second, [](bool a, bool b) { return a && b; });
}

rx::Disposable StartCopyVisibility(const Shown& shown, engine::SceneObject& target) {
  return shown.Subscribe([object = engine::Weak<engine::SceneObject>(target)](bool isShown) {
    if (object) object->SetActive(isShown);
  });
}

rx::Disposable StartCopyVisibility(const Shown& shown, engine::Component& target) {
  return shown.Subscribe([component = engine::Weak<engine::Component>(target)](bool isShown) {
    if (component) component->SetEnabled(isShown);
  });
}

rx::Disposable StartCopyVisibility(const Shown& shown, Visibility& target) {
  return shown.Subscribe([&target](bool isShown) { target.SetState(isShown); });
}

Shown Debug(const Shown& shown, std::string label) {
  return shown.Do(
      [label = std::move(label)](bool isShown) { engine::LogInfo("[" + label + "] " + (isShown ? "Show" : "Hide")); });
}

}  // namespace ui
