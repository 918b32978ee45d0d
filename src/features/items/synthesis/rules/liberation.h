// The stages on the way from UR to LR. Each takes items and grants passive skills.

#pragma once

#include <vector>

namespace pmaster {
class EquipmentLiberation;
}  // namespace pmaster
namespace proto {
class EquipmentLiberation;
}  // namespace proto
namespace puser {
class Equipment;
}  // namespace puser

namespace items {

struct LiberationStage {
  const pmaster::EquipmentLiberation* row;
  bool isDelivered;
};

// `record` is null while nothing has been delivered.
std::vector<LiberationStage> LiberationStages(const puser::Equipment& base, const proto::EquipmentLiberation* record);
bool IsLiberated(const puser::Equipment& base, const proto::EquipmentLiberation* record);

}  // namespace items
