// The monsters of a stage and what they drop, with those that a running event adds.

#pragma once

#include <optional>

#include "features/dungeons/stages/rules/bonuses/dungeon_event.h"

namespace pmaster {
class Monster;
class Wave;
}  // namespace pmaster

namespace dungeons {

struct AppearingMonsters {
  master::List<pmaster::Monster> monsters;  // each once, by first appearance
  std::vector<uint32_t> rewardGroupIds;
};

class DungeonStageAppearanceMonsters {
 public:
  DungeonStageAppearanceMonsters(master::Rows<pmaster::Wave> waves, uint32_t bossMonsterId,
                                 std::optional<DungeonEventContent> event);

  const master::List<pmaster::Monster>& Monsters() const { return own.monsters; }
  const std::vector<uint32_t>& Rewards() const { return own.rewardGroupIds; }
  bool IsBoss(const pmaster::Monster& monster) const;

  // The monsters that a running event adds; none for stages that are only boss fights.
  std::optional<AppearingMonsters> EventMonsters() const;
  // Emits at once, then whenever the event changes.
  rx::Observable<rx::Unit> ReloadObservable() const;

 private:
  AppearingMonsters own;
  uint32_t bossMonsterId;
  std::optional<DungeonEventContent> event;
  bool isOnlyBoss;
};

}  // namespace dungeons
