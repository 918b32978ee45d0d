// The guild dungeon's content: areas in which each difficulty is a guild dungeon of its own.

#pragma once

#include "features/dungeons/stages/rules/dungeon_base_finder.h"
#include "features/guild/dungeon/rules/dungeon_guild_boss_group.h"

namespace guild {

class DungeonGuildArea : public dungeons::DungeonArea {
 public:
  // Its timer is that of the raid that ends first.
  DungeonGuildArea(const pmaster::Area& row, std::vector<dungeons::StagePtr> stages, dungeons::AreaAccess access,
                   std::vector<BossGroupPtr> groups);

  const std::vector<BossGroupPtr>& BossGroupList() const { return groups; }
  BossGroupPtr FindBossGroup(uint32_t guildDungeonId) const;  // or null
  // That of the raid that ends first; null while the guild fights none here.
  BossGroupPtr ChallengingBossGroup() const;
  // It, or else the wanted one, or else the first; null for an area without any.
  BossGroupPtr GetDefaultViewBossGroup(uint32_t wantedId = 0) const;

  bool IsShowBadge() const override;

 private:
  std::vector<BossGroupPtr> groups;
};

using GuildAreaPtr = std::shared_ptr<const DungeonGuildArea>;

// Every area of the guild dungeon is one.
inline GuildAreaPtr ToGuildArea(const dungeons::AreaPtr& area) {
  return std::static_pointer_cast<const DungeonGuildArea>(area);
}

// Why the player can't start one of the area's dungeons although its lock is open: a term, or null.
const char* FindStartObstacle(const DungeonGuildArea& area, const DungeonGuildBossGroup& group);

// An id of 0 is the content that is open now. `top` is the state of the player's guild; without it nothing is open.
dungeons::Dungeon FindGuildDungeon(uint32_t contentsId, const proto::GuildDungeonTop& top);

}  // namespace guild
