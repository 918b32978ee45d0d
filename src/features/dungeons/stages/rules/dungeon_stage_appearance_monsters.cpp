#include "features/dungeons/stages/rules/dungeon_stage_appearance_monsters.h"

#include "engine/rx/sources.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/event.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

namespace {

AppearingMonsters MonstersOf(master::Rows<pmaster::Wave> waves) {
  AppearingMonsters found;
  master::List<pmaster::WaveMonster> rows;
  for (const auto* wave : waves) {
    for (const auto* row : master::WaveMonsters(*wave)) {
      rows.push_back(row);
      const pmaster::Monster* monster = master::Find<pmaster::Monster>(row->monster_id());
      if (monster && std::ranges::count(found.monsters, monster) == 0) found.monsters.push_back(monster);
    }
  }
  found.rewardGroupIds = master::WaveMonsterRewardGroupIds(rows);
  return found;
}

}  // namespace

DungeonStageAppearanceMonsters::DungeonStageAppearanceMonsters(master::Rows<pmaster::Wave> waves,
                                                               uint32_t bossMonsterId,
                                                               std::optional<DungeonEventContent> event)
    : own(MonstersOf(waves)),
      bossMonsterId(bossMonsterId),
      event(event),
      isOnlyBoss(waves.size() == 1 || std::ranges::all_of(waves, &pmaster::Wave::boss_start_id)) {}

bool DungeonStageAppearanceMonsters::IsBoss(const pmaster::Monster& monster) const {
  return monster.id() == bossMonsterId;
}

std::optional<AppearingMonsters> DungeonStageAppearanceMonsters::EventMonsters() const {
  if (!event || isOnlyBoss) return {};
  const auto current = event->GetCurrentEventMonster();
  if (!current) return {};
  return MonstersOf(master::AllWith<&pmaster::Wave::event_id>(current->id()));
}

rx::Observable<rx::Unit> DungeonStageAppearanceMonsters::ReloadObservable() const {
  return event ? event->CurrentEventMonsterObservable().AsUnit() : rx::Return(rx::Unit{});
}

}  // namespace dungeons
