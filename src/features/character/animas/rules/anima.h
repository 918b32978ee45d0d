// Animas are collected by putting tokens into them. Areas reward how far all of theirs have come, and categories are
// the tabs of the screen. Definitions live as long as their master data; everything else reads the stored data when
// asked.
//
//   for (const AnimaCategory& category : FindAnimaCategories()) …

#pragma once

#include <array>
#include <string>

#include "app/clock/period.h"
#include "features/character/animas/rules/anima_levels.h"
#include "features/common/rewards/rules/reward_definitions.h"
#include "features/items/inventory/rules/master_item.h"

namespace pmaster {
class AnimaArea;
class AnimaPage;
class Stage;
}  // namespace pmaster

namespace character {

// Tokens put, of those that can be.
struct AnimaProgress {
  float ToFloat() const;                   // at most 1
  std::string ToPercentageString() const;  // cut, so only a complete one is "100%"

  uint64_t progress = 0, requirement = 0;
};

class Anima {
 public:
  // The page must have levels, and its token must be known.
  explicit Anima(const pmaster::AnimaPage& page);

  uint32_t Id() const;
  uint32_t Order() const;
  const std::string& Name() const { return name; }
  const assets::AssetPath& Picture() const { return picture; }
  proto::Rarity::Enum Rarity() const { return rarity; }
  const items::MasterItem& Token() const { return *token; }
  const AnimaLevelTable& Levels() const { return levels; }
  // Where its tokens are found; null for nowhere.
  master::RowPtr<pmaster::Stage> RelatedStage() const;
  master::RowPtr<pmaster::Stage> TriggerQuestStage() const;

  uint32_t PutTokenQuantity() const;  // at most what the last level needs
  uint32_t OwnedTokenQuantity() const;
  bool IsMaxLevel() const { return levels.IsMaxLevel(PutTokenQuantity()); }
  bool IsOpened() const;
  bool CanPut() const { return IsOpened() && !IsMaxLevel() && OwnedTokenQuantity() != 0; }

 private:
  const pmaster::AnimaPage* page;
  engine::Checked<const items::MasterItem> token;
  AnimaLevelTable levels;
  app::Period period = app::Period::Unlimited();
  std::string name;
  assets::AssetPath picture;
  proto::Rarity::Enum rarity{};
};

// The reward of an area at a percentage of its tokens.
struct AnimaAreaRewardStep {
  bool IsAchieved(const AnimaProgress& progress) const;

  uint32_t key;          // the percentage
  uint32_t acquiredBit;  // in a puser::AnimaArea
  uint32_t (pmaster::AnimaArea::*rewardGroupId)() const;
};
extern const std::array<AnimaAreaRewardStep, 5> kAnimaAreaRewardSteps;

struct AnimaAreaReward {
  const AnimaAreaRewardStep* step;
  common::RewardDefinition definition;
};

struct AnimaRewardState {
  bool CanReceive() const { return isAchieved && !isReceived; }

  bool isAchieved = false, isReceived = false;
};

struct AnimaArea {
  AnimaProgress Progress() const;
  AnimaRewardState RewardState(const AnimaAreaRewardStep& step) const;
  bool IsOpened() const;
  bool CanPut() const;
  // Something can be put or received.
  bool HasBadge() const;

  uint32_t id = 0;
  std::string name;
  std::vector<Anima> animas;             // in their order, never empty
  std::vector<AnimaAreaReward> rewards;  // in the order of their steps; there may be none
};

struct AnimaCategory {
  AnimaProgress Progress() const;
  bool IsOpened() const;
  bool HasBadge() const;
  bool HasRewards() const;

  uint32_t id = 0;
  std::string name;
  std::vector<AnimaArea> areas;  // never empty
};

// Categories, areas and animas with missing master rows are logged and left out.
std::vector<AnimaCategory> FindAnimaCategories();

}  // namespace character
