// Builds a content's areas and stages from the master data. What it returns doesn't need the finder. For a mode's own
// rules ask FindDungeon (modes/rules/find_dungeon.h).

#pragma once

#include "app/stored_data/stored_context.h"
#include "features/dungeons/stages/rules/dungeon_area.h"
#include "features/dungeons/stages/rules/dungeon_content.h"

namespace dungeons {

struct Dungeon {
  ContentPtr content;
  std::vector<AreaPtr> areas;  // in master order
};

class DungeonBaseFinder {
 public:
  // An id of 0 is the first content of that type that is open now. ArgumentError when there is no such content.
  DungeonBaseFinder(DungeonType type, uint32_t contentsId);
  virtual ~DungeonBaseFinder() = default;

  Dungeon Find() const;

 protected:
  virtual master::List<pmaster::Area> AreaRows() const;                             // the areas in their period
  virtual master::List<pmaster::Stage> StageRows(const pmaster::Area& area) const;  // the stages in their period
  virtual AreaPtr CreateDungeonArea(const pmaster::Area& area) const;
  virtual StagePtr CreateDungeonStage(const pmaster::Stage& stage, const AreaAccess& access) const;

  std::vector<StagePtr> CreateDungeonStages(const pmaster::Area& area, const AreaAccess& access) const;
  AreaLockPtr LockOf(const pmaster::Area& area) const;

  const app::StoredContext& stored = app::StoredContext::Instance();
  const pmaster::Contents& contentsMaster;

 private:
  std::shared_ptr<common::LockByContents> contentsLock;
};

}  // namespace dungeons
