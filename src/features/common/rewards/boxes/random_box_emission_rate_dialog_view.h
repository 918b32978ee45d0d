// The contents of random boxes with their chances.

#pragma once

#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "features/common/rewards/rules/emission_rates.h"
#include "master/master_data.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/recycle_prefab.h"

namespace common {

class RewardEmissionRateView : public engine::Component {
 public:
  void Set(const LabelledRate& row);

 private:
  engine::Ref<engine::Text> rewardName{this, "rewardName"};
  engine::Ref<engine::Text> rewardRate{this, "rewardRate"};
};

class RandomBoxEmissionRateListNode : public engine::Component {
 public:
  void Set(const pmaster::Item& box);

 private:
  engine::Ref<engine::Text> title{this, "title"};
  engine::Nested<ui::RecyclePrefab<RewardEmissionRateView>> rates{this, "rates"};
};

class RandomBoxEmissionRateDialogView : public ui::InformationDialogView {
 public:
  void Setup(master::Rows<pmaster::Item> boxes);

 private:
  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  engine::Template<RandomBoxEmissionRateListNode> node{this, "node"};
};

}  // namespace common
