// The areas of the guild dungeon. Each difficulty of an area is a guild dungeon of its own.

#pragma once

#include "features/dungeons/stages/rules/dungeon_base_finder.h"
#include "features/guild/dungeon/rules/dungeon_guild_boss_group.h"

namespace guild {

class DungeonGuildArea : public dungeons::DungeonArea {
 public:
  // The area's timer is that of the raid that ends first.
  DungeonGuildArea(const pmaster::Area& row, std::vector<dungeons::StagePtr> stages, dungeons::AreaAccess access,
                   std::vector<BossGroupPtr> groups);

  const std::vector<BossGroupPtr>& BossGroupList() const { return groups; }
  BossGroupPtr FindBossGroup(uint32_t guildDungeonId) const;  // or null
  // Returns the dungeon whose raid ends first; null if the guild has no raid in this area.
  BossGroupPtr ChallengingBossGroup() const;
  // Returns the dungeon with the running raid, or else the wanted one, or else the first. Null for an area without
  // dungeons.
  BossGroupPtr GetDefaultViewBossGroup(uint32_t wantedId = 0) const;

  bool IsShowBadge() const override;

 private:
  std::vector<BossGroupPtr> groups;
};

using GuildAreaPtr = std::shared_ptr<const DungeonGuildArea>;

// All areas of the guild dungeon have this type.
inline GuildAreaPtr ToGuildArea(const dungeons::AreaPtr& area) {
  return std::static_pointer_cast<const DungeonGuildArea>(area);
}

// Returns the term for the reason why an unlocked dungeon can't be started now, or null.
const char* FindStartObstacle(const DungeonGuildArea& area, const DungeonGuildBossGroup& group);

// Returns the guild dungeon with its present state. A `contentsId` of 0 means the content that is open now.
dungeons::Dungeon FindGuildDungeon(uint32_t contentsId, const proto::GuildDungeonTop& top);

}  // namespace guild
