// What switches screen elements off while the client's input lock holds. Each stands beside what it switches:
//
//   button.Object().Add<ButtonInteractableMask>();
//
// LockNewButtons() gives one to every button that a layout makes.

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

// Why an element is locked. It is free when no reason is left.
enum class SharedInteractableLockFlag {
  None = 0,
  Mask = 1,                    // the client's lock covers its level
  LimitSimultaneousInput = 2,  // another button was just tapped
  Component = 4,               // the view it belongs to says so
};

// A lock reason that layouts name: "Dialog".
struct LockLevel {
  app::InteractableMask mask = app::InteractableMask::Default;
};
void ReadValue(const engine::Layout& layout, LockLevel& level);

class AbstractInteractableMask : public engine::Component {
 public:
  using Flag = SharedInteractableLockFlag;
  void Lock(Flag reason = Flag::Component);
  void UnLock(Flag reason = Flag::Component);

  // The weakest reason that locks it. "None" is locked for good.
  app::InteractableMask GetInteractableMask() const { return interactableMask->mask; }
  void SetInteractableMask(app::InteractableMask level) { interactableMask = LockLevel{level}; }

 protected:
  void Created() override;
  virtual void DoLock(bool isLocked) = 0;

 private:
  engine::Setting<LockLevel> interactableMask{this, "interactableMask"};
  int lockFlag = 0;
};

// What it switches is by default the first such component on its object.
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
  engine::Setting<bool> changeInteractable{this, "changeInteractable"};  // so that it looks switched off
};

class SelectableInteractableMask : public SelectableInteractableMaskBase<engine::Selectable> {};

// Only one button reacts at a time.
class ButtonInteractableMask : public SelectableInteractableMaskBase<engine::Button> {
 public:
  // Takes the level that its dialog asks for, and so do copies in theirs: rows are made outside the dialog.
  void FollowDialog();

 protected:
  void Created() override;

 private:
  engine::Setting<bool> followsDialog{this, "followsDialog"};
};

// All touches of a canvas.
class GraphicRaycasterInteractableMask : public BehaviourInteractableMask<engine::GraphicRaycaster> {};

// The player may finish typing.
class ChatInputFieldInteractableMask : public BehaviourInteractableMask<engine::InputField> {
 protected:
  void DoLock(bool isLocked) override;
};

// Whether a reason, or a weaker one than it, covers the level.
bool IsLocking(app::InteractableMask reasons, app::InteractableMask level);

// Each value says whether the element can be used. What is no mask itself is switched off and on.
rx::Disposable SubscribeToLock(const rx::Observable<bool>& usable, engine::Component& element,
                               SharedInteractableLockFlag reason);

// The clicks that come while nothing holds the input lock, whatever the button's own lock level is.
rx::Observable<rx::Unit> OnClickUnmaskedAsObservable(const engine::Button& button);

// Whether a button can be pressed, without a change of its look. Button::SetEnabled lasts only until the next lock
// ends.
void SetUsable(engine::Button& button, bool isUsable);

// From now on every button that is built gets a mask. Those of dialogs get the level that their view asks for.
rx::Disposable LockNewButtons();

}  // namespace ui
