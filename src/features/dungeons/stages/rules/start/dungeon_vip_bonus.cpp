/*
 * Looks up a rank's extra tries: the three tower types share one limit, the arena has its own, and
 * other types or unknown ranks get 0.
 */
#include "features/dungeons/stages/rules/start/dungeon_vip_bonus.h"

#include "master/queries/missions.h"
#include "pmaster/shop.pb.h"

namespace dungeons {

uint32_t DungeonVipBonus::GetBonus(DungeonType type, uint32_t vipRank) {
  using enum DungeonType;
  if (type != Tower && type != TowerExtra && type != TowerExtraAnother && type != Arena) return 0;
  const auto vip = master::VipMaster::FindByRank(vipRank);
  if (!vip) return 0;
  return type == Arena ? vip->arena_limit() : vip->ancient_tower_limit();
}

}  // namespace dungeons
