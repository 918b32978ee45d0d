/*
 * Remembers the enhancement power of pieces by id, level and job level, so that ParameterFactory
 * works it out once per key for each cache instance.
 */
#include "features/character/stats/rules/parameter_cache.h"

#include "app/collections/keys.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "master/master_repository.h"
#include "puser/equipment.pb.h"

namespace character {

ParameterMasterCache& ParameterMasterCache::Instance() {
  return master::MasterRepository::Derived<ParameterMasterCache>();
}

uint32_t ParameterMasterCache::GetEquipmentPower(const puser::Equipment& equipment, uint32_t jobLevel) {
  // Both levels are cut to 16 bits to share the key with the id, so they must stay below 65,536.
  const uint64_t key = app::Pack::ToULong(equipment.equipment_id(), static_cast<uint16_t>(equipment.level()),
                                          static_cast<uint16_t>(jobLevel));
  if (const auto known = powerCache.find(key); known != powerCache.end()) return known->second;
  const uint32_t power = ParameterFactory::CreateByEquipmentSpecialEffectEnhanceGroup(equipment, jobLevel).Power();
  powerCache.emplace(key, power);
  return power;
}

}  // namespace character
