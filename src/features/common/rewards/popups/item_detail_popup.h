// The card that describes an item beside a cost, a material or a counter.

#pragma once

#include "engine/rx/disposable.h"

namespace engine {
class RectTransform;
}
namespace items {
struct MasterItem;
}

namespace common {

struct ItemDetailPopup {
  // The popup closes when the result is disposed.
  static rx::Disposable Create(engine::RectTransform& target, const items::MasterItem& master, uint32_t quantity);
};

}  // namespace common
