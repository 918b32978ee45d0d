// The engine's named scenes: each is a screen's whole content, and one is loaded at a time.
//
//   Scenes::Register("title", [] { Build<TitleRoot>(); });
//   co_await Scenes::Load("title");

#pragma once

#include <functional>
#include <string>

#include "engine/rx/observable.h"
#include "engine/task/task.h"

namespace engine {

class Scenes {
 public:
  // Registers a scene's builder. A scene without one is the layout "Scenes/" and its name.
  static void Register(const std::string& name, std::function<void()> build);
  // The same for a scene that isn't built yet; Register replaces it.
  static void RegisterPlaceholder(const std::string& name, std::function<void()> build);
  static bool IsPlaceholder(const std::string& name);

  // At the end of this frame the old scene is destroyed, except for persistent objects, and the new one is built: its
  // objects are activated together, and start in the next frame. An unknown scene fails at once and changes nothing.
  static Task<> Load(std::string name);

  // None before the first was loaded.
  static const std::string& Active();
  // The name of a scene, after its objects were destroyed.
  static rx::Observable<std::string> ObserveUnloaded();
};

}  // namespace engine
