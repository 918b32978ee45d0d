/*
 * Presents a contents row together with the client's table entry for its type, its lock and its
 * timer. Names and pictures are looked up from the row when asked.
 */
#include "features/dungeons/stages/rules/dungeon_content.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/dungeons/stages/rules/dungeon_area.h"
#include "master/master_util.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"

namespace dungeons {

namespace {

// Fails during construction for a type without a table entry, so the kind reference in a finished
// content is always valid.
const DungeonTypeRow& KindOf(const pmaster::Contents& contents) {
  const auto* kind = FindDungeonType(TypeOf(contents));
  if (!kind) throw engine::ArgumentError(engine::Format("contents.type {0} is invalid", contents.type()), "contents");
  return *kind;
}

}  // namespace

DungeonContent::DungeonContent(const pmaster::Contents& row, LockPtr lock)
    : row(row), kind(KindOf(row)), lock(std::move(lock)), timer(master::FindAllPlayableTime(row)) {
  // Type() reads kind, which is set by now. For Treasure the fever's timer takes the place of the
  // content's own in Timer(), and IsLockByDungeonTimer turns false.
  if (Type() == DungeonType::Treasure) fever = DungeonFever::OfTreasureDungeon();
}

uint32_t DungeonContent::Id() const { return row.id(); }
const std::string& DungeonContent::Name() const { return master::Name(row); }
const std::string& DungeonContent::Description() const { return master::MasterUtil::GetText(row.text_description1()); }

const std::string& DungeonContent::DetailDescription() const {
  return master::MasterUtil::GetText(row.text_description2());
}

assets::AssetPath DungeonContent::AssetPath() const { return PicturePath(row.resource_id()); }

}  // namespace dungeons
