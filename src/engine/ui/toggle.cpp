#include "engine/ui/toggle.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"

namespace engine {

bool ToggleGroup::IsAnyOn() const { return std::ranges::any_of(Toggles(), &Toggle::IsOn); }

std::vector<Toggle*> ToggleGroup::Toggles() const {
  std::vector<Toggle*> toggles;
  for (const auto& member : members) {
    if (member) toggles.push_back(member.Get());
  }
  return toggles;
}

void ToggleGroup::Join(Toggle& toggle) {
  Leave(toggle);
  members.push_back(toggle);
  if (toggle.IsOn()) SwitchOffOthers(toggle);
}

void ToggleGroup::Leave(Toggle& toggle) {
  std::erase_if(members, [&](const auto& member) { return !member || member == &toggle; });
}

void ToggleGroup::SwitchOffOthers(const Toggle& on) {
  for (Toggle* const toggle : Toggles()) {
    if (toggle != &on) toggle->SetOn(false);
  }
}

Toggle::Toggle() = default;
Toggle::~Toggle() = default;

void Toggle::SetOn(bool value) {
  if (value == isOn) return;
  isOn = value;
  if (group && IsActiveAndEnabled()) {
    if (value) group->SwitchOffOthers(*this);
    // The group's last active toggle stays on.
    if (!value && !group->AllowsSwitchOff() && !group->IsAnyOn()) isOn = true;
  }
  ShowMark();
  if (isOn == value) values.Tell(value);
}

rx::Observable<bool> Toggle::ObserveOn() const {
  return values.Observe<Toggle>(*this, [](const Toggle& toggle) { return toggle.IsOn(); });
}

void Toggle::SetGroup(ToggleGroup* value) {
  if (group) group->Leave(*this);
  group = value;
  if (group && IsActiveAndEnabled()) group->Join(*this);
}

void Toggle::Enabled() {
  Selectable::Enabled();
  if (group) group->Join(*this);
  ShowMark();
}

void Toggle::Disabled() {
  Selectable::Disabled();
  if (group) group->Leave(*this);
}

void Toggle::ShowMark() {
  if (mark) mark->SetTint(isOn ? kWhite : kClear);
}

void Toggle::OnPointerClick(PointerEvent&) {
  if (IsUsable()) SetOn(!isOn);
}

}  // namespace engine
