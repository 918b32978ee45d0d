/*
 * Passes a control's interactable flag on to alpha, colour, material or visibility. The base class
 * compares the flag with the last one it passed on and calls UpdateProcess when they differ; the
 * derived classes only apply the look.
 */
#include "ui/followers/interactable_followers.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/selectable.h"

namespace ui {
namespace {

constexpr float kAlphaWhenNotInteractable = 0.4f;

}  // namespace

InteractableToChangeBase::InteractableToChangeBase() = default;
InteractableToChangeBase::~InteractableToChangeBase() = default;

void InteractableToChangeBase::Started() {
  // Applies the state without a comparison, because the stored flag starts as true and a usable
  // control would otherwise never get its look set.
  if (source) UpdateInteractable(source->IsInteractable());
}

void InteractableToChangeBase::LateUpdate() {
  if (source && source->IsInteractable() != interactable) UpdateInteractable(source->IsInteractable());
}

void InteractableToChangeBase::UpdateInteractable(bool isInteractable) {
  // Disabling stores true here as well, so LateUpdate notices a blocked control once the component
  // is enabled again.
  interactable = isInteractable;
  UpdateProcess(isInteractable);
}

InteractableToAlpha::InteractableToAlpha() = default;

void InteractableToAlpha::UpdateProcess(bool isInteractable) {
  if (destination) destination->SetAlpha(isInteractable ? 1 : kAlphaWhenNotInteractable);
}

InteractableToChangeColor::InteractableToChangeColor() = default;

void InteractableToChangeColor::UpdateProcess(bool isInteractable) {
  if (targetGraphic) targetGraphic->SetColor(isInteractable ? enableColor : disableColor);
}

InteractableToChangeMaterial::InteractableToChangeMaterial() = default;

void InteractableToChangeMaterial::UpdateProcess(bool isInteractable) {
  for (const auto graphic : targetGraphics) {
    if (graphic) graphic->SetMaterial(isInteractable ? enableMaterial : disableMaterial);
  }
}

void InteractableToVisibility::UpdateProcess(bool isInteractable) {
  for (const auto object : objectsOnIntractable) {
    if (object) object->SetActive(isInteractable);
  }
  // An object in both lists ends up with the state set here, since this loop runs last.
  for (const auto object : objectsOnNotIntractable) {
    if (object) object->SetActive(!isInteractable);
  }
}

}  // namespace ui
