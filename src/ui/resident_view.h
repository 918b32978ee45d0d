// Views that any screen may need, such as alerts. The single original is created at its first use and kept; show copies
// of it:
//
//   engine::Instantiate(ResidentView<ConnectSignView>(), &layer);

#pragma once

#include "engine/scene/kind.h"

namespace ui {

engine::Component& ResidentView(engine::Kind& kind);

template <class TView>
TView& ResidentView() {
  return static_cast<TView&>(ResidentView(engine::kKind<TView>));
}

}  // namespace ui
