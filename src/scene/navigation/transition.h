// Opens another scene by its name, with an optional argument:
//
//   Transition::Jump("shop", std::make_shared<ShopSceneParameter>());
//
// The router acts within the call. Requests during a transition are ignored.

#pragma once

#include <memory>
#include <string>

#include "engine/rx/observable.h"

namespace scene {

class Scene;

// The argument of a scene. The caller, the screen and the history share the object, so a screen can store state in it
// for the player's return.
struct SceneArg {
  virtual ~SceneArg() = default;
};
using SceneArgPtr = std::shared_ptr<SceneArg>;

enum class State {
  Back,  // to the previous scene
  Next,  // replaces the current scene
  Jump,  // opens above the current scene
};

struct TransitionArg {
  State nextState = State::Back;
  std::string nextScene = {};
  SceneArgPtr nextArg = {};
};

struct Transition {
  static void Jump(std::string scene, SceneArgPtr arg = {}) { Exec({State::Jump, std::move(scene), std::move(arg)}); }
  static void Next(std::string scene, SceneArgPtr arg = {}) { Exec({State::Next, std::move(scene), std::move(arg)}); }
  static void Back(SceneArgPtr arg = {}) { Exec({State::Back, {}, std::move(arg)}); }
  static void Exec(const TransitionArg& next);
  static rx::Observable<TransitionArg> ObserveTransition();
};

// Restarts the client at the title.
struct SoftReset {
  static void Exec();
  static rx::Observable<rx::Unit> ObserveSoftReset();
};

// Events of a loaded scene: its screen's root has received it, and has started it.
struct LifeCycle {
  static void Bind(Scene& scene);
  static rx::Observable<Scene*> ObserveBind();
  static void Started();
  static rx::Observable<rx::Unit> ObserveStarted();
  // Reports that the scene can't continue; see Scene::RunOrLeave.
  static void Failed(std::exception_ptr problem);
  static rx::Observable<std::exception_ptr> ObserveFailed();
};

}  // namespace scene
