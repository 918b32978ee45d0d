// The history of the player's guild, by category.

#pragma once

#include "engine/ui/text.h"
#include "features/guild/hall/rules/guild_history.h"
#include "net/request_option.h"
#include "scene/navigation/scene.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace guild {

class GuildHistoryListNodeView : public engine::Component {
 public:
  void Set(const HistoryLine& line) const;

 private:
  engine::Ref<engine::Text> date{this, "date"}, log{this, "log"};
};

class GuildHistoryView : public engine::Component {
 public:
  engine::Task<> StartAsync(scene::Scene& scene);

 private:
  engine::Task<> Load(net::RequestOption option = {});
  void SelectTab(HistoryCategory category);
  void ShowLines();

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Text> emptyMessage{this, "emptyMessage"};

  std::optional<ui::GeneralTabGroup<HistoryCategory>> tabs;
  std::optional<ui::ScrollListController<GuildHistoryListNodeView, HistoryLine>> rows;
  std::map<HistoryCategory, std::vector<HistoryLine>> lines;
  std::map<HistoryCategory, glm::vec2> positions;  // scroll position of each
  std::optional<HistoryCategory> shown;
};

}  // namespace guild
