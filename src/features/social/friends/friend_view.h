// The lists of friends, requests and blocked players, and what can be done with them.

#pragma once

#include <map>
#include <set>
#include <span>

#include "features/social/friends/friend_member_list_node.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace engine {
class InputField;
}

namespace social {

class FriendView : public engine::Component {
 public:
  FriendView();
  ~FriendView() override;

  // `arg` remembers the tab for the way back, and from a guild also the profile that led there.
  void Start(std::shared_ptr<scene::FriendArgs> arg);

 private:
  using Rows = ui::ScrollListController<FriendMemberListNode, FriendRow>;
  struct RowAction {
    FriendAction action;
    FriendRow row;
  };

  void SetUpTabs();
  void SelectTab(Category category);
  void FollowProfiles();
  void ConnectButtons();

  void Reload(std::span<const Category> changed);
  engine::Task<> Load(Category category);
  engine::Task<> Search();
  engine::Task<> ReturnTo(uint64_t playerId);
  engine::Task<> Sort();
  engine::Task<> Organize();
  engine::Task<> Perform(RowAction asked);
  engine::Task<> PerformAll(FriendAction action);
  FriendRows TargetsOfAll(FriendAction action) const;
  void Take(FriendAction action, const FriendReactionResult& result);

  void Refresh(bool scrollReset = false);
  void RefreshButtons();
  std::string EmptyText() const;

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup;
  engine::Ref<engine::Text> countText, emptyMessage;
  engine::Ref<engine::SceneObject> searchRoot;
  engine::Ref<engine::InputField> searchField;
  engine::Ref<engine::Button> buttonSearch, buttonSort, buttonReload, buttonOrganize;
  engine::Ref<engine::Button> buttonReceiveAll, buttonYellAll, buttonRejectAll, buttonApprovalAll,
      buttonCancellationAll, buttonRequestAll;
  engine::Ref<ui::VerticalScrollView> scrollView;
  // By FriendAction.
  const std::array<engine::Ref<engine::Button>*, 6> buttonsForAll = {&buttonReceiveAll,      &buttonYellAll,
                                                                     &buttonRejectAll,       &buttonApprovalAll,
                                                                     &buttonCancellationAll, &buttonRequestAll};

  std::shared_ptr<scene::FriendArgs> arg;
  std::optional<ui::GeneralTabGroup<Category>> tabs;
  std::vector<ui::TabNodePtr> tabNodes;
  std::optional<Rows> rows;
  rx::CompositeDisposable rowSubscriptions;  // end with the shown list
  rx::Subject<RowAction> rowActions;
  Friend lists;
  std::set<Category> outdated;              // are loaded when their tab is selected
  std::map<Category, glm::vec2> positions;  // to which the player has scrolled
  Category currentCategory = Category::None;
  bool hasSearched = false;
};

}  // namespace social
