/*
 * Counts the holders of each reason and publishes the bits of those still held.
 */
#include "app/busy/shared_interactable_mask.h"

namespace app {

rx::Guard SharedInteractableMask::On(InteractableMask reason) {
  state->Add(reason, 1);
  const rx::Disposable handle([reason, weak = std::weak_ptr(state)] {
    if (const auto lock = weak.lock()) lock->Add(reason, -1);
  });
  // The list and the guard get the same handle, so Clear() can end a lock whose guard still
  // exists.
  handles << handle;
  return rx::Guard(handle);
}

void SharedInteractableMask::State::Add(InteractableMask reason, int count) {
  counts[reason] += count;
  int32_t holding = 0;
  for (const auto& [each, holders] : counts) holding |= holders > 0 ? static_cast<int32_t>(each) : 0;
  mask.Set(static_cast<InteractableMask>(holding));
}

}  // namespace app
