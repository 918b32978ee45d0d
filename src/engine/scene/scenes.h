// Loads named scenes. A scene is the whole content of a screen, and only one is loaded at a time.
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
  // Registers the function that builds a scene. Other scenes are built from the layout "Scenes/" followed by their
  // name.
  static void Register(const std::string& name, std::function<void()> build);

  // Builds the new scene at the end of this frame and activates it at the end of the next one: then the old scene is
  // destroyed, except for persistent objects. The new objects start in the frame after. If the scene is unknown or
  // can't be built, the old one stays.
  static Task<> Load(std::string name);

  // Empty before the first scene was loaded.
  static const std::string& Active();
  // Emits a scene's name after its objects were destroyed.
  static rx::Observable<std::string> ObserveUnloaded();
};

}  // namespace engine
