// The life of every dialog: it gets its view when it is shown, locks the player's input while it comes and goes, and
// releases all it holds when it has closed. What it is about, its subclasses say (custom_dialog.h).

#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <memory>

#include "engine/rx/subject.h"
#include "engine/scene/weak.h"
#include "engine/task/task.h"
#include "scene/window/elements.h"
#include "ui/dialogs/dialog_animations.h"
#include "ui/dialogs/dialog_spawners.h"
#include "ui/dialogs/dialog_view.h"

namespace engine {
class Component;
}

namespace ui {

// What dialogs of one builder share. They read it when they need it, so a change reaches those that are open.
struct DialogOptions {
  std::function<void()> showed, closed;
  BackKeyButton backKeyButton = BackKeyButton::Assign;
  bool isKeptAcrossScenes = false;
  const DialogSpawner* spawner = &ObjectPooling;
  const DialogAnimation* animation = &DialogAnimationByTweenInvokerForWindow;
};

class BaseDialog : public scene::IDialog, public engine::TaskOwner, public std::enable_shared_from_this<BaseDialog> {
 public:
  ~BaseDialog() override;

  void Show(engine::SceneObject& parent) override;
  // Plays the way out, runs the closed action and disposes of the dialog.
  void Close();
  void ChangeParent(engine::SceneObject& parent) override;
  glm::vec2 GetPosition() const;  // in its parent

  // Takes it away at once, without the closed action.
  void Dispose() override;
  bool IsDisposed() const { return isDisposed; }
  bool IsKeptAcrossScenes() const { return builder->isKeptAcrossScenes; }
  rx::Observable<rx::Unit> ObserveDisposed() override { return disposed; }
  // Over in the first frame after that.
  engine::Wait UntilDisposed() const;

 protected:
  BaseDialog(std::shared_ptr<const DialogOptions> builder, const engine::Component& original);

  // When the view is there.
  virtual void Created(engine::SceneObject& object) = 0;
  // What a button does: its own action first, then it closes, also if the action fails. Only the first one counts.
  void RunAndClose(const std::function<void()>& action);

 private:
  bool Warns() const;
  void Spawn(engine::SceneObject& parent);
  void HandleShowed(const rx::Disposable& lock);
  void HandleClosed();

  const std::shared_ptr<const DialogOptions> builder;
  const engine::Weak<const engine::Component> original;
  engine::Weak<engine::SceneObject> view;
  rx::Subject<rx::Unit> disposed;
  bool isSpawned = false;
  bool isClosing = false;
  bool isDisposed = false;
};

}  // namespace ui
