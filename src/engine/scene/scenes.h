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

  // At the end of this frame the new scene is built. At the end of the next one it takes over: the old scene is
  // destroyed, except for persistent objects, and the new objects are activated together, to start in the frame after.
  // A scene that is unknown or can't be built changes nothing.
  static Task<> Load(std::string name);

  // None before the first was loaded.
  static const std::string& Active();
  // The name of a scene, after its objects were destroyed.
  static rx::Observable<std::string> ObserveUnloaded();
};

}  // namespace engine
