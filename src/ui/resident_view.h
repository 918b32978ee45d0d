// Views that any screen may need at any moment, such as alerts and toasts. The one original is made at its first use
// and stays; show copies of it.
//
//   engine::Instantiate(ResidentView<ToastView>(), &layer);

#pragma once

#include "engine/scene/kind.h"

namespace ui {

engine::Component& ResidentView(engine::Kind& kind);

template <class TView>
TView& ResidentView() {
  return static_cast<TView&>(ResidentView(engine::kKind<TView>));
}

}  // namespace ui
