#include "features/common/unlocks/rules/lock.h"

#include "engine/rx/sources.h"

namespace common {

rx::Observable<rx::Unit> EmptyLock::ObserveUnlocked() const { return rx::Return(rx::Unit{}); }

}  // namespace common
