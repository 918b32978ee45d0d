// One area of a content, with its stages.

#pragma once

#include <glm/vec2.hpp>

#include "assets/loaders/asset_path.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"
#include "features/dungeons/stages/rules/time/dungeon_playable_time.h"

namespace dungeons {

// When an area is open, and to whom.
struct AreaAccess {
  // Takes the area's own hours, weekdays and event.
  AreaAccess(const pmaster::Area& area, AreaLockPtr lock);
  AreaAccess(const pmaster::Area& area, AreaLockPtr lock, const DungeonLimitWeekday& limitWeekday);

  // The conditions for starting one of the area's stages.
  StartConditions ConditionsOf(const pmaster::Stage& stage, ChallengeRightsPtr rights) const;

  AreaLockPtr lock;
  DungeonLimitWeekday limitWeekday;
  DungeonTimer timer;
  DungeonEventArea event;
};

class DungeonArea {
 public:
  DungeonArea(const pmaster::Area& row, std::vector<StagePtr> stages, AreaAccess access);
  virtual ~DungeonArea() = default;

  const pmaster::Area& Area() const { return row; }
  uint32_t Id() const;
  const std::string& Name() const;
  virtual std::string DescriptionSummary() const;
  virtual std::string Description() const;
  virtual bool IsShowBadge() const { return false; }

  // The paths of the area's pictures; empty if it has none.
  assets::AssetPath SmallImageAssetPath() const;
  assets::AssetPath LargeImageAssetPath() const;

  const AreaLockPtr& Lock() const { return access.lock; }
  const DungeonTimer& Timer() const { return access.timer; }
  const DungeonLimitWeekday& LimitWeekday() const { return access.limitWeekday; }
  const DungeonEventArea& Event() const { return access.event; }
  DungeonPlayableTimeList PlayableTimeList() const;

  const std::vector<StagePtr>& Stages() const { return stages; }
  StagePtr FindStage(uint32_t stageId) const;  // null if the area has no such stage
  // The stage selected last, else the hardest that is open, else the first; null without stages.
  virtual StagePtr GetDefaultViewStage() const;

 private:
  const pmaster::Area& row;
  std::vector<StagePtr> stages;
  AreaAccess access;
};

using AreaPtr = std::shared_ptr<const DungeonArea>;

// The area with that id, or null.
AreaPtr FindArea(std::span<const AreaPtr> areas, uint32_t areaId);

// The picture of a master row's resource id; empty for 0.
assets::AssetPath PicturePath(uint32_t resourceId);

// The areas as a mode lists them, and where the list opens.
struct DungeonAreaList {
  explicit DungeonAreaList(std::vector<AreaPtr> areas);  // those in an event come first

  std::vector<AreaPtr> details;
  std::string description;
  uint32_t targetAreaId = 0;
  glm::vec2 targetScrollPosition{0};
};

}  // namespace dungeons
