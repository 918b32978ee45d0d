#include "features/social/chat/chat_window.h"

#include "app/text/localized_format_string.h"
#include "features/social/chat/groups/chat_group_controller.h"
#include "features/social/chat/window/chat_controller.h"
#include "features/social/chat/window/chat_dialog.h"
#include "features/social/profiles/player_profile_dialog_events.h"
#include "net/api/chat_api.h"
#include "net/auth/ban_status.h"
#include "proto/nocontent.pb.h"
#include "scene/keep_this_frame.h"
#include "scene/navigation/transition.h"
#include "ui/marquee/general_marquee.h"
#include "ui/messages/general_message.h"
#include "ui/messages/shown_view.h"

namespace social {
namespace {

using engine::Task;

class OpenedWindow {
 public:
  explicit OpenedWindow(engine::SceneObject& layer) : dialog(layer) {
    dialog->View().Setup(ChatOption::Create(ChannelHolder::Instance().GetDefaultCategory()),
                         net::BanStatus::Instance().ChatIsBanned());
    controller.emplace(dialog->View());
    dialog->Run(dialog->Show());
    FollowEnd();
  }

  ChatController& Controller() { return *controller; }
  void Close() { dialog->Hide(false); }
  rx::Observable<rx::Unit> ObserveHidden() const { return dialog->ObserveHidden(); }

 private:
  void FollowEnd() {
    const auto leadsToStory = [](const scene::TransitionArg& next) {
      return next.nextScene == "gacha_result" || next.nextScene == "adventure";
    };
    const auto close = dialog->ObserveClickedCloseButton()
                           .Merge(controller->ObserveClose())
                           .Merge(PlayerProfileDialogEvents::Instance().guildTransition.Observe().AsUnit())
                           .Merge(scene::Window::Instance().ObserveRequestedTutorial());
    subscriptions << close.Subscribe([this](auto) {
      Close();
    }) << scene::Transition::ObserveTransition().Where(leadsToStory).Subscribe([this](auto&) { dialog->Hide(true); });
  }

  const rx::Guard quiet = ui::GeneralMarquee::Instance().Suspend();  // the marquee's news would cover the tabs
  ui::ShownView<ChatDialog> dialog;
  std::optional<ChatController> controller;  // must be destroyed before the dialog
  rx::CompositeDisposable subscriptions;
};

// Owns the open window. A soft reset destroys it with the other singletons.
struct ChatMenuRoot : app::Singleton<ChatMenuRoot> {
  std::shared_ptr<OpenedWindow> window;
  rx::SerialDisposable hidden;
  rx::SerialDisposable groups;
};

Task<> InviteGroup(zuzoderaz::ChatGroup group, proto::PlayerSummary player) {
  const std::array ids{player.player_id()};
  co_await net::ChatApi::InviteGroupAsync(group.id(), ids);
  ChatMenuRoot::Instance().groups = rx::Disposable();
  ui::GeneralMessage::Instance().PostFront(app::Term("Chat/InvitedOne", player.nickname(), group.name()));
}

}  // namespace

void ChatWindow::Open() {
  auto& root = ChatMenuRoot::Instance();
  auto* const layer = ui::FindLayer(scene::Window::Hierarchy::GeneralUI);
  if (root.window || !layer) return;
  ChatSetting::Instance();  // loads the settings, which select the first channel
  root.window = std::make_shared<OpenedWindow>(*layer);
  root.hidden = root.window->ObserveHidden().Subscribe([&root](auto) {
    // Keep the window until the next frame, because it is the sender of this event.
    scene::KeepThisFrame(std::exchange(root.window, {}));
  });
}

void ChatWindow::Close() {
  if (const auto& window = ChatMenuRoot::Instance().window) window->Close();
}

void ChatWindow::OpenDirectChat(const proto::PlayerSummary& partner) {
  ChatSetting::Instance();
  auto& holder = ChannelHolder::Instance();
  holder.directPlayer = partner;
  holder.category = ChatCategory::Direct;
  if (const auto& window = ChatMenuRoot::Instance().window)
    return window->Controller().ChangeChatCategory(ChatCategory::Direct);
  Open();
}

void ChatWindow::OpenInviteTargetPlayerDialog(const proto::PlayerSummary& player) {
  const auto invite = [player](const zuzoderaz::ChatGroup& group) { InviteGroup(group, player).Forget(); };
  ChatMenuRoot::Instance().groups = OpenChatGroups(ChatGroupState::InviteTargetPlayer, {.onSelected = invite});
}

void ChatWindow::OpenGroupSelectDialog(std::function<void(const zuzoderaz::ChatGroup&)> onSelected) {
  ChatMenuRoot::Instance().groups = OpenChatGroups(ChatGroupState::GroupSelect, {.onSelected = std::move(onSelected)});
}

}  // namespace social
