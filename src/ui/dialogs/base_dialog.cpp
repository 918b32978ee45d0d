/*
 * Takes a dialog from spawning its view to destroying it. Show() and Close() each lock the input
 * and start an animation, whose end runs the matching action; after closing, that leads to
 * Dispose(). Disposal can also come at any other moment and is final: later calls to Show(),
 * Close() or ChangeParent() only log a warning. Callbacks may drop the last reference to the
 * dialog, so the steps that run them first take a shared pointer, which requires that a shared_ptr
 * owns the dialog.
 */
#include "ui/dialogs/base_dialog.h"

#include <map>

#include "app/busy/shared_interactable_mask.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/loop/per_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/ui/rect_transform.h"
#include "ui/layout_components.h"
#include "ui/sounds/in_build_se.h"

namespace ui {
namespace {

// If the layout doesn't place a view, it gets the dialog's frame, with its parts in a column and its buttons at the
// end.
void GiveRoom(engine::SceneObject& view) {
  if (engine::RectTransform::Of(view).Place() != engine::RectPlace()) return;
  RegisterLayoutComponents();
  engine::ApplyStyle(view, "dialog");
  if (engine::SceneObject* const buttons = view.Child("buttons")) buttons->MoveToFront();
}

// Dialogs may open or close together. Twice at once, their sound would be twice as loud.
void PlayOnceAFrame(InBuildSe sound) {
  struct Played {
    std::map<InBuildSe, std::optional<uint64_t>> frames;
  };
  const uint64_t frame = engine::FrameLoop::Current().Time().frame;
  // Stores the current frame and compares it with the previous one. If two dialogs open in frame
  // 120, the first call finds another frame or none and plays; the second finds 120 and stays
  // silent.
  if (std::exchange(engine::PerLoop<Played>().frames[sound], frame) != frame) Play(sound);
}

}  // namespace

void ThrowInvalidBackKey(BackKeyButton button) {
  throw engine::ArgumentError(engine::Format("Invalid back key button:{0}", engine::EnumName(button)), "backKeyButton");
}

BaseDialog::BaseDialog(std::shared_ptr<const DialogOptions> builder, const engine::Component& original)
    : builder(std::move(builder)), original(original) {}

BaseDialog::~BaseDialog() { Dispose(); }

bool BaseDialog::Warns() const {
  if (isDisposed) engine::LogWarning("Dialog already disposed!!");
  return isDisposed;
}

void BaseDialog::Show(engine::SceneObject& parent) {
  if (Warns()) return;
  const auto keep = shared_from_this();
  PlayOnceAFrame(InBuildSe::SubMenuOpen);
  // The flag is set before spawning, so a failed or nested attempt is not repeated. Showing the
  // dialog again only replays the animation.
  if (!std::exchange(isSpawned, true)) Spawn(parent);
  // Null if the spawner gave no object, or if the dialog was disposed while its content was
  // created.
  if (!view) return;
  const rx::Disposable lock = app::LockInput(app::InteractableMask::Dialog);
  // Kept here as well as in the callback, so that a disposal during the animation also releases
  // the input.
  subscriptions << lock;
  const auto showing = builder->animation->show(*view);
  subscriptions << showing.OnDone([this, lock] { HandleShowed(lock); }) << showing.Owned();
}

void BaseDialog::Spawn(engine::SceneObject& parent) {
  engine::SceneObject* const object = builder->spawner->spawn(*original, parent);
  if (!object) return;
  view = object;
  GiveRoom(*object);
  if (builder->animation->setsPlace) object->Transform().SetLocalPosition(builder->animation->initialPosition);
  object->SetActive(true);
  subscriptions << object->ObserveDestroyed().Subscribe([this, name = object->Name()](auto) {
    engine::LogError("View object was destroyed by self. " + name);
    Dispose();
  });
  try {
    Created(*object);
  } catch (...) {
    Dispose();  // otherwise it would block the screen
    throw;
  }
}

void BaseDialog::HandleShowed(const rx::Disposable& lock) {
  const auto keep = shared_from_this();
  // The action is copied because the shared options may change while it runs. The input stays
  // locked until it returns.
  if (const auto showed = builder->showed) engine::RunContained(showed);
  lock.Dispose();
}

void BaseDialog::Close() {
  if (Warns()) return;
  const auto keep = shared_from_this();
  if (!view) {
    engine::LogError("viewObject is null");
    // There is no animation to wait for, so the dialog goes at once and the closed action is not
    // called.
    return Dispose();
  }
  PlayOnceAFrame(InBuildSe::SubMenuClose);
  isClosing = true;
  // No callback releases this lock; it lasts until Dispose() clears the subscriptions.
  subscriptions << app::LockInput(app::InteractableMask::Dialog);
  const auto closing = builder->animation->close(*view);
  subscriptions << closing.OnDone([this] { HandleClosed(); }) << closing.Owned();
}

void BaseDialog::HandleClosed() {
  const auto keep = shared_from_this();
  if (const auto closed = builder->closed) engine::RunContained(closed);
  Dispose();
}

void BaseDialog::RunAndClose(const std::function<void()>& action) {
  // Close() sets the same flag, so a second click is ignored both while the action runs and during
  // the closing animation.
  if (std::exchange(isClosing, true)) return;
  const auto keep = shared_from_this();
  if (const auto run = action) engine::RunContained(run);  // a copy, as the action may replace itself
  if (!isDisposed) Close();                                // the action may have changed the scene
}

void BaseDialog::ChangeParent(engine::SceneObject& parent) {
  if (Warns()) return;
  if (!view) return engine::LogError("viewObject is null");
  view->SetParent(&parent);
}

glm::vec2 BaseDialog::GetPosition() const {
  return view ? engine::RectTransform::Of(*view).AnchoredPosition() : glm::vec2(0);
}

void BaseDialog::Dispose() {
  if (std::exchange(isDisposed, true)) return;
  // The destructor also calls this, when no shared owner is left. shared_from_this() would throw
  // then, while lock() just gives null.
  const auto keep = weak_from_this().lock();
  // Observers are told while the view still exists, but IsDisposed() is already true, and a nested
  // Dispose() returns at once.
  disposed.OnNext({});
  disposed.OnCompleted();
  if (view) builder->spawner->destroy(*std::exchange(view, nullptr));
  subscriptions.Dispose();
}

engine::Wait BaseDialog::UntilDisposed() const {
  // The weak pointer keeps the wait from prolonging the dialog's life; a dialog that is gone
  // counts as disposed.
  return engine::Until([dialog = weak_from_this()] {
    const auto still = dialog.lock();
    return !still || still->IsDisposed();
  });
}

}  // namespace ui
