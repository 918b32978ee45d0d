/*
 * Derives a building's stats from its master row and the rows that it refers to. The hit points
 * come from the monster wave that guards the neutral building, the view from the occupation bonus.
 */
#include "features/gvg/war/rules/building_info.h"

#include "engine/values/rounding.h"
#include "features/gvg/war/rules/constants.h"
#include "master/look_up.h"
#include "pmaster/gvg_building.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/stage.pb.h"
#include "schema/enumeration.h"

namespace gvg {

BuildingInfo GetBuildingInfo(const pmaster::GvgBuilding& building, double marketBonus) {
  const auto view =
      master::FirstWith<&pmaster::GvgOccupationVisiblitilyBonus::id>(building.gvg_occupation_visiblitily_bonus_id());
  // Productivity is rounded to the nearest whole number, halves to the even one: with a bonus of
  // 1.5, a speed of 3 gives 4.5 and so 4, a speed of 5 gives 7.5 and so 8.
  return {.maxHp = Wrapped(GetTotalMonsterHP(building.neutral_mob_wave_id())),
          .recoverSpeed = engine::TruncateTo<int>(building.heal_speed()),
          .invincibleTime = Wrapped(building.invi_time()),
          .productivity =
              engine::TruncateTo<int>(engine::RoundHalfEven(building.production_resource_speed() * marketBonus)),
          .viewOffset = {static_cast<float>(Wrapped(view->offset_x())), static_cast<float>(Wrapped(view->offset_y()))},
          .viewLength = Wrapped(view->size_a())};
}

eMapObjType CategoryOf(const pmaster::GvgBuilding& building) {
  return schema::Known<eMapObjType>(building.gvg_building_category());
}

uint32_t GetTotalMonsterHP(uint32_t waveId) {
  const auto member = master::FirstWith<&pmaster::WaveMonster::wave_id>(waveId);
  // A wave without members gets the same default as a member whose monster has no row.
  if (!member) return kMonsterHP;
  const auto monster = master::Find<pmaster::Monster>(member->monster_id());
  return monster ? monster->hp() : kMonsterHP;
}

}  // namespace gvg
