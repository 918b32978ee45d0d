// Messages from the operators to this player: a list, and the selected message.

#pragma once

#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "proto/social.pb.h"
#include "ui/buttons/badge_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"

namespace home {

class DirectMessageNodeView : public engine::Component {
 public:
  void Setup(const proto::DirectMessage& message);
  void HideBadge() { badgeView->Hide(); }
  rx::Observable<rx::Unit> ObserveTap() const { return tapBtn->ObserveClick(); }

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"}, timeText{this, "timeText"};
  engine::Ref<engine::Text> timeRemainText{this, "timeRemainText"};
  engine::Ref<ui::BadgeView> badgeView{this, "badgeView"};
  engine::Ref<engine::Button> tapBtn{this, "tapBtn"};
};

class DirectMessageDialogView : public ui::ClosableDialogView<> {
 public:
  using Messages = std::vector<proto::DirectMessage>;

  void Setup(Messages messages);
  // Emits after each message that the player reads: whether others are still unread.
  rx::Observable<bool> ObserveRead() const { return read; }

 private:
  void Created() override;
  proto::DirectMessage& Find(uint64_t id);
  void ShowMessage(const proto::DirectMessage& message);
  void Read(uint64_t messageId);

  engine::Ref<engine::SceneObject> scrollViewGroup{this, "scrollViewGroup"}, messageInfoGroup{this, "messageInfoGroup"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Text> titleText{this, "titleText"}, detailText{this, "detailText"};
  engine::Ref<engine::Text> timeText{this, "timeText"}, timeRemainText{this, "timeRemainText"};
  engine::Ref<engine::ScrollArea> textScrollRect{this, "textScrollRect"};
  engine::Ref<engine::Button> urlButton{this, "urlButton"};
  std::optional<ui::ScrollListController<DirectMessageNodeView, proto::DirectMessage>> list;
  Messages messages;
  std::string url;
  rx::CompositeDisposable ofRows;
  rx::Subject<bool> read;
};

struct DirectMessageDialog {
  // Requests the messages. `onChanged` is called with the reply and after each message that the player reads.
  using OnChanged = std::function<void(bool hasMessage, bool showsBadge)>;
  static engine::Task<> Open(OnChanged onChanged);
};

}  // namespace home
