// Lists of what a title, an anima level or an achievement rank grants.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/character/stats/rules/efficiency/efficiency_snapshot.h"
#include "ui/lists/recycle_prefab.h"

namespace character {

// One item with its values before and after. A layout may leave out any part.
class BattleEfficiencyItemDifferenceView : public engine::Component {
 public:
  void SetDifference(const BattleEfficiencyItemDifference& difference);

 private:
  engine::Ref<engine::Image> itemIcon{this, "itemIcon", engine::Optional};
  engine::Ref<engine::Text> itemName{this, "itemName", engine::Optional};
  engine::Ref<engine::Text> previousValue{this, "previousValue", engine::Optional};
  engine::Ref<engine::Text> currentValue{this, "currentValue", engine::Optional};
  engine::Ref<engine::Text> differenceValue{this, "differenceValue", engine::Optional};
};

// The items that changed. It hides itself when none did.
class BattleEfficiencyDifferenceView : public engine::Component {
 public:
  void SetDifference(const BattleEfficiencyDifference& difference);

 private:
  engine::Nested<ui::RecyclePrefab<BattleEfficiencyItemDifferenceView>> rows{this, "rows"};
};

// One item with what is granted, or a dash.
class BattleEfficiencyItemModificationSnapshotView : public engine::Component {
 public:
  void SetSnapshot(const BattleEfficiencyItemDifference& entry);

 private:
  engine::Ref<engine::Image> icon{this, "icon", engine::Optional};
  engine::Ref<engine::Text> labelText{this, "labelText"};
  engine::Ref<engine::Text> valueText{this, "valueText"};
};

class BattleEfficiencyModificationSnapshotView : public engine::Component {
 public:
  void SetSnapshot(const BattleEfficiencyModificationSnapshot& snapshot);

 private:
  engine::Nested<ui::RecyclePrefab<BattleEfficiencyItemModificationSnapshotView>> rows{this, "rows"};
};

}  // namespace character
