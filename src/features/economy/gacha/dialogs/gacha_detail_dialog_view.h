// The description of a gacha, and its emission rates step by step.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/scroll_area.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/economy/gacha/dialogs/gacha_step_selection_view.h"
#include "features/economy/gacha/rules/gacha_emission_rates.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace economy {

enum class GachaDetailTab { Overview, EmissionRate, FixedEmissionRate };

class GachaEmissionRateGroupView : public engine::Component {
 public:
  void Show(uint32_t rarity, float rate);

 private:
  engine::Ref<common::RarityMarkViewLight> tag{this, "tag"};
  engine::Ref<common::RarityMarkView> stars{this, "stars"};
  engine::Ref<engine::Text> rateText{this, "rateText"};
};

class GachaEmissonRatePoolView : public engine::Component {
 public:
  struct Line {
    GachaPoolEmissionRate entry;
    float rate;
  };

  void Show(const Line& line);

 private:
  engine::Ref<common::RarityMarkViewLight> tag{this, "tag"};
  engine::Ref<engine::Image> jobIcon{this, "jobIcon"};
  engine::Ref<engine::Text> equipmentNameText{this, "equipmentNameText"}, lineNameText{this, "lineNameText"};
  engine::Ref<engine::Text> limitBreak{this, "limitBreak"}, rateText{this, "rateText"};
};

class GachaDetailDialogView : public ui::InformationDialogView {
 public:
  void Show(const GachaModel& gacha);

 private:
  void ShowTab(GachaDetailTab tab, uint32_t step);
  void SetEmissionRate(const GachaGroupRates& groups);

  engine::Ref<ui::TabButtonGroup> tabs{this, "tabs"};
  engine::Ref<GachaStepSelectionView> stepSelectionView{this, "stepSelectionView"};
  engine::Ref<engine::ScrollArea> overviewRoot{this, "overviewRoot"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"}, attentionText{this, "attentionText"};
  engine::Ref<engine::SceneObject> emissionRateRoot{this, "emissionRateRoot"};
  engine::Ref<engine::SceneObject> fixedEmissionRateEmpty{this, "fixedEmissionRateEmpty"};
  engine::RefList<GachaEmissionRateGroupView> emissionRateGroups{this, "emissionRateGroups", 5};  // pool groups 0 to 4
  engine::Ref<ui::VerticalScrollView> emissionRatePool{this, "emissionRatePool"};
  std::vector<GachaStepEmissionRate> steps;
  std::optional<ui::GeneralTabGroup<GachaDetailTab>> tabGroup;
  std::optional<ui::ScrollListController<GachaEmissonRatePoolView, GachaEmissonRatePoolView::Line>> lines;
};

}  // namespace economy
