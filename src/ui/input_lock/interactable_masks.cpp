#include "ui/input_lock/interactable_masks.h"

#include <map>

#include "engine/errors.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input_field.h"
#include "ui/dialogs/dialog_view.h"
#include "ui/input_lock/simultaneous_input.h"

namespace ui {

using app::InteractableMask;

void ReadValue(const engine::Layout& layout, LockLevel& level) {
  static const std::map<std::string, InteractableMask> names = {
      {"None", InteractableMask::None},
      {"Default", InteractableMask::Default},
      {"Connecting", InteractableMask::Connecting},
      {"Dialog", InteractableMask::Dialog},
      {"Transition", InteractableMask::Transition},
      {"Network", InteractableMask::Network},
      {"Root", InteractableMask::Root},
  };
  const auto found = names.find(layout.Text());
  if (found == names.end()) throw engine::FormatError("There is no lock level named " + layout.Text() + ".");
  level.mask = found->second;
}

void AbstractInteractableMask::Lock(Flag reason) {
  lockFlag |= static_cast<int>(reason);
  DoLock(lockFlag != 0);
}

void AbstractInteractableMask::UnLock(Flag reason) {
  lockFlag &= ~static_cast<int>(reason);
  DoLock(lockFlag != 0);
}

void AbstractInteractableMask::Created() {
  const auto usable = app::SharedInteractableMask::Instance().ObserveMask().Select(
      [this](InteractableMask reasons) { return !IsLocking(reasons, GetInteractableMask()); });
  subscriptions << SubscribeToLock(usable, *this, Flag::Mask);
}

template <class T>
BehaviourInteractableMask<T>::BehaviourInteractableMask() = default;

template <class T>
void BehaviourInteractableMask<T>::Created() {
  if (!target) target = Object().template Get<T>();
  AbstractInteractableMask::Created();
}

template <class T>
void BehaviourInteractableMask<T>::DoLock(bool isLocked) {
  if (target) target->SetEnabled(!isLocked);
}

template <class T>
void SelectableInteractableMaskBase<T>::DoLock(bool isLocked) {
  BehaviourInteractableMask<T>::DoLock(isLocked);
  if (changeInteractable && this->target) this->target->SetInteractable(!isLocked);
}

template class BehaviourInteractableMask<engine::Selectable>;
template class BehaviourInteractableMask<engine::Button>;
template class BehaviourInteractableMask<engine::GraphicRaycaster>;
template class BehaviourInteractableMask<engine::InputField>;
template class SelectableInteractableMaskBase<engine::Selectable>;
template class SelectableInteractableMaskBase<engine::Button>;

void ButtonInteractableMask::FollowDialog() {
  followsDialog = true;
  const auto* const dialog = Object().GetInParents<IDialogView>();
  SetInteractableMask(dialog ? dialog->LockLevel() : InteractableMask::Default);
}

void ButtonInteractableMask::Created() {
  if (followsDialog) FollowDialog();
  SelectableInteractableMaskBase::Created();
  if (target) subscriptions << SharedInteractableLimitSimultaneousInput::Instance().BindToOnClick(*target, *this);
}

void ChatInputFieldInteractableMask::DoLock(bool isLocked) {
  if (!isLocked || !target || !target->IsEdited()) BehaviourInteractableMask::DoLock(isLocked);
}

bool IsLocking(InteractableMask reasons, InteractableMask level) {
  // A strong lock also disables all weaker levels, so set all bits below the highest one.
  auto smeared = static_cast<uint32_t>(reasons);
  for (const int shift : {1, 2, 4, 8, 16}) smeared |= smeared >> shift;
  const auto wanted = static_cast<uint32_t>(level);
  return (smeared & wanted) == wanted;
}

rx::Disposable SubscribeToLock(const rx::Observable<bool>& usable, engine::Component& element,
                               SharedInteractableLockFlag reason) {
  const engine::Weak<engine::Component> target = element;
  return usable.TakeWhile([target](bool) { return static_cast<bool>(target); })
      .Subscribe([target, reason](bool isUsable) {
        auto* const mask = dynamic_cast<AbstractInteractableMask*>(target.Get());
        if (!mask) return target->SetEnabled(isUsable);
        isUsable ? mask->UnLock(reason) : mask->Lock(reason);
      });
}

rx::Observable<rx::Unit> OnClickUnmaskedAsObservable(const engine::Button& button) {
  return button.ObserveClick().Where(
      [](rx::Unit) { return app::SharedInteractableMask::Instance().Mask() == InteractableMask::None; });
}

void SetUsable(engine::Button& button, bool isUsable) {
  auto& mask = button.Object().GetOrAdd<ButtonInteractableMask>();
  isUsable ? mask.UnLock() : mask.Lock();
}

rx::Disposable LockNewButtons() {
  return engine::ObserveNewButtons().Subscribe([](engine::Button* button) {
    auto& object = button->Object();
    if (!object.Get<AbstractInteractableMask>()) object.Add<ButtonInteractableMask>().FollowDialog();
  });
}

}  // namespace ui
