// The named scenes of the engine: a screen's whole content, of which one at a time is there.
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
  // How the objects of a scene come to be. A scene without this is the layout "Scenes/" and its name.
  static void Register(const std::string& name, std::function<void()> build);
  // The same for a scene that isn't built yet; Register replaces it.
  static void RegisterPlaceholder(const std::string& name, std::function<void()> build);
  static bool IsPlaceholder(const std::string& name);

  // At the end of this frame the old scene goes, except for what is marked to stay, and the new one comes: all its
  // objects wake together, and start in the next frame. An unknown scene fails at once and changes nothing.
  static Task<> Load(std::string name);

  // None before the first was loaded.
  static const std::string& Active();
  // The name of a scene when its objects are gone.
  static rx::Observable<std::string> ObserveUnloaded();
};

}  // namespace engine
