// The catalogue of monsters, with their names and pictures.

#pragma once

#include <optional>
#include <vector>

#include "assets/loaders/asset_path.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"

namespace pmaster {
class Monster;
}

namespace common {

// A view of one row.
class Monster {
 public:
  // Keeps the address of the row and copies nothing, so the row must outlive this object and its
  // copies.
  explicit Monster(const pmaster::Monster& row) : row(&row) {}

  const pmaster::Monster& Master() const { return *row; }
  uint32_t Id() const;
  const std::string& Name() const;
  proto::MonsterCategory::Enum Category() const;
  proto::Race::Enum Race() const;
  proto::Rarity::Enum Rarity() const;
  uint32_t Level() const;
  assets::AssetPath IconThumbnailAssetPath() const;
  assets::AssetPath AnimaThumbnailAssetPath() const;

  // Compares the addresses of the rows, not their contents: two views are equal only if they look
  // at the very same row object.
  bool operator==(const Monster&) const = default;

 private:
  const pmaster::Monster* row;
};

struct MonsterRepositoryByMaster {
  static std::optional<Monster> Find(uint32_t id);
  static std::vector<Monster> GetAll();
};

}  // namespace common
