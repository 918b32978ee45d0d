// Components that disable a screen element while the client's input is locked. Each is on the object of its element:
//
//   button.Object().Add<ButtonInteractableMask>();
//
// LockNewButtons() adds one to every button that a layout creates.

#pragma once

#include "app/busy/shared_interactable_mask.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class GraphicRaycaster;
class InputField;
class Selectable;
}  // namespace engine

namespace ui {

// The reasons for disabling an element. It is enabled when none is left.
enum class SharedInteractableLockFlag {
  None = 0,
  Mask = 1,                    // the client's lock includes the element's level
  LimitSimultaneousInput = 2,  // another button was just tapped
  Component = 4,               // its own view has disabled it
};

// A lock level with its name in layouts, such as "Dialog".
struct LockLevel {
  app::InteractableMask mask = app::InteractableMask::Default;
};
void ReadValue(const engine::Layout& layout, LockLevel& level);

class AbstractInteractableMask : public engine::Component {
 public:
  using Flag = SharedInteractableLockFlag;
  void Lock(Flag reason = Flag::Component);
  void UnLock(Flag reason = Flag::Component);

  // The weakest lock that disables the element. "None" disables it permanently.
  app::InteractableMask GetInteractableMask() const { return interactableMask->mask; }
  void SetInteractableMask(app::InteractableMask level) { interactableMask = LockLevel{level}; }

 protected:
  void Created() override;
  virtual void DoLock(bool isLocked) = 0;

 private:
  engine::Setting<LockLevel> interactableMask{this, "interactableMask"};
  int lockFlag = 0;
};

// Disables the first component of type T on its object, unless the layout names another.
template <class T>
class BehaviourInteractableMask : public AbstractInteractableMask {
 protected:
  BehaviourInteractableMask();
  void Created() override;
  void DoLock(bool isLocked) override;

  engine::Ref<T> target{this, "target", engine::OnSelf, engine::Optional};
};

template <class T>
class SelectableInteractableMaskBase : public BehaviourInteractableMask<T> {
 protected:
  void DoLock(bool isLocked) override;

 private:
  engine::Setting<bool> changeInteractable{this, "changeInteractable"};  // shows the element as disabled
};

class SelectableInteractableMask : public SelectableInteractableMaskBase<engine::Selectable> {};

// Also prevents several buttons from being pressed at the same time.
class ButtonInteractableMask : public SelectableInteractableMaskBase<engine::Button> {
 public:
  // Uses the lock level of the dialog that contains the button. This also applies to copies, such as list rows, which
  // are created outside the dialog.
  void FollowDialog();

 protected:
  void Created() override;

 private:
  engine::Setting<bool> followsDialog{this, "followsDialog"};
};

// Disables all touches on a canvas.
class GraphicRaycasterInteractableMask : public BehaviourInteractableMask<engine::GraphicRaycaster> {};

// Doesn't disable a field that the player is editing.
class ChatInputFieldInteractableMask : public BehaviourInteractableMask<engine::InputField> {
 protected:
  void DoLock(bool isLocked) override;
};

// Tells whether the current locks include a level; stronger ones include all weaker levels.
bool IsLocking(app::InteractableMask reasons, app::InteractableMask level);

// Disables an element while the stream's value is false. An element without a mask is disabled directly.
rx::Disposable SubscribeToLock(const rx::Observable<bool>& usable, engine::Component& element,
                               SharedInteractableLockFlag reason);

// Emits clicks that happen while nothing locks the input, regardless of the button's own level.
rx::Observable<rx::Unit> OnClickUnmaskedAsObservable(const engine::Button& button);

// Enables or disables a button without changing its look. Button::SetEnabled wouldn't work, as the end of the next lock
// would override it.
void SetUsable(engine::Button& button, bool isUsable);

// Adds a mask to every button that is created from now on. Buttons in dialogs use the level of their view.
rx::Disposable LockNewButtons();

}  // namespace ui
