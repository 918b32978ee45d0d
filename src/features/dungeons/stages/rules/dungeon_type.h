// The kinds of content, as the master data's `Contents.type` numbers them, and what follows from the kind alone.

#pragma once

#include <cstdint>
#include <string_view>

#include "client/navigation.pb.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class Contents;
}
namespace proto {
enum BoostSourceMain_Enum : int;
}

namespace dungeons {

enum class DungeonType : uint32_t {
  Story = 1,
  Abyss,
  WeekMonster,
  Battlefield,
  Treasure,
  Tower,
  Hero,
  KingResurrection,
  Guild,
  HolyBeast,
  Gods = 13,
  Arena,
  TriggerQuest = 17,
  GvE,
  TowerExtra,
  TowerExtraAnother,
  RiskDungeon,
  Comeback,
  TowerExtraTimeAttack,
  RiskSolo,
  RiskRanking,
};

DungeonType TypeOf(const pmaster::Contents& contents);  // 0 if the client has no such dungeon

struct DungeonTypeRow {
  // Whether the player can do something there now. False if the content's rows are incomplete.
  bool IsShowBadge(const app::StoredContext& stored, const pmaster::Contents& contents) const;

  DungeonType type;
  std::string_view name;
  std::string_view sceneName;
  client::ContentType::Enum section;  // its section on the dungeon top; Default if it isn't listed there
  bool (*hasBadge)(const app::StoredContext&, const pmaster::Contents&) = nullptr;
  client::ContentType::Enum badgeUnlock = {};  // once this is open, the main menu shows that badge too
  proto::BoostSourceMain_Enum boostSource = {};
};

// Null for the types that only the server knows.
const DungeonTypeRow* FindDungeonType(DungeonType type);

}  // namespace dungeons
