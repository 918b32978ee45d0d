// The guild's warehouse: its items, the guild's tickets for holy beasts, and the history of both.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/guild/warehouse/rules/guild_warehouse.h"
#include "net/request_option.h"
#include "scene/navigation/scene.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace guild {

// A row of the history list. Setup() sets both marks from one flag, so one of them is shown and
// the other hidden.
class GuildWarehouseHistoryNodeView : public engine::Component {
 public:
  void Setup(const WarehouseHistoryLine& line) const;

 private:
  engine::Ref<engine::Text> date{this, "date"}, item{this, "item"}, objectName{this, "objectName"};
  engine::Ref<engine::SceneObject> rewardMark{this, "rewardMark"}, acquisitionMark{this, "acquisitionMark"};
};

class GuildWarehouseView : public engine::Component {
 public:
  engine::Task<> StartAsync(scene::Scene& scene);

 private:
  void SetUpTabs();
  void SelectCategory(WarehouseCategory category);
  void SelectTab(WarehouseTab tab);
  void Refresh();
  void ShowItems();
  void ShowHistory();

  // The loads use default options for the first load and user actions; LoadAgain() passes
  // InBackground instead.
  engine::Task<> LoadWarehouse(net::RequestOption option = {});
  engine::Task<> LoadHistory(net::RequestOption option = {});
  engine::Task<> LoadAgain();
  engine::Task<> Sort();
  engine::Task<> Present(WarehouseItem item);

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::RefList<ui::TabButtonGroup> upperTabButtonGroups{this, "upperTabButtonGroups", 3};  // by category
  engine::Ref<engine::Text> counter{this, "counter"}, limitCounter{this, "limitCounter"};
  engine::Ref<engine::Button> buttonSort{this, "buttonSort"};
  engine::Ref<ui::VerticalScrollView> itemList{this, "itemList"}, historyList{this, "historyList"};
  engine::Ref<engine::SceneObject> emptyList{this, "emptyList"};

  // Empty until SetUpTabs() has run, as are the groups below.
  std::optional<ui::GeneralTabGroup<WarehouseCategory>> categories;
  std::array<std::optional<ui::GeneralTabGroup<WarehouseTab>>, 3> tabs;  // each keeps its selected tab
  // StartAsync() fills both controllers before anything calls Refresh(), which uses them without a
  // check.
  std::optional<ui::ScrollListController<common::BonusIconView, WarehouseItem>> items;
  std::optional<ui::ScrollListController<GuildWarehouseHistoryNodeView, WarehouseHistoryLine>> lines;
  rx::CompositeDisposable rowSubscriptions;  // disposed with the shown list
  // Carries taps from the icons, whose handlers change with the list, to the single Present()
  // handler made in StartAsync().
  rx::Subject<WarehouseItem> taps;

  GuildWarehouse warehouse;
  // Taken from the master row of the guild's level. Without such a row the last value stays.
  uint32_t slots = 0;
  // Cleared when the guild changes or an item was given, which makes the next history tab load
  // again.
  bool isHistoryLoaded = false;
  WarehouseTab shown = WarehouseTab::Expendables;
  // Scroll positions by WarehouseTab, saved on leaving a tab and restored on return.
  std::array<glm::vec2, kWarehouseTabs> positions{};
};

}  // namespace guild
