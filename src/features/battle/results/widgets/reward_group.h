// Shows the rewards of a battle one after the other.

#pragma once

#include "features/battle/results/rules/battle_result_model.h"
#include "features/battle/results/widgets/reward_group_icon.h"

namespace battle {

class RewardGroup : public engine::Component {
 public:
  // `unobtainedCount` is the number of rewards for which the player had no space.
  void Setup(const std::vector<BattleResultReward>& rewards, uint32_t unobtainedCount, uint64_t monsterSlainDodo);
  engine::Task<> Show();
  void Clear();  // closes an open detail dialog

 private:
  engine::RefList<RewardGroupIcon> rewardIcons{this, "rewardIcons", 14};
  engine::Ref<engine::Text> rewardTitle{this, "rewardTitle"};
  engine::Ref<engine::SceneObject> emptyLabel{this, "emptyLabel"};
  engine::Ref<engine::Text> plusLabel{this, "plusLabel"};  // the number of rewards that don't fit into the cells
  engine::Ref<engine::Text> insufficientSpaceLabel{this, "insufficientSpaceLabel"};
  engine::Ref<engine::SceneObject> monsterSlainRoot{this, "monsterSlainRoot"};
  engine::Ref<engine::SceneObject> monsterSlainEffect{this, "monsterSlainEffect"};
  engine::Ref<engine::Text> monsterSlainDodoValue{this, "monsterSlainDodoValue"};
  engine::Setting<float> waitTimeAfterShow{this, "waitTimeAfterShow", 0.05f};

  size_t rewardCount = 0;
  bool hasInsufficientSpace = false;
  bool hasMonsterSlainDodo = false;
};

}  // namespace battle
