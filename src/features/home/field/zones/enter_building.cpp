/*
 * Walking into the trigger goes through Apply, which sends the building's type and completes the
 * stream, so a later call emits nothing more.
 */
#include "features/home/field/zones/enter_building.h"

#include "features/home/field/field_physics.h"
#include "features/home/field/input/field_touch_area.h"

namespace home {

rx::Observable<rx::Unit> EnterBuilding::ObserverTouchBuilding() const { return ObserveTaps(*touchObserver); }

void EnterBuilding::Apply() {
  entered.OnNext(buildingType);
  entered.OnCompleted();
}

void EnterBuilding::OnTriggerEnter(engine::Collider& other) {
  if (TaggedOwner(other, kPlayerTag)) Apply();
}

}  // namespace home
