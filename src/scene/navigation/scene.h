// One visit of a logical scene, from the moment the router has loaded it until it moves on. The screen's root is given
// it; what is made for the visit belongs to it:
//
//   scene.Subscriptions() << view.ObserveClosed().Subscribe([&scene](auto) { scene.Done(); });
//
// Most scenes need no class of their own. One that prepares its screen, replaces requests or only decides where to go
// derives from this and is named in the table (scene_table.h).

#pragma once

#include <typeinfo>

#include "engine/scene/weak.h"
#include "engine/task/task.h"
#include "scene/navigation/transition.h"

namespace scene {

class RootBehaviour;
struct SceneRow;

// A step on the way back.
struct History {
  std::string name;
  SceneArgPtr arg;
};

class Scene : public engine::Entity {
 public:
  struct Visit {
    const SceneRow* row;
    SceneArgPtr arg;
    std::shared_ptr<History> history;
  };
  explicit Scene(Visit visit) : visit(std::move(visit)) {}

  std::string_view Name() const;      // "guild_joined_top"
  std::string_view LoadName() const;  // the engine scene that shows it: "guild_top"

  // What this transition brought; on the way back that is mostly nothing. An argument of another kind is an error.
  template <class T = SceneArg>
  std::shared_ptr<T> GetArg() const {
    return Cast<T>(visit.arg);
  }
  // What is kept for this place in the history.
  template <class T = SceneArg>
  std::shared_ptr<T> GetHistoryArg() const {
    return Cast<T>(visit.history->arg);
  }
  void SetArg(SceneArgPtr arg) { visit.history->arg = std::move(arg); }
  // The first of the two that there is.
  template <class T>
  std::shared_ptr<T> GetAnyArg() const {
    const auto arg = GetArg<T>();
    return arg ? arg : GetHistoryArg<T>();
  }
  // And if there is none, a new one that is kept.
  template <class T>
  std::shared_ptr<T> GetOrMakeArg(const std::function<std::shared_ptr<T>()>& make = std::make_shared<T>) {
    if (const auto arg = GetAnyArg<T>()) return arg;
    const auto made = make();
    SetArg(made);
    return made;
  }

  // The player has finished here: for most scenes the way back.
  void Done() const;
  // Like Run(), for work that the screen can't do without, such as its start. If it fails or is refused, the player is
  // told and taken to the scene before, or home, or to the title.
  void RunOrLeave(engine::Task<> work);

  // ---- for scenes with a class of their own
  // Around the start of the screen's root, which may be a stand-in.
  virtual engine::Task<> PrepareAsync(RootBehaviour& root);
  virtual engine::Task<> PostAsync(RootBehaviour& root);
  // What the router hears while the player is here.
  virtual rx::Observable<TransitionArg> ObserveTransition();
  // A scene that only decides where to go tells it here, and is never shown.
  virtual std::optional<TransitionArg> Branch() { return {}; }

  // For the router: the visit is over.
  void End();

 private:
  template <class T>
  std::shared_ptr<T> Cast(const SceneArgPtr& arg) const {
    auto cast = std::dynamic_pointer_cast<T>(arg);
    if (arg && !cast) ThrowWrongArg(*arg, typeid(T));
    return cast;
  }
  [[noreturn]] void ThrowWrongArg(const SceneArg& arg, const std::type_info& wanted) const;

  Visit visit;
};

}  // namespace scene
