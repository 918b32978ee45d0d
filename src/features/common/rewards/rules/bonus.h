// A bonus is one reward as screens show it: an icon with a quantity, a name and a description. BonusFactory makes them.

#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "assets/loaders/asset_path.h"
#include "engine/checked.h"
#include "engine/values/color.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"

namespace pmaster {
class Equipment;
class Item;
class Rune;
}  // namespace pmaster

namespace common {

// 1 to 25 are the numbers of proto::RewardItemCategory.
enum class BonusType : uint32_t {
  Unknown,  // a kind that this client doesn't know
  Item,
  Equipment,
  RedOrb,
  BlueOrb,
  Dodo,
  Rune,
  Bag,
  BlueSkillPoint,
  RedSkillPoint,
  Topaz,
  Mileage,
  Yell,
  GuildCoin,
  ExpItemGradeLow,
  ExpItemGradeHigh,
  JobExp,
  Avatar,
  GuildFacilityWood,
  GuildFacilityStone,
  GuildFacilityIron,
  GuildFacilityCrystal,
  RorizCoin,
  VipPoint,
  SeasonPoint,
  InteriorCoin,
  // Placeholders for "one of several" in a random reward set.
  HatenaEquipment = 26,
  HatenaRune,
  HatenaOil,
  HatenaBean,
  HatenaMithril,
  HatenaMeteorite,
  MissionDailyPoint = 32,
  MissionEventPoint,
};

// Converts a record's target_type. Unknown numbers are kept, so that BonusFactory can name them in its error.
constexpr BonusType ToBonusType(uint32_t rewardCategory) { return BonusType{rewardCategory}; }

struct Bonus {
  // Texts are translated when they are read.
  std::string Name() const;
  std::string Description() const;  // may have several lines
  std::string Label() const;        // a short text on the icon; usually empty
  // The title and text of the present that delivers it; empty without one.
  std::string RewardText() const;
  std::string RewardDescription() const;

  assets::AssetPath AssetPath() const;  // the icon; empty without one
  engine::Color BackgroundColor() const;
  uint32_t JobId() const;  // the job that an equipment belongs to; 0 for none
  proto::Race::Enum SpecialEffectRace() const;
  bool DisplaySkinIconFlag() const;

  BonusType type = BonusType::Item;
  uint32_t id = 0;  // of the item, equipment or rune; 0 for other kinds
  uint32_t quantity = 0;
  // Absent for an item that the master data lacks.
  std::optional<proto::Rarity::Enum> rarity = proto::Rarity::None;
  uint32_t rewardTextName = 0, rewardDescriptionName = 0;  // text ids
  uint32_t equipmentLevel = 0, equipmentEnhancement = 0, equipmentLimitbreak = 0;
  std::array<uint32_t, 3> paramOptions{};
  uint32_t mithrilRank = 0;
  bool isProtection = false;
  bool displayPickupIconFlag = false;  // set by the gacha result

  // The master row of its kind; the others are null.
  engine::Checked<const pmaster::Item> item;
  engine::Checked<const pmaster::Equipment> equipment;
  engine::Checked<const pmaster::Rune> rune;
};

using Bonuses = std::vector<Bonus>;

}  // namespace common
