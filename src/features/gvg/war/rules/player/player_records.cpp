/*
 * Copies a job's speed, view and skill from its master row into a player's spec, leaving the other
 * members as they are.
 */
#include "features/gvg/war/rules/player/player_records.h"

#include "pmaster/gvg_building.pb.h"
#include "schema/enumeration.h"

namespace gvg {

void PlayerSpec::ApplyJob(const pmaster::GvgJob& row) {
  distancePerSec = static_cast<int32_t>(row.move_speed());
  viewLength = static_cast<int32_t>(row.visiblitily_size());
  skillType = schema::Known<eJobSkillType>(row.special_gift_type());
  skillValue = static_cast<float>(row.special_gift_value());
}

}  // namespace gvg
