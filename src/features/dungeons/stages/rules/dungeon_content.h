// One mode of play, such as the weekday dungeon or the tower, as the dungeon top and the mode's screen show it.

#pragma once

#include "app/stored_data/stored_context.h"
#include "assets/loaders/asset_path.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_boost.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_event.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_fever.h"
#include "features/dungeons/stages/rules/dungeon_locks.h"
#include "features/dungeons/stages/rules/dungeon_type.h"

namespace dungeons {

class DungeonContent {
 public:
  // Both throw ArgumentError for a type that the client has no screen for.
  explicit DungeonContent(const pmaster::Contents& row) : DungeonContent(row, MakeContentsLock(row)) {}
  DungeonContent(const pmaster::Contents& row, LockPtr lock);

  const pmaster::Contents& Master() const { return row; }
  uint32_t Id() const;
  DungeonType Type() const { return kind.type; }
  std::string SceneName() const { return std::string(kind.sceneName); }
  client::ContentType::Enum Section() const { return kind.section; }

  const std::string& Name() const;
  const std::string& Description() const;
  const std::string& DetailDescription() const;
  assets::AssetPath AssetPath() const;

  const LockPtr& Lock() const { return lock; }
  bool IsShowBadge() const { return kind.IsShowBadge(app::StoredContext::Instance(), row); }
  DungeonEventContent Event() const { return DungeonEventContent(Id()); }
  DungeonBoostContent Boost() const { return DungeonBoostContent(kind.boostSource); }

  // A content with a fever is always open, and its timer counts the fever's hours.
  const std::optional<DungeonFever>& Fever() const { return fever; }
  const DungeonTimer& Timer() const { return fever ? fever->timer : timer; }
  bool IsLockByDungeonTimer() const { return !fever; }

 private:
  const pmaster::Contents& row;
  const DungeonTypeRow& kind;
  LockPtr lock;
  DungeonTimer timer;
  std::optional<DungeonFever> fever;
};

using ContentPtr = std::shared_ptr<const DungeonContent>;

}  // namespace dungeons
