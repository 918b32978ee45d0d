// This week's contribution of the player and of the guild, and the rewards for it.

#pragma once

#include "features/guild/weekly_missions/weekly_mission_views.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"
#include "ui/tabs/general_tab_group.h"

namespace guild {

class WeeklyContributionDialogView : public ui::InformationDialogView {
 public:
  static void Open();

  ~WeeklyContributionDialogView() override;

 private:
  enum class WeeklyContributionTab { Personal, Guild };

  void Setup(const proto::GuildDetail& detail);
  void ShowTab(WeeklyContributionTab tab);

  engine::Ref<ui::TabButtonGroup> tabButtonGroup{this, "tabButtonGroup"};
  engine::Ref<engine::Text> contributionText{this, "contributionText"}, currentValueText{this, "currentValueText"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<GuildWeeklyMissionResetTimeView> resetTimeView{this, "resetTimeView"};
  std::optional<ui::GeneralTabGroup<WeeklyContributionTab>> tabs;
  uint32_t personalPoints = 0, guildPoints = 0;
};

}  // namespace guild
