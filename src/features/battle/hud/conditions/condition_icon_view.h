// A row of condition icons. A longer list is shown in pages.

#pragma once

#include "engine/ui/plate.h"
#include "features/battle/hud/conditions/condition_icon.h"
#include "features/battle/hud/fading_view.h"

namespace battle {

// A single icon in green or red, with its accumulated or remaining count.
class ConditionIconDisplay : public HudWidget {
 public:
  void SetIcon(const ConditionIconData& data);

 private:
  engine::Ref<engine::Plate> background{this, "background"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> count{this, "count"};
  rx::SerialDisposable blinking;
};

class ConditionIconView : public HudWidget {
 public:
  static constexpr float SwitchingInterval = 2;

  void Setup();  // empties the row
  void SetCondition(std::vector<ConditionIconData> list);

 private:
  void Update() override;
  void UpdateDisplay();

  engine::RefList<ConditionIconDisplay> conditionIcons{this, "conditionIcons", 4};
  std::vector<ConditionIconData> conditions;
  size_t offsetIndex = 0;
  float pageTime = 0;
};

class ConditionPopupIconDisplay : public FadingView {
 public:
  void Pop(const ConditionIconData& data, bool withName);

 private:
  engine::Ref<ConditionIconDisplay> display{this, "display"};
  engine::Ref<engine::Text> name{this, "name"};
};

// Pops up the icon of a condition when it is gained or renewed.
class ConditionPopupIconView : public HudWidget {
 public:
  void Setup(bool enableIconName);
  void Pop(const ConditionIconData& data);

 private:
  engine::RefList<ConditionPopupIconDisplay> icons{this, "icons", 3};
  size_t iconIndex = 0;
  bool showsNames = false;
};

}  // namespace battle
