/*
 * Switches the tap area and its back key redirect together.
 */
#include "ui/touch/screen_tap.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "scene/back_key_event.h"

namespace ui {

ScreenTap::ScreenTap() = default;
ScreenTap::~ScreenTap() = default;

void ScreenTap::SetEnable(bool isEnabled) {
  Object().SetActive(isEnabled);
  // Assigning an empty Disposable ends the previous redirect.
  backKey = isEnabled ? scene::BackKeyEvent::RedirectTo(*button) : rx::Disposable();
}

bool ScreenTap::IsEnable() const { return Object().IsActive(); }
rx::Observable<rx::Unit> ScreenTap::ObserveTap() const { return button->ObserveClick(); }

// The handler writes through this, so the object must stay in place while it listens. The area is
// held weakly, as it may be destroyed first.
TapToSkip::TapToSkip(ui::ScreenTap& area)
    : listening(area.ObserveTap().Subscribe([this](auto) { isTapped = true; })), enabling([area = engine::Weak(&area)] {
        if (area) area->SetEnable(false);
      }) {
  area.SetEnable(true);
}

}  // namespace ui
