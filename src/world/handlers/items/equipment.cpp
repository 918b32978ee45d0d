// Locking equipment against sale and use as a material.

#include "world/belongings.h"
#include "world/routes.h"

namespace world {
namespace {

template <bool kIsProtected>
void SetEquipmentProtection(Request& request) {
  Owned(*request.Data().mutable_equipment(), request.Id("equipment_id")).set_is_protected(kIsProtected);
}

const Routes equipmentRoutes = {{"/equipment/protect/lock", SetEquipmentProtection<true>},
                                {"/equipment/protect/unlock", SetEquipmentProtection<false>}};

}  // namespace
}  // namespace world
