// The way from screen to screen: name the scene and give it what it needs to know.
//
//   Transition::Jump("shop", std::make_shared<ShopSceneParameter>());
//
// The router acts inside the call. While it is on its way to a scene, requests are lost.

#pragma once

#include <memory>
#include <string>

#include "engine/rx/observable.h"

namespace scene {

class Scene;

// What a scene is told. Whoever goes there, the screen and the history share the one object, so a screen may note in it
// what it wants to find again when the player comes back.
struct SceneArg {
  virtual ~SceneArg() = default;
};
using SceneArgPtr = std::shared_ptr<SceneArg>;

enum class State {
  Back,  // to the scene before
  Next,  // in place of this one
  Jump,  // on top of this one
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

// The client starts anew at the title.
struct SoftReset {
  static void Exec();
  static rx::Observable<rx::Unit> ObserveSoftReset();
};

// What becomes of a scene once it is loaded: it is given to the root of its screen, and the root has started it.
struct LifeCycle {
  static void Bind(Scene& scene);
  static rx::Observable<Scene*> ObserveBind();
  static void Started();
  static rx::Observable<rx::Unit> ObserveStarted();
  // The scene can't go on; see Scene::RunOrLeave.
  static void Failed(std::exception_ptr problem);
  static rx::Observable<std::exception_ptr> ObserveFailed();
};

}  // namespace scene
