/*
 * Decides which pieces may be combined in a synthesis and keeps the groups of a batch. Single
 * checks cover base, pair and price, and PairForSynthesis applies the same conditions to a whole
 * list at once. SynthesisGroups fills its fixed array through CurrentIndex, the first incomplete
 * group, so adding, removing and the waiting base all depend on that index.
 */
#include "features/items/synthesis/rules/synthesis.h"

#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/synthesis/rules/rank_up.h"
#include "pmaster/equipment_growth.pb.h"

namespace items {

bool IsAtLevelCap(const puser::Equipment& piece) { return piece.level() >= LevelMax(piece); }

bool IsSynthesisBase(const puser::Equipment& piece) {
  return piece.rarity() < proto::Rarity::Ur && !piece.is_protected() && IsAtLevelCap(piece);
}

// Asks nothing about the base's own level, rarity or protection; IsSynthesisBase covers those.
bool IsSynthesisPair(const puser::Equipment& base, const puser::Equipment& material) {
  return material.id() != base.id() && material.rarity() == base.rarity() &&
         GroupCategory(material) == GroupCategory(base) && IsAtLevelCap(material);
}

uint32_t SynthesisCost(const puser::Equipment& base) {
  const auto evolution = NextEvolution(base);
  return evolution ? evolution->synthesis_cost() : 0;
}

std::vector<SynthesisGroup> PairForSynthesis(EquipmentList pieces) {
  std::map<uint32_t, EquipmentList> byRarity;
  // A new entry starts at 0 and must be filled before the comparison, or every level would pass.
  std::map<std::pair<uint32_t, uint32_t>, uint32_t> levelCaps;  // by rarity and limit break; each is a table scan
  for (auto& piece : pieces) {
    const puser::Equipment& user = piece->User();
    const auto [cap, isNew] = levelCaps.try_emplace({user.rarity(), user.limit_break()});
    if (isNew) cap->second = LevelMax(user);
    if (user.level() >= cap->second && !AnyEquipRune(user)) byRarity[user.rarity()].push_back(std::move(piece));
  }

  std::vector<SynthesisGroup> pairs;
  // The map iterates in ascending rarity, which puts the lowest rarities first.
  for (const auto& [rarity, equals] : byRarity) {
    // One piece speaks for the whole rarity: without a next evolution there is nothing to rise to.
    if (!NextEvolution(equals.front()->User())) continue;
    // Neighbours become base and material. With 5 pieces the pairs are 0-1 and 2-3, and the fifth
    // is left out.
    for (size_t i = 0; i + 1 < equals.size(); i += 2) pairs.push_back({equals[i], equals[i + 1]});
  }
  return pairs;
}

size_t SynthesisGroups::CurrentIndex() const {
  return std::ranges::find_if_not(groups, &SynthesisGroup::IsComplete) - groups.begin();
}

EquipmentPtr SynthesisGroups::WaitingBase() const {
  return CurrentIndex() < kCount ? groups[CurrentIndex()].base : EquipmentPtr(nullptr);
}

EquipmentPtr SynthesisGroups::FirstBase() const {
  for (const auto& group : groups) {
    if (group.base) return group.base;
  }
  return nullptr;
}

std::optional<size_t> SynthesisGroups::IndexOf(uint64_t id) const {
  const auto is = [id](const EquipmentPtr& piece) { return piece && piece->Id() == id; };
  for (size_t i = 0; i < kCount; ++i) {
    if (is(groups[i].base) || is(groups[i].material)) return i;
  }
  return std::nullopt;
}

std::vector<SynthesisGroup> SynthesisGroups::Complete() const {
  std::vector<SynthesisGroup> complete;
  std::ranges::copy_if(groups, std::back_inserter(complete), &SynthesisGroup::IsComplete);
  return complete;
}

uint32_t SynthesisGroups::GetPrice() const {
  uint32_t price = 0;
  for (const auto& group : Complete()) price += SynthesisCost(group.base->User());
  return price;
}

void SynthesisGroups::Add(EquipmentPtr piece) {
  if (CurrentIndex() == kCount) return;
  // The first piece becomes the base and the second the material, which completes the group and
  // moves CurrentIndex on.
  SynthesisGroup& group = groups[CurrentIndex()];
  (group.base ? group.material : group.base) = std::move(piece);
}

void SynthesisGroups::Remove(size_t index) {
  // Emptying an earlier group moves CurrentIndex back to it. A base still waiting in a later group
  // would then be stranded, so it goes first.
  if (CurrentIndex() < kCount) groups[CurrentIndex()] = {};
  groups.at(index) = {};
}

void SynthesisGroups::Assign(const std::vector<SynthesisGroup>& pairs) {
  groups = {};
  std::copy_n(pairs.begin(), std::min(pairs.size(), kCount), groups.begin());
}

}  // namespace items
