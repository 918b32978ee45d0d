/*
 * Turns the pointer events of a control into the tint of its graphic. The events set two flags,
 * and RefreshTint picks a color from them and from whether the control is allowed. Canvas groups
 * are read only at that moment or when usability is asked, so after a change in a group
 * RefreshSelectables brings the tints up to date.
 */
#include "engine/ui/selectable.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/event_system.h"
#include "engine/ui/image.h"

namespace engine {

void ReadValue(const Layout& layout, TintColors& colors) {
  layout.ExpectOnly({"normal", "highlighted", "pressed", "disabled"});
  const auto read = [&](std::string_view name, Color& color) {
    if (const Layout given = layout[name]) given.Read(color);
  };
  read("normal", colors.normal);
  read("highlighted", colors.highlighted);
  read("pressed", colors.pressed);
  read("disabled", colors.disabled);
}

Selectable::Selectable() = default;
Selectable::~Selectable() = default;

// Called for its side effect: it finds or adds the graphic that pointers can hit.
void Selectable::Created() { TargetGraphic(); }

void Selectable::Enabled() { RefreshTint(); }
// Without this, a control disabled during a press could look pressed when it is enabled again.
void Selectable::Disabled() { pointed = pressed = false; }

void Selectable::SetInteractable(bool value) {
  interactable = value;
  RefreshTint();
}

bool Selectable::IsUsable() const { return IsActiveAndEnabled() && IsAllowed(); }

bool Selectable::IsAllowed() const {
  if (!interactable) return false;
  // Starts at the control's own object. One enabled group that isn't interactable is enough to
  // block it, however far above.
  for (const SceneObject* object = &Object(); object; object = object->Parent()) {
    const auto* const group = object->Get<CanvasGroup>();
    if (group && group->IsEnabled() && !group->IsInteractable()) return false;
  }
  return true;
}

Graphic& Selectable::TargetGraphic() {
  if (!targetGraphic) {
    auto* const own = Object().Get<Graphic>();
    targetGraphic = own ? own : &Object().Add<Image>();
  }
  return *targetGraphic;
}

void Selectable::SetColors(const TintColors& value) {
  colors = value;
  RefreshTint();
}

void Selectable::RefreshTint() {
  if (!targetGraphic) return;
  // A press outranks a pointer that is merely over the control.
  const Color& usable = pressed ? colors->pressed : pointed ? colors->highlighted : colors->normal;
  targetGraphic->SetTint(IsAllowed() ? usable : colors->disabled);
}

void Selectable::OnPointerEnter(PointerEvent&) {
  pointed = true;
  RefreshTint();
}

void Selectable::OnPointerExit(PointerEvent&) {
  pointed = false;
  RefreshTint();
}

void Selectable::OnPointerDown(PointerEvent&) {
  // Recorded even if the control isn't usable, so the tint is right if it becomes usable during
  // the press.
  pressed = true;
  if (IsUsable()) EventSystem::Current().Select(&Object());
  RefreshTint();
}

void Selectable::OnPointerUp(PointerEvent&) {
  pressed = false;
  RefreshTint();
}

void RefreshSelectables(const SceneObject& object) {
  for (Selectable* const control : object.GetAllInChildren<Selectable>()) control->RefreshTint();
}

}  // namespace engine
