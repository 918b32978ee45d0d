/*
 * Holds all reasons for the sign in one observable bit mask, from which both the busy state and
 * the visibility are derived. Hide suppresses the sign but is no reason itself.
 */
#include "app/busy/connect_indicator.h"

namespace app {
namespace {

using Mask = ConnectIndicatorMask;

Mask operator|(Mask a, Mask b) { return static_cast<Mask>(static_cast<uint64_t>(a) | static_cast<uint64_t>(b)); }
Mask operator&(Mask a, Mask b) { return static_cast<Mask>(static_cast<uint64_t>(a) & static_cast<uint64_t>(b)); }
Mask operator~(Mask a) { return static_cast<Mask>(~static_cast<uint64_t>(a)); }

}  // namespace

rx::Guard ConnectIndicator::On(Mask bits) {
  if (bits == Mask::None) return rx::Guard();
  mask->Set(mask->Value() | bits);
  // The weak pointer lets a guard be released after the indicator is gone, without keeping the
  // mask alive.
  return rx::Guard([bits, weak = std::weak_ptr(mask)] {
    if (const auto all = weak.lock()) all->Set(all->Value() & ~bits);
  });
}

void ConnectIndicator::Off(Mask bits) { mask->Set(mask->Value() & ~bits); }

bool ConnectIndicator::IsBusy() const { return (mask->Value() & ~Mask::Hide) != Mask::None; }

rx::Observable<bool> ConnectIndicator::ObserveShown() const {
  // Going from 0x100 to 0x300 adds a reason but reports nothing, as the sign is shown already.
  return mask->Observe()
      .Select([](Mask now) { return now != Mask::None && (now & Mask::Hide) == Mask::None; })
      .DistinctUntilChanged();
}

}  // namespace app
