// Whether a content pays more at present: by a campaign for everybody, or by a boost that the player holds.

#pragma once

#include "engine/rx/observable.h"
#include "master/master_data.h"

namespace pmaster {
class Boost;
}
namespace proto {
enum BoostSourceMain_Enum : int;
}

namespace dungeons {

// A cheap value that reads the current state when asked.
class DungeonBoostContent {
 public:
  DungeonBoostContent() = default;  // never boosted
  explicit DungeonBoostContent(proto::BoostSourceMain_Enum sourceMain) : sourceMain(sourceMain) {}

  proto::BoostSourceMain_Enum SourceMain() const { return sourceMain; }
  master::RowPtr<pmaster::Boost> GetCurrentBoost() const;  // the first in master order
  bool IsBoost() const { return GetCurrentBoost(); }

  // Emits the current boost or null, then each change within a second.
  rx::Observable<const pmaster::Boost*> CurrentBoostObservable() const;
  rx::Observable<bool> IsBoostObservable() const;

 private:
  proto::BoostSourceMain_Enum sourceMain = {};
};

}  // namespace dungeons
