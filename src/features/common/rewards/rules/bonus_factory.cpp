/*
 * Makes bonuses from reward records, mostly in two steps: a SourceOf function flattens the record
 * into a BonusSource, and Create looks up the master row and fills the bonus. Create throws
 * ArgumentError for a source it can't resolve. The functions that build lists from master rows go
 * through TryCreate, which logs that error and drops the entry, so one bad row doesn't cost the
 * whole list. Placeholders and sums are worked out on the reward rows, before any bonus is made.
 */
#include "features/common/rewards/rules/bonus_factory.h"

#include "engine/collections/ordered_map.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/rewards/rules/bonus_kinds.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/boosts.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/reward.pb.h"
#include "pmaster/rune.pb.h"
#include "proto/common.pb.h"
#include "proto/enum_reward.pb.h"
#include "schema/enumeration.h"

namespace common {
namespace {

using master::MasterCache;

// ---- from sources to bonuses

void FillItem(Bonus& bonus, const BonusSource& source) {
  // A missing item is tolerated, unlike missing equipment or a missing rune: the bonus keeps its
  // id and quantity, with a null item.
  bonus.id = source.id;
  bonus.item = master::Find<pmaster::Item>(source.id);
  // Removes the default of None, so that a missing item differs from one whose rarity is None.
  bonus.rarity.reset();
  if (bonus.item) bonus.rarity = schema::Known<proto::Rarity::Enum>(bonus.item->rarity());
}

void FillEquipment(Bonus& bonus, const BonusSource& source) {
  bonus.id = source.id;
  bonus.equipment = master::Find<pmaster::Equipment>(source.id);
  if (!bonus.equipment) throw engine::ArgumentError(engine::Format("Equipment `{0}` is not found.", source.id), "id");
  // The rarity of equipment comes from the source, whereas items and runes take theirs from the
  // master row.
  bonus.rarity = static_cast<proto::Rarity::Enum>(source.rarity);
  bonus.equipmentLevel = source.equipmentLevel;
  bonus.equipmentEnhancement = source.equipmentEnhancement;
  bonus.equipmentLimitbreak = source.equipmentLimitbreak;
  bonus.paramOptions = source.paramOptions;
  bonus.isProtection = source.isProtection;
}

void FillRune(Bonus& bonus, const BonusSource& source) {
  bonus.id = source.id;
  bonus.rune = master::Find<pmaster::Rune>(source.id);
  if (!bonus.rune) throw engine::ArgumentError(engine::Format("Rune `{0}` is not found.", source.id), "id");
  bonus.rarity = schema::Known<proto::Rarity::Enum>(bonus.rune->rarity());
  bonus.isProtection = source.isProtection;
}

// Relies on the order of the enum: the placeholders run from 26 to 31, and MissionDailyPoint at 32
// is already outside. A new placeholder has to lie between these two ends.
bool IsPlaceholder(BonusType type) { return type >= BonusType::HatenaEquipment && type <= BonusType::HatenaMeteorite; }

// Points are credited directly, never through the present box.
bool IsPoints(BonusType type) {
  using enum BonusType;
  return type == VipPoint || type == SeasonPoint || type == MissionDailyPoint || type == MissionEventPoint;
}

std::optional<Bonus> TryCreate(const BonusSource& source) {
  try {
    return BonusFactory::Create(source);
  } catch (const engine::ArgumentError& error) {
    engine::LogError(error.what());
    return std::nullopt;
  }
}

void Append(Bonuses& bonuses, const BonusSource& source) {
  if (const auto bonus = TryCreate(source)) bonuses.push_back(*bonus);
}

// ---- from records to sources

BonusSource SourceOf(const pmaster::Reward& reward) {
  return {ToBonusType(reward.target_type()), reward.target_id(), reward.quantity()};
}

BonusSource SourceOf(const pmaster::Reward& reward, const pmaster::RewardGroup& row) {
  BonusSource source = SourceOf(reward);
  source.rarity = row.equipment_rarity();
  source.equipmentEnhancement = row.enhancement();
  source.isProtection = row.is_protected() != 0;
  // Without a config row both text ids stay 0, and the bonus has no present title or text.
  if (const auto config = MasterCache::GetRewardConfig(row.id())) {
    source.rewardTextName = config->text_present_title();
    source.rewardDescriptionName = config->text_present_description();
  }
  return source;
}

// Leaves out level, limit break and options, which a summary doesn't show.
BonusSource SummarySourceOf(const proto::RewardInfo& received) {
  return {.type = ToBonusType(received.target_type()),
          .id = received.target_id(),
          .quantity = received.quantity(),
          .rarity = received.equipment_rarity(),
          .equipmentEnhancement = received.enhancement(),
          .isProtection = received.is_protected() != 0};
}

// Exchange rows number their categories by an enum of their own, so the number is translated
// through a table and not cast with ToBonusType. An orb here is a red orb.
std::optional<BonusType> BonusTypeOf(const pmaster::ExchangeGroup& row) {
  using Category = proto::ExchangeItemCategory;
  constexpr std::pair<uint32_t, BonusType> kTypes[] = {
      {Category::Item, BonusType::Item}, {Category::Equipment, BonusType::Equipment}, {Category::Rune, BonusType::Rune},
      {Category::Dodo, BonusType::Dodo}, {Category::Orb, BonusType::RedOrb},
  };
  for (const auto& [category, type] : kTypes) {
    if (category == row.target_type()) return type;
  }
  return std::nullopt;
}

template <class Row, class Test>
const Row& RequireFirst(master::Rows<Row> rows, Test test, const char* table, uint32_t id) {
  // An empty list and a list without a match end the same way, in InvalidOperation with the table
  // and id in its message.
  const auto row = master::First(rows, test);
  if (!row) throw engine::InvalidOperation(engine::Format("No matching {0} row. id={1}.", table, id));
  return *row;
}

// Several rows can share a reward id. Without a seqId the first of them stands for the whole
// reward.
const pmaster::Reward& FirstReward(uint32_t rewardId, std::optional<uint32_t> seqId = {}) {
  const auto matches = [seqId](const pmaster::Reward& reward) { return !seqId || reward.seq_id() == *seqId; };
  return RequireFirst(MasterCache::GetRewards(rewardId), matches, "reward", rewardId);
}

const pmaster::RewardGroup& GroupRowOf(uint32_t groupId, uint32_t rewardId) {
  const auto matches = [rewardId](const pmaster::RewardGroup& row) { return row.reward_id() == rewardId; };
  return RequireFirst(MasterCache::GetRewardGroups(groupId), matches, "reward group", groupId);
}

// ---- random sets

// The placeholder's kind, and for mithril its rank.
using Placeholder = std::pair<BonusType, uint32_t>;

// Sorts a reward into the class it may be merged with; nullopt means that it is always shown as
// itself. The rank is part of a mithril class, so ranks 2 and 3 make two classes, while the other
// kinds use 0.
std::optional<Placeholder> PlaceholderOf(const pmaster::Reward& reward) {
  const auto type = ToBonusType(reward.target_type());
  if (type == BonusType::Equipment) return Placeholder{BonusType::HatenaEquipment, 0};
  if (type == BonusType::Rune) return Placeholder{BonusType::HatenaRune, 0};
  if (type != BonusType::Item) return std::nullopt;

  const auto item = master::Find<pmaster::Item>(reward.target_id());
  switch (item ? item->type() : 0) {
    case proto::ItemCategory::EquipmentEvolutionMaterial:
      return Placeholder{BonusType::HatenaMeteorite, 0};
    case proto::ItemCategory::EquipmentEnhancementMaterial:
      return Placeholder{BonusType::HatenaMithril, item->rank()};
    case proto::ItemCategory::ElixirEssence:
      return Placeholder{BonusType::HatenaOil, 0};
    case proto::ItemCategory::ElixirBean:
      return Placeholder{BonusType::HatenaBean, 0};
    default:
      return std::nullopt;
  }
}

Bonuses CreateListHatena(const pmaster::RewardGroup& row) {
  using enum BonusType;
  const auto rewards = MasterCache::GetRewards(row.reward_id());
  // Runs parallel to rewards: classes[i] belongs to rewards[i], which the last loop depends on.
  std::vector<std::optional<Placeholder>> classes;
  for (const auto* reward : rewards) classes.push_back(PlaceholderOf(*reward));
  // A class becomes a placeholder from two rewards on; a single one is shown as it is. Two runes,
  // one equipment and a dodo give a rune placeholder, the equipment and the dodo. The test for a
  // placeholder comes first, because two rewards without a class would otherwise count as equal.
  const auto collapses = [&](const auto& placeholder) {
    return placeholder && std::ranges::count(classes, placeholder) >= 2;
  };

  Bonuses bonuses;
  // This list sets the order of the placeholders, whatever the order of the rewards. Mithril can
  // appear several times, once for each rank that collapses.
  for (const auto type : {HatenaRune, HatenaEquipment, HatenaOil, HatenaBean, HatenaMeteorite, HatenaMithril}) {
    for (auto each = classes.begin(); each != classes.end(); ++each) {
      // True only at the first position of a class, so that two runes at positions 0 and 1 add one
      // placeholder, at 0.
      const bool isFirstOfClass = std::ranges::find(classes, *each) == each;
      if (isFirstOfClass && collapses(*each) && (*each)->first == type)
        Append(bonuses, {.type = type, .rarity = (*each)->second});
    }
  }
  // Rewards that weren't merged follow the placeholders in their original order.
  for (size_t i = 0; i < rewards.size(); ++i) {
    if (!collapses(classes[i])) Append(bonuses, SourceOf(*rewards[i], row));
  }
  return bonuses;
}

// ---- sums

using SumKey = std::array<uint32_t, 3>;

// Adds up the quantities of rewards with equal keys and keeps the order in which the keys first
// appear. Quantities 10 for A, 5 for B and 3 for A give A 13 and B 5. Everything except the
// quantity, such as enhancement and present texts, comes from the first reward with the key.
Bonuses SumRewards(master::Rows<pmaster::RewardGroup> rows,
                   SumKey (*keyOf)(const pmaster::Reward&, const pmaster::RewardGroup&)) {
  std::vector<BonusSource> sums;
  std::map<SumKey, size_t> places;
  for (const auto* row : rows) {
    for (const auto* reward : MasterCache::GetRewards(row->reward_id())) {
      // The size before the push is the index that a new source will get. The map holds indexes
      // because references into sums would break when the vector grows.
      const auto [place, isNew] = places.emplace(keyOf(*reward, *row), sums.size());
      if (isNew)
        sums.push_back(SourceOf(*reward, *row));
      else
        sums[place->second].quantity += reward->quantity();
    }
  }
  Bonuses bonuses;
  for (const auto& sum : sums) Append(bonuses, sum);
  return bonuses;
}

}  // namespace

Bonus BonusFactory::Create(const BonusSource& source) {
  Bonus bonus{.type = source.type};
  // For this placeholder the source's rarity field carries the rank, as CreateListHatena fills it.
  if (source.type == BonusType::HatenaMithril) bonus.mithrilRank = source.rarity;
  // The early returns decide what a bonus gets: placeholders have neither quantity nor present
  // texts, points have only a quantity, and all other kinds have both.
  if (IsPlaceholder(source.type)) return bonus;

  bonus.quantity = source.quantity;
  if (IsPoints(source.type)) return bonus;

  bonus.rewardTextName = source.rewardTextName;
  bonus.rewardDescriptionName = source.rewardDescriptionName;
  // Kinds without a master row need nothing more, but must have an entry in the data of kinds.
  // Others are rejected here, including numbers that ToBonusType let through.
  if (source.type == BonusType::Item)
    FillItem(bonus, source);
  else if (source.type == BonusType::Equipment)
    FillEquipment(bonus, source);
  else if (source.type == BonusType::Rune)
    FillRune(bonus, source);
  else if (source.type == BonusType::Unknown || !FindBonusData(source.type))
    throw engine::ArgumentError(engine::Format("invalid bonus type : {0}", static_cast<uint32_t>(source.type)), "type");
  return bonus;
}

// Takes a function instead of a bonus so that the creation runs inside the try. The result is
// always one bonus, which keeps its place where a list would drop it.
Bonus BonusFactory::CreateOrUnknown(const std::function<Bonus()>& create) {
  try {
    return create();
  } catch (const engine::ArgumentError& error) {
    engine::LogError(error.what());
    return {.type = BonusType::Unknown, .quantity = 1};
  }
}

Bonus BonusFactory::Create(const proto::RewardInfo& received) {
  // Starts from the summary's source and adds the details that it leaves out.
  BonusSource source = SummarySourceOf(received);
  source.equipmentLevel = received.equipment_level();
  source.equipmentLimitbreak = received.limit_break();
  source.paramOptions = {received.equipment_param_option1(), received.equipment_param_option2(),
                         received.equipment_param_option3()};
  return Create(source);
}

Bonus BonusFactory::Create(const pmaster::Reward& reward, const pmaster::RewardGroup& row) {
  return Create(SourceOf(reward, row));
}

// Gives nullopt both for a category outside the table and for a row whose equipment or rune is
// missing; each case is logged.
std::optional<Bonus> BonusFactory::Create(const pmaster::ExchangeGroup& row) {
  const auto type = BonusTypeOf(row);
  if (!type) {
    engine::LogError(engine::Format("Undefined exchange_group type {0}", row.target_type()));
    return std::nullopt;
  }
  // Protection is taken over for equipment only, even if a row of another kind has the flag set.
  return TryCreate({.type = *type,
                    .id = row.target_id(),
                    .quantity = row.quantity(),
                    .rarity = row.equipment_rarity(),
                    .equipmentLevel = row.level(),
                    .equipmentEnhancement = row.enhancement(),
                    .isProtection = type == BonusType::Equipment && row.is_protected() != 0});
}

// No group row is involved, so equipment rarity, enhancement, protection and present texts keep
// their zero values.
Bonus BonusFactory::CreateByRewardID(uint32_t rewardId) { return Create(SourceOf(FirstReward(rewardId))); }

Bonus BonusFactory::CreateByRewardID(uint32_t rewardId, uint32_t groupId) {
  return Create(FirstReward(rewardId), GroupRowOf(groupId, rewardId));
}

// The second argument is a seq id here, but a group id in the form with two arguments.
Bonus BonusFactory::CreateByRewardID(uint32_t rewardId, uint32_t seqId, uint32_t groupId) {
  return Create(FirstReward(rewardId, seqId), GroupRowOf(groupId, rewardId));
}

Bonus BonusFactory::CreateByGroupID(uint32_t groupId) {
  // Rows with reward id 0 are passed over. The first remaining row and its first reward stand for
  // the whole group.
  const auto hasReward = [](const pmaster::RewardGroup& row) { return row.reward_id() != 0; };
  const auto& row = RequireFirst(MasterCache::GetRewardGroups(groupId), hasReward, "reward group", groupId);
  return Create(FirstReward(row.reward_id()), row);
}

Bonus BonusFactory::CreateByGroupIDWithQuantity(uint32_t groupId, uint32_t quantity) {
  Bonus bonus = CreateByGroupID(groupId);
  bonus.quantity = quantity;
  return bonus;
}

Bonuses BonusFactory::CreateList(const pmaster::RewardGroup& row, ListType type) {
  if (type == ListType::Hatena) return CreateListHatena(row);
  if (type == ListType::GroupByAndSumQuantity) return CreateListGroupbyAndSumQuantity(std::array{&row});

  Bonuses bonuses;
  for (const auto* reward : MasterCache::GetRewards(row.reward_id())) {
    BonusSource source = SourceOf(*reward, row);
    // With the quantity at 0, bonuses that differ only in quantity become equal, and
    // CreateListByGroupIDs can drop the repeats. Quantities 5 and 10 of one item then leave a
    // single entry.
    if (type == ListType::GroupBy) source.quantity = 0;
    Append(bonuses, source);
  }
  return bonuses;
}

// Each row is listed separately, so equal rewards in different rows stay separate, and a sum
// covers one row at most.
Bonuses BonusFactory::CreateListByGroupID(uint32_t groupId, ListType type) {
  Bonuses bonuses;
  for (const auto* row : MasterCache::GetRewardGroups(groupId))
    std::ranges::copy(CreateList(*row, type), std::back_inserter(bonuses));
  return bonuses;
}

Bonuses BonusFactory::CreateListByGroupIDs(std::span<const uint32_t> groupIds, ListType type) {
  master::List<pmaster::RewardGroup> rows;
  for (const uint32_t id : groupIds) std::ranges::copy(MasterCache::GetRewardGroups(id), std::back_inserter(rows));
  // Sums need the rows of all groups at once, so they branch off before the loop that treats rows
  // one by one.
  if (type == ListType::GroupByAndSumQuantity) return CreateListGroupbyAndSumQuantity(rows);
  if (type == ListType::GroupByAndSumStackQuantity) return CreateListGroupbyAndStackSumQuantity(rows);

  // Two bonuses that agree in these five values count as the same, and the first one is kept. The
  // mithril rank is included because placeholders of different ranks agree in all the rest.
  const auto identity = [](const Bonus& bonus) {
    return std::tuple(bonus.type, bonus.id, bonus.quantity, bonus.rarity, bonus.mithrilRank);
  };
  Bonuses distinct;
  for (const auto* row : rows) {
    for (const auto& bonus : CreateList(*row, type)) {
      if (std::ranges::count(distinct, identity(bonus), identity) == 0) distinct.push_back(bonus);
    }
  }
  return distinct;
}

// Merges only repeats of the same reward row at the same rarity. If reward 1 gives 5 of an item
// and reward 2 gives 3 of it, the result has two entries.
Bonuses BonusFactory::CreateListGroupbyAndSumQuantity(master::Rows<pmaster::RewardGroup> rows) {
  return SumRewards(rows, [](const pmaster::Reward& reward, const pmaster::RewardGroup& row) {
    return SumKey{reward.id(), reward.seq_id(), row.equipment_rarity()};
  });
}

// Merges by what is received, whichever reward row it comes from. The 5 and 3 of one item from two
// rewards become a single entry of 8.
Bonuses BonusFactory::CreateListGroupbyAndStackSumQuantity(master::Rows<pmaster::RewardGroup> rows) {
  return SumRewards(rows, [](const pmaster::Reward& reward, const pmaster::RewardGroup& row) {
    return SumKey{reward.target_type(), reward.target_id(), row.equipment_rarity()};
  });
}

Bonuses BonusFactory::CreateList(master::Rows<pmaster::ExchangeGroup> rows) {
  Bonuses bonuses;
  for (const auto* row : rows) {
    if (const auto bonus = Create(*row)) bonuses.push_back(*bonus);
  }
  return bonuses;
}

// Merges bonuses of the same type and id and leaves out job experience. The key ignores rarity and
// enhancement, so isUnique has to pick out the bonuses for which these matter; an empty function
// picks none.
Bonuses BonusFactory::CompressBonuses(const Bonuses& bonuses, const std::function<bool(const Bonus&)>& isUnique) {
  Bonuses compressed;
  std::map<std::pair<BonusType, uint32_t>, size_t> places;
  for (const auto& bonus : bonuses) {
    if (bonus.type == BonusType::JobExp) continue;
    if (isUnique && isUnique(bonus)) {
      // A unique bonus isn't entered in places, so later bonuses of the same type and id are never
      // added to it.
      compressed.push_back(bonus);
      continue;
    }
    const auto [place, isNew] = places.emplace(std::pair(bonus.type, bonus.id), compressed.size());
    if (isNew)
      compressed.push_back(bonus);
    else
      compressed[place->second].quantity += bonus.quantity;
  }
  return compressed;
}

// Works on its own copy of the list, so the caller's quantities stay unboosted.
Bonuses BonusFactory::BoostBonuses(Bonuses bonuses, const master::BoostRate& rate) {
  for (auto& bonus : bonuses) bonus.quantity = master::BoostMaster::GetBoostValue(rate, bonus.quantity);
  return bonuses;
}

void BonusFactory::AppendToSummary(Bonuses& bonuses, const proto::RewardInfo& received) {
  Append(bonuses, SummarySourceOf(received));
}

bool BonusFactory::IsGrownEquipment(const Bonus& bonus) {
  // Level and limit break play no part, since bonuses made by AppendToSummary don't carry them.
  return bonus.type == BonusType::Equipment && (bonus.equipmentEnhancement != 0 || bonus.isProtection);
}

}  // namespace common
