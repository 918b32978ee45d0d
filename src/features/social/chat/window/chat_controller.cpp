#include "features/social/chat/window/chat_controller.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/stored_data/player_queries.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "features/social/chat/dialogs/chat_boilerplate_customize_dialog.h"
#include "features/social/chat/dialogs/direct_channel_selection_dialog.h"
#include "features/social/chat/dialogs/world_channel_selection_dialog.h"
#include "features/social/chat/groups/chat_group_controller.h"
#include "features/social/chat/window/chat_view.h"
#include "features/social/party/grpc_manager.h"
#include "net/chat/realtime_context.h"
#include "scene/navigation/scene_helper.h"

namespace social {

using net::RealtimeContext;

ChatController::ChatController(ChatView& view) : view(view), presenter(view), useCase(presenter) {
  auto& holder = ChannelHolder::Instance();
  const ChatOption option = ChatOption::Create(holder.GetDefaultCategory());
  const bool hasLeftParty = holder.category.Value() == ChatCategory::Party && !party::GrpcManager::IsInRoom();
  if (!option.IsEnabled(holder.category.Value()) || hasLeftParty) holder.category = option.defaultCategory;
  Run(Start());
}

rx::Observable<rx::Unit> ChatController::ObserveClose() const { return RealtimeContext::Instance().ObserveClosed(); }

engine::Task<> ChatController::Start() {
  if (!RealtimeContext::Instance().ConnectionWasEstablished()) {
    const auto lock = app::LockInput(app::InteractableMask::Connecting);
    co_await engine::Until([] { return RealtimeContext::Instance().ConnectionWasEstablished(); });
  }
  useCase.Setup();
  FollowView();
}

void ChatController::FollowView() {
  subscriptions << view.ObserveCategory().Subscribe([this](ChatCategory category) { useCase.ChangeCategory(category); })
                << view.ObserveChannelSelect().Subscribe([this](ChatCategory category) { OnChannelSelect(category); })
                << view.ObserveScrollValueChanged().Subscribe(
                       [this](float value) { OnPull(pullToRefresh.UpdateScrollPosition(value)); })
                << view.ObserveWorldChatType().Subscribe([this](ChatType type) {
                     useCase.ChangeWorldChannel(type, ChannelHolder::Instance().worldChannelIndex.ChannelIndex());
                   })
                << view.ObserveCustomize().Subscribe([this](auto) {
                     dialog = ui::OpenClosable<ChatBoilerplateCustomizeDialog>([](auto& view) { view.Setup(); });
                   })
                << ObserveAnnouncement().Subscribe([this](const auto& value) { view.SetAnnouncement(value); })
                << rx::EveryFrame().Subscribe([this](auto) {
                     // Buttons of posts act at once, so the posts mustn't move under a finger.
                     if (!view.IsListTouched()) useCase.Update();
                   });
  RunOn(view.ObserveMessageSubmit(), [this](const std::string& text) { return useCase.SubmitMessageAsync(text); });
}

void ChatController::OnPull(PullToRefresh::Pull pull) {
  if (pull == PullToRefresh::Pull::Down) useCase.LoadOldMessages();
  if (pull == PullToRefresh::Pull::Up) presenter.DispatchNewMessages();
}

void ChatController::OnChannelSelect(ChatCategory category) {
  auto& holder = ChannelHolder::Instance();
  switch (category) {
    case ChatCategory::World:
    case ChatCategory::Beginner:
      dialog = OpenWorldChannelSelection(
          category, [this, type = holder.worldChatType](int index) { useCase.ChangeWorldChannel(type, index); });
      return;
    case ChatCategory::Guild:
      if (app::IsInGuild(app::StoredContext::Instance()) && !scene::SceneHelper::IsInBattle() &&
          !scene::SceneHelper::IsInGvgField())
        partyMenu.OpenSearch(0, true);
      return;
    case ChatCategory::Direct:
      dialog = OpenDirectChannelSelection(
          {.onSelected = [this](const auto& partner) { useCase.ChangeDirectChannel(partner); },
           .onRemoved = [this](const auto& partner) { useCase.RemoveDirectChannel(partner.player_id()); }});
      return;
    case ChatCategory::Group:
      dialog = OpenChatGroups(ChatGroupState::Default,
                              {.onSelected = [this](const auto& group) { useCase.ChangeGroupChannel(group); },
                               .onRemoved = [this](const auto& group) { useCase.RemoveGroupChannel(group.id()); }});
      return;
    case ChatCategory::Party:
      return;
    case ChatCategory::Gvg:
      return useCase.ChangeGvgChannel(static_cast<GvGChannelCategory>((int(holder.gvgChannelCategory) + 1) % 3));
  }
}

}  // namespace social
