// The life cycle of every dialog: creates the view when it is shown, locks the input during its animations, and
// releases everything after closing. Subclasses define the content (custom_dialog.h).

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

// Options that all dialogs of a builder share. Dialogs read them when they are needed, so changes also apply to open
// ones.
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
  // Plays the closing animation, calls the closed action and disposes the dialog.
  void Close();
  void ChangeParent(engine::SceneObject& parent) override;
  glm::vec2 GetPosition() const;  // relative to its parent

  // Removes the dialog at once, without the closed action.
  void Dispose() override;
  bool IsDisposed() const { return isDisposed; }
  bool IsKeptAcrossScenes() const { return builder->isKeptAcrossScenes; }
  rx::Observable<rx::Unit> ObserveDisposed() override { return disposed; }
  // Completes in the first frame after the disposal.
  engine::Wait UntilDisposed() const;

 protected:
  BaseDialog(std::shared_ptr<const DialogOptions> builder, const engine::Component& original);

  // Called when the view was created.
  virtual void Created(engine::SceneObject& object) = 0;
  // Called by a button: runs its action, then closes the dialog, even if the action fails. Only the first call counts.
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
