// The search for a guild: recommendations, search results, invitations, and the player's own requests.

#pragma once

#include "features/guild/hall/search/guild_search_list_node_view.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace engine {
class InputField;
class Toggle;
}  // namespace engine
namespace ui {
class DropdownView;
}

namespace guild {

class GuildSearchView : public engine::Component {
 public:
  GuildSearchView();
  ~GuildSearchView() override;

  // `arg` stores the lists and scroll positions for the way back.
  engine::Task<> StartAsync(std::shared_ptr<GuildSearchArgs> arg);

 private:
  void SetUpTabs();
  void ConnectControls();
  void SelectTab(Category category);
  bool IsOutdated(Category category) const;

  engine::Task<> Load(Category category);
  engine::Task<GuildList> Fetch(Category category);
  engine::Task<> Sort();
  void SetFreeOnly(bool isFreeOnly);

  void Refresh();
  void OpenGuild(uint64_t guildId);

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::Ref<engine::SceneObject> searchRoot{this, "searchRoot"}, freeOnlyRoot{this, "freeOnlyRoot"};
  engine::Ref<engine::InputField> searchField{this, "searchField"};
  engine::Ref<ui::DropdownView> dropdownPlayStyle{this, "dropdownPlayStyle"};
  engine::Ref<engine::Toggle> freeOnly{this, "freeOnly"};
  engine::Ref<engine::Button> buttonSearch{this, "buttonSearch"};
  engine::Ref<engine::Button> buttonSort{this, "buttonSort"};
  engine::Ref<engine::Button> buttonReload{this, "buttonReload"};
  engine::Ref<engine::Text> emptyMessage{this, "emptyMessage"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};

  std::shared_ptr<GuildSearchArgs> arg;
  GuildSearchSettings settings;
  std::optional<ui::GeneralTabGroup<Category>> tabs;
  std::vector<ui::TabNodePtr> tabNodes;
  std::optional<ui::ScrollListController<GuildSearchListNodeView, proto::GuildForList>> rows;
  rx::CompositeDisposable rowSubscriptions;  // disposed with the shown list
  std::map<Category, bool> fetched;          // lists loaded in this visit, and the value of `isFreeOnly` then
  Category shown = Category::None;
};

}  // namespace guild
