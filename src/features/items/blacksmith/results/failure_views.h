// The result of failed tries: their cost, and the progress towards a certain success.

#pragma once

#include "engine/ui/image.h"
#include "features/items/blacksmith/parts/material_view.h"
#include "features/items/blacksmith/results/blacksmith_result_view.h"
#include "ui/lists/recycle_prefab.h"

namespace items {

// The stored failure bonus against the pity rate. Hidden without a pity rate.
class UpgradeFailureRateView : public engine::Component {
 public:
  void ShowFailureRate(float bonus, float pityRate);

 private:
  engine::Ref<engine::Text> rateText{this, "rateText"};
  engine::Ref<engine::Image> gauge{this, "gauge"};
};

struct ConsumeItemData {
  const pmaster::Item* item;
  uint32_t consumeCount;
};

struct FailureResult {
  std::string caption;
  const pmaster::Equipment* speaker = nullptr;
  std::string message = {};  // such as the bonus gained
  float bonus = 0, pityRate = 0;
  uint32_t failedCount = 0;  // of repeated tries; 0 for a single one
  std::vector<ConsumeItemData> consumeItems = {};
};

// A failure, or the second page of a success that took several tries.
class LimitEnhanceFailedCountView : public BlacksmithResultView {
 public:
  engine::Task<> Play(const FailureResult& result);

 private:
  engine::Ref<engine::Text> failureBonusText{this, "failureBonusText"}, failedCountText{this, "failedCountText"};
  engine::Ref<UpgradeFailureRateView> upgradeFailureRateView{this, "upgradeFailureRateView"};
  engine::Nested<ui::RecyclePrefab<MaterialView>> consumeItems{this, "consumeItems"};
};

}  // namespace items
