/*
 * Wraps rows of the monster table in small view objects and finds them by id or lists them all. An
 * object holds nothing but a pointer to its row, so each getter reads the row when called and
 * turns raw numbers into enum values or picture paths on the way.
 */
#include "features/common/unlocks/rules/monster_repository.h"

#include "app/asset_names/resource_prefix.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/queries/monsters.h"
#include "pmaster/monster.pb.h"
#include "schema/enumeration.h"

namespace common {

uint32_t Monster::Id() const { return row->id(); }
const std::string& Monster::Name() const { return master::Name(*row); }
proto::MonsterCategory::Enum Monster::Category() const {
  return schema::Known<proto::MonsterCategory::Enum>(row->category_id());
}
proto::Race::Enum Monster::Race() const { return schema::Known<proto::Race::Enum>(row->race_id()); }
proto::Rarity::Enum Monster::Rarity() const { return schema::Known<proto::Rarity::Enum>(row->rarity()); }
uint32_t Monster::Level() const { return row->lv(); }

assets::AssetPath Monster::IconThumbnailAssetPath() const {
  return engine::Format("{0}{1}", int(app::ResourcePrefix::IconMonster), row->model_id());
}

assets::AssetPath Monster::AnimaThumbnailAssetPath() const {
  // The model id is cut to its last five digits and padded with zeros: 1234567 gives 34567 after
  // the prefix, and 42 gives 00042.
  return engine::Format("{0}{1:00000}", int(app::ResourcePrefix::BannerAnima), row->model_id() % 100000);
}

std::optional<Monster> MonsterRepositoryByMaster::Find(uint32_t id) {
  const auto row = master::Find<pmaster::Monster>(id);
  // An id without a row gives an empty optional, so callers must check before use.
  return row ? std::optional(Monster(*row)) : std::nullopt;
}

std::vector<Monster> MonsterRepositoryByMaster::GetAll() {
  std::vector<Monster> monsters;
  for (const auto* const row : master::MasterRepository::Get<pmaster::Monster>()) monsters.emplace_back(*row);
  return monsters;
}

}  // namespace common
