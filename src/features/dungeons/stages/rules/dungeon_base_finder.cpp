/*
 * Assembles a content with its areas and stages from master rows. The constructor settles the
 * contents row and builds the tree of locks; Find then walks the area rows, and each area creates
 * its stages with the access rules it shares with them. The virtual steps run from Find, not from
 * the constructor, so a subclass's overrides for rows, areas or stages take effect.
 */
#include "features/dungeons/stages/rules/dungeon_base_finder.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/queries/contents.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "schema/each_row.h"

namespace dungeons {

namespace {

// Resolves the row or throws. An id is looked up without regard to period, while 0 searches by
// type among the contents in period.
const pmaster::Contents& ContentsOfType(DungeonType type, uint32_t contentsId) {
  const auto row = contentsId != 0 ? master::Find<pmaster::Contents>(contentsId)
                                   : master::ContentsMaster::FindInPeriodByType(uint32_t(type));
  // A row found by id must also be of the requested type; otherwise a mode would be built from
  // another mode's data.
  if (row && TypeOf(*row) == type) return *row;
  const auto* kind = FindDungeonType(type);
  throw engine::ArgumentError(
      engine::Format("invalid dungeon scene parameter. dungeonType : {0}, contentsId : {1}, contentsType: {2}",
                     kind ? kind->name : "unknown", contentsId, row ? std::to_string(row->type()) : "null"),
      "contentsId");
}

}  // namespace

// The lock is made from contentsMaster, so that member has to stay declared before contentsLock.
// The locks cover all the content's areas, not just those in period, so an override of AreaRows
// can list further areas and still find their locks.
DungeonBaseFinder::DungeonBaseFinder(DungeonType type, uint32_t contentsId)
    : contentsMaster(ContentsOfType(type, contentsId)),
      contentsLock(MakeContentsLock(contentsMaster, master::FindAllArea(contentsMaster))) {}

Dungeon DungeonBaseFinder::Find() const {
  // The content and the areas share ownership of the locks, which is why they can outlive the
  // finder.
  return {std::make_shared<DungeonContent>(contentsMaster, contentsLock),
          schema::MakeEach(AreaRows(), [this](const pmaster::Area* area) { return CreateDungeonArea(*area); })};
}

master::List<pmaster::Area> DungeonBaseFinder::AreaRows() const { return master::FindAllInPeriodArea(contentsMaster); }

master::List<pmaster::Stage> DungeonBaseFinder::StageRows(const pmaster::Area& area) const {
  return master::FindStageList(area);
}

AreaPtr DungeonBaseFinder::CreateDungeonArea(const pmaster::Area& area) const {
  // Made once per area and copied into the area, after its stages have taken their conditions from
  // it.
  const AreaAccess access(area, LockOf(area));
  return std::make_shared<DungeonArea>(area, CreateDungeonStages(area, access), access);
}

StagePtr DungeonBaseFinder::CreateDungeonStage(const pmaster::Stage& stage, const AreaAccess& access) const {
  const auto conditions =
      access.ConditionsOf(stage, std::make_shared<DungeonChallengeRights>(stored, contentsMaster, stage));
  // The stage shows the same lock that its start check tests, because both come from one set of
  // conditions.
  return std::make_shared<DungeonStage>(
      stage, DungeonStage::Parts{.lock = conditions.stageLock,
                                 .battleStartCheck = std::make_shared<DungeonBattleStartCheck>(conditions),
                                 .eventContent = DungeonEventContent(contentsMaster.id())});
}

std::vector<StagePtr> DungeonBaseFinder::CreateDungeonStages(const pmaster::Area& area,
                                                             const AreaAccess& access) const {
  return schema::MakeEach(StageRows(area),
                          [&](const pmaster::Stage* stage) { return CreateDungeonStage(*stage, access); });
}

// Looks the lock up in the tree built by the constructor, so areas use the same lock objects as
// the content.
AreaLockPtr DungeonBaseFinder::LockOf(const pmaster::Area& area) const {
  return contentsLock->GetLockByArea(area.id());
}

}  // namespace dungeons
