// A visit to a logical scene, from its loading until the player leaves. The screen's root receives it, and it owns
// everything that was created for the visit:
//
//   scene.Subscriptions() << view.ObserveClosed().Subscribe([&scene](auto) { scene.Done(); });
//
// Most scenes need no class of their own. Scenes that prepare their screen, replace transitions or only decide where to
// go derive from this and are named in scene_table.h.

#pragma once

#include <typeinfo>

#include "engine/scene/weak.h"
#include "engine/task/task.h"
#include "scene/navigation/transition.h"

namespace scene {

class RootBehaviour;
struct SceneRow;

// An entry of the history.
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

  std::string_view Name() const;      // such as "guild_joined_top"
  std::string_view LoadName() const;  // the engine scene with its screen, such as "guild_top"

  // Returns this transition's argument, which is usually null when the player returns. An argument of another type
  // throws.
  template <class T = SceneArg>
  std::shared_ptr<T> GetArg() const {
    return Cast<T>(visit.arg);
  }
  // Returns the argument that the history keeps for this scene.
  template <class T = SceneArg>
  std::shared_ptr<T> GetHistoryArg() const {
    return Cast<T>(visit.history->arg);
  }
  void SetArg(SceneArgPtr arg) { visit.history->arg = std::move(arg); }
  // Returns the transition's argument, or else the one in the history.
  template <class T>
  std::shared_ptr<T> GetAnyArg() const {
    const auto arg = GetArg<T>();
    return arg ? arg : GetHistoryArg<T>();
  }
  // If both are missing, creates an argument and keeps it in the history.
  template <class T>
  std::shared_ptr<T> GetOrMakeArg(const std::function<std::shared_ptr<T>()>& make = std::make_shared<T>) {
    if (const auto arg = GetAnyArg<T>()) return arg;
    const auto made = make();
    SetArg(made);
    return made;
  }

  // Ends the visit when the player has finished. Most scenes then return to the previous one.
  void Done() const;
  // Like Run(), but for indispensable tasks such as the screen's start. If the task fails or is refused, the player
  // sees a message and goes to the previous scene, the home field or the title.
  void RunOrLeave(engine::Task<> work);

  // ---- For derived classes.
  // Runs around the start of the screen's root, which may be a stand-in.
  virtual engine::Task<> PrepareAsync(RootBehaviour& root);
  virtual engine::Task<> PostAsync(RootBehaviour& root);
  // The transitions that the router receives while the player is in this scene.
  virtual rx::Observable<TransitionArg> ObserveTransition();
  // Scenes that only decide where to go return the target here, and are never shown.
  virtual std::optional<TransitionArg> Branch() { return {}; }

  // Called by the router at the end of the visit.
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
