// Locking equipment against sale and use as a material, and the runes of other players' equipment.

#include "features/items/equipment/rules/equipment_slots.h"
#include "proto/equipment.pb.h"
#include "world/belongings.h"
#include "world/routes.h"

namespace world {
namespace {

template <bool kIsProtected>
void SetEquipmentProtection(Request& request) {
  Owned(*request.Data().mutable_equipment(), request.Id("equipment_id")).set_is_protected(kIsProtected);
}

proto::EquipmentDetail DescribeEquipment(Request& request) {
  auto& owner = request.RecordsOf(request.Id("target_player_id")).Get<proto::StoredData>();
  const auto& piece = Owned(*owner.mutable_equipment(), request.Id("equipment_id"));
  proto::EquipmentDetail reply;
  reply.set_equipment_id(piece.id());
  for (const uint64_t id : items::GetEquipRuneIds(piece)) *reply.add_runes() = Owned(*owner.mutable_rune(), id);
  return reply;
}

const Routes equipmentRoutes = {{"/equipment/detail", DescribeEquipment},
                                {"/equipment/protect/lock", SetEquipmentProtection<true>},
                                {"/equipment/protect/unlock", SetEquipmentProtection<false>}};

}  // namespace
}  // namespace world
