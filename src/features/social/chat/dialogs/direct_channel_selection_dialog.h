// Lists the player's conversations and friends, 50 per page. The player can write to one of them or delete a
// conversation.

#pragma once

#include "features/social/chat/dialogs/chat_user_profile.h"
#include "features/social/chat/requests/direct_channels.h"
#include "ui/controls/paging_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace social {

class DirectChannelListNode : public engine::Component {
 public:
  void SetChannel(const DirectChannel& channel);
  rx::Observable<rx::Unit> ObserveSelect() const { return selectButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveDelete() const { return deleteButton->ObserveClick(); }

 private:
  engine::Ref<ChatUserProfile> profile{this, "profile"};
  engine::Ref<engine::Button> selectButton{this, "selectButton"}, deleteButton{this, "deleteButton"};
  engine::Ref<engine::SceneObject> alertIcon{this, "alertIcon"};
};

struct DirectChannelCallbacks {
  using OnPlayer = std::function<void(const proto::PlayerSummary&)>;
  OnPlayer onSelected, onRemoved;
};

class DirectChannelSelectionDialog : public ui::InformationDialogView {
 public:
  void Setup(DirectChannelCallbacks value);

 private:
  void Created() override;
  engine::Task<> Load(DirectChannelCategory category);
  engine::Task<> ShowPage(int page);
  engine::Task<> Remove(DirectChannel channel);
  void ShowRows(const DirectChannels::List& rows);

  engine::Ref<ui::TabButtonGroup> categoryTabs{this, "categoryTabs"};
  engine::Ref<ui::VerticalScrollView> scroll{this, "scroll"};
  engine::Ref<ui::PagingView> pagingView{this, "pagingView"};
  std::optional<ui::GeneralTabGroup<DirectChannelCategory>> tabs;
  std::optional<ui::ScrollListController<DirectChannelListNode, DirectChannel>> list;
  DirectChannels::List channels;
  DirectChannelCallbacks callbacks;
  rx::CompositeDisposable ofRows;
  rx::SerialDisposable loading;
  rx::Subject<DirectChannel> removals;
};

rx::Disposable OpenDirectChannelSelection(DirectChannelCallbacks callbacks);

}  // namespace social
