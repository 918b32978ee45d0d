// The lists of friends, requests and blocked players, with their actions.

#pragma once

#include <map>
#include <span>

#include "features/social/friends/friend_member_list_node.h"
#include "features/social/friends/requests/friend_model.h"
#include "net/request_option.h"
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

  // `arg` stores the lists and the tab for the return to this screen, and after a visit to a guild also the open
  // profile.
  void Start(std::shared_ptr<scene::FriendArgs> arg);

 private:
  using Rows = ui::ScrollListController<FriendMemberListNode, FriendRow>;
  struct RowAction {
    FriendAction action;
    FriendRow row;
  };

  void SetUpTabs();
  void SelectTab(Category category);
  void FollowRequests();
  void ConnectButtons();

  bool IsNeeded(Category category) const;
  void Reload(std::span<const Category> changed, net::RequestOption option = {});
  engine::Task<> Load(Category category, net::RequestOption option = {});
  engine::Task<> SuggestOthers();
  engine::Task<> Search();
  engine::Task<> ReturnTo(uint64_t playerId);
  engine::Task<> Sort();
  engine::Task<> Organize();
  engine::Task<> Perform(RowAction asked);
  engine::Task<> PerformAll(FriendAction action);
  void Take(FriendAction action, const FriendReactionResult& result);

  void Refresh(bool scrollReset = false);
  void RefreshButtons();
  std::string EmptyText() const;

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::Ref<engine::Text> countText{this, "countText"}, emptyMessage{this, "emptyMessage"};
  engine::Ref<engine::SceneObject> searchRoot{this, "searchRoot"};
  engine::Ref<engine::InputField> searchField{this, "searchField"};
  engine::Ref<engine::Button> buttonSearch{this, "buttonSearch"};
  engine::Ref<engine::Button> buttonSort{this, "buttonSort"};
  engine::Ref<engine::Button> buttonReload{this, "buttonReload"};
  engine::Ref<engine::Button> buttonOrganize{this, "buttonOrganize"};
  engine::Ref<engine::Button> buttonReceiveAll{this, "buttonReceiveAll"};
  engine::Ref<engine::Button> buttonYellAll{this, "buttonYellAll"};
  engine::Ref<engine::Button> buttonRejectAll{this, "buttonRejectAll"};
  engine::Ref<engine::Button> buttonApprovalAll{this, "buttonApprovalAll"};
  engine::Ref<engine::Button> buttonCancellationAll{this, "buttonCancellationAll"};
  engine::Ref<engine::Button> buttonRequestAll{this, "buttonRequestAll"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::SceneObject> receiveAllBadge{this, "receiveAllBadge"}, yellAllBadge{this, "yellAllBadge"};
  const std::map<FriendAction, engine::Ref<engine::Button>*> buttonsForAll = {
      {FriendAction::ReceiveYell, &buttonReceiveAll}, {FriendAction::SendYell, &buttonYellAll},
      {FriendAction::Reject, &buttonRejectAll},       {FriendAction::Approve, &buttonApprovalAll},
      {FriendAction::Cancel, &buttonCancellationAll}, {FriendAction::Request, &buttonRequestAll}};

  std::shared_ptr<scene::FriendArgs> arg;
  std::optional<ui::GeneralTabGroup<Category>> tabs;
  std::vector<ui::TabNodePtr> tabNodes;
  std::optional<Rows> rows;
  rx::CompositeDisposable rowSubscriptions;  // disposed with the shown list
  rx::Subject<RowAction> rowActions;
  std::shared_ptr<FriendModel> model;
  Category currentCategory = Category::None;
};

}  // namespace social
