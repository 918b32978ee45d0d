/*
 * Joins a master row with a player's record and works out costly values on first use. An object
 * without a master row counts as empty even if it holds a record: the accessors that need the row
 * throw, while Id() still answers. The simulation methods fill in a record for a piece that nobody
 * owns and hand it to Preview, which wraps it as a normal object.
 */
#include "features/items/equipment/rules/lightweight_equipment.h"

#include "engine/errors.h"
#include "features/items/equipment/rules/acquired_at.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/queries/equipment.h"
#include "master/queries/skills.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/gacha.pb.h"
#include "puser/equipment.pb.h"
#include "schema/enumeration.h"

namespace items {

LightweightEquipment::LightweightEquipment(const pmaster::Equipment& master, UserRecord user)
    : master(&master), user(std::move(user)) {}

const EquipmentPtr& LightweightEquipment::Empty() {
  // make_shared can't reach the private default constructor, hence the plain new. All callers
  // share this one object.
  static const EquipmentPtr empty = std::shared_ptr<LightweightEquipment>(new LightweightEquipment);
  return empty;
}

EquipmentPtr LightweightEquipment::Unknown(UserRecord user) {
  const std::shared_ptr<LightweightEquipment> piece(new LightweightEquipment);
  piece->user = std::move(user);
  return piece;
}

EquipmentPtr LightweightEquipment::SimulateMaxGrowth(const pmaster::Equipment& row) {
  const uint32_t category = row.equipment_category();
  puser::Equipment user;
  user.set_rarity(row.max_rarity());
  user.set_limit_break(IsStylishEquipment(category) ? 0 : LimitExceededMax());
  // Rarity and limit break must be set first, because the maximum level is looked up from both.
  user.set_level(master::EquipmentLvGroupMaster::FindMaxLevel(category, user.rarity(), user.limit_break()));
  user.set_enhancement(master::EnhancementRankMaster::FindMaxRank(category));
  // The size of the awakening group serves as the highest awakening.
  user.set_awakening(master::CharacterAwakeningMaster::FindGroupById(row.equipment_awakening_id()).size());
  return Preview(row, std::move(user), master::WeaponSkillLvMaster::FindMaxLevel(row.id()));
}

EquipmentPtr LightweightEquipment::SimulateNormalGrowth(const pmaster::Equipment& row, const pmaster::GachaPool& pool) {
  puser::Equipment user;
  user.set_level(pool.equipment_lv());
  user.set_rarity(pool.rarity());
  user.set_limit_break(pool.equipment_limit_break());
  user.set_enhancement(pool.equipment_enhancement());
  return Preview(row, std::move(user));
}

EquipmentPtr LightweightEquipment::Preview(const pmaster::Equipment& row, puser::Equipment user,
                                           uint32_t weaponSkillLevel) {
  // The master id and the three skill levels overwrite whatever the caller's record had; its other
  // values pass through.
  user.set_equipment_id(row.id());
  user.set_weapon_skill_level1(weaponSkillLevel);
  user.set_weapon_skill_level2(weaponSkillLevel);
  user.set_weapon_skill_level3(weaponSkillLevel);
  return std::make_shared<LightweightEquipment>(row, std::make_shared<puser::Equipment>(std::move(user)));
}

uint64_t LightweightEquipment::Id() const { return user ? user->id() : 0; }

proto::EquipmentGroupCategory::Enum LightweightEquipment::Category() const {
  return schema::Known<proto::EquipmentGroupCategory::Enum>(Master().equipment_category());
}

const pmaster::Equipment& LightweightEquipment::Master() const {
  RequireValue();
  return *master;
}

const LightweightEquipment::UserRecord& LightweightEquipment::SharedUser() const {
  RequireValue();
  return user;
}

uint64_t LightweightEquipment::AcquiredAt() const {
  // 0 doubles as "not parsed yet", so a time that can't be read is parsed again on each call.
  if (acquiredAt == 0 && user) acquiredAt = ParseAcquiredAt(user->acquired_at());
  return acquiredAt;
}

uint32_t LightweightEquipment::Power() const {
  if (!power) power = FightPoint(User());
  return *power;
}

void LightweightEquipment::Replace(UserRecord newer) {
  user = std::move(newer);
  // The cached power belongs to the old record; without this, Power() would go on returning it.
  InvalidatePower();
}

void LightweightEquipment::RequireValue() const {
  if (!HasValue()) throw engine::InvalidOperation("Empty equipment.");
}

}  // namespace items
