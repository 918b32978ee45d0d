#include "features/social/chat/requests/chat_use_case.h"

#include <cmath>

#include "app/context/guild_context.h"
#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "app/text/text_verifier.h"
#include "engine/log.h"
#include "features/social/chat/requests/chat_submit_utility.h"
#include "features/social/chat/rules/chat_post.h"
#include "features/social/chat/rules/to_its_end.h"
#include "features/social/chat/rules/world_channels.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "net/auth/ban_status.h"
#include "net/chat/realtime_context.h"
#include "proto/user_data.pb.h"
#include "realtime/relay/op_code.h"

namespace social {
namespace {

using app::StoredContext;
using app::Term;
using engine::Task;
using net::RealtimeContext;
using net::RealtimeSystem;

bool Is(const zuzoderaz::Error& error, realtime::ErrorCode code) { return error.code() == static_cast<int32_t>(code); }

std::string GuildChannelOfPlayer() {
  const auto guild = StoredContext::Instance().Get<proto::GuildInfo>();
  return guild && guild->guild_id() != 0 ? net::GuildChannel(guild->guild_id()) : "";
}

std::string PartyChannelOfPlayer() {
  const auto room = party::CurrentParty::Get().CurrentRoom();
  return room ? net::PartyChannel(room->Id()) : "";
}

std::string GvgChannelName(GvGChannelCategory view) {
  switch (view) {
    case GvGChannelCategory::Default:
      return Term("Chat/GvgGeneral");
    case GvGChannelCategory::Live:
      return Term("Chat/GvgLive");
    case GvGChannelCategory::LiveSimple:
      return Term("Chat/GvgLiveSimple");
  }
  return {};
}

// The kinds of posts to request for the history; empty for all.
std::vector<int32_t> ShownTypes(const ChannelHolder& holder) {
  const auto numbers = [](std::initializer_list<ChatType> types) {
    std::vector<int32_t> result;
    for (const ChatType type : types) result.push_back(static_cast<int32_t>(type));
    return result;
  };
  using enum ChatType;
  const ChatCategory category = net::ToSubscriptionCategory(holder.category.Value());
  if (category == ChatCategory::World) return numbers({holder.worldChatType});
  if (category != ChatCategory::Gvg) return {};
  switch (holder.gvgChannelCategory) {
    case GvGChannelCategory::Live:
      return numbers({GvgLiveCommentary, GvgLiveCommentarySimple});
    case GvGChannelCategory::LiveSimple:
      return numbers({GvgLiveCommentarySimple});
    default:
      return numbers({Message, GvgLiveCommentary, GvgLiveCommentarySystem, GvgLiveCommentarySimple});
  }
}

// If a typed text can't be posted, it becomes the channel's draft again, even if the window has closed meanwhile.
Task<net::RelayError> Post(std::string channel, std::string text, bool isTyped) {
  const auto error = co_await ChatSubmitUtility::SubmitChat(channel, ChatSubmitUtility::CreateMessageBody(text));
  if (!error) co_return nullptr;
  engine::LogWarning(engine::Format("[ChatError] Code:{0} Msg:{1}", error->code(), error->msg()));
  RealtimeSystem::OpenErrorDialog(*error);
  std::string& draft = ChannelHolder::Instance().drafts[channel];
  if (isTyped && draft.empty()) draft = text;
  co_return error;
}

}  // namespace

// ---- tabs

void ChatUseCase::Setup() {
  presenter.Setup(holder.category.Value());
  subscriptions << RealtimeContext::Instance().ObserveUnreadCategories().Subscribe(
      [this](const auto& unread) { presenter.UpdateBadges(unread); });
  subscriptions << RealtimeContext::Instance().ObserveClosedChannels().Subscribe(
      [this](const std::string& channel) { OnClosed(channel); });
  subscriptions << StoredContext::Instance().ObserveStoredData<proto::StoredBlock>().Subscribe([this](const auto&) {
    if (holder.directPlayer && app::IsBlocking(StoredContext::Instance(), holder.directPlayer->player_id()))
      RemoveDirectChannel(holder.directPlayer->player_id());
  });
  FollowParty();
  subscriptions << app::GuildContext::ObserveOwnId().Skip(1).Subscribe([this](auto) {
    if (holder.category.Value() == ChatCategory::Guild) ChangeCategory(ChatCategory::Guild);
  });
  subscriptions << holder.gvgChannel.Subscribe([this](const std::string& channel) {
    presenter.EnableTab(ChatCategory::Gvg, !channel.empty());
    if (!channel.empty()) return presenter.Setup(ChatCategory::Gvg);
    if (holder.category.Value() == ChatCategory::Gvg) presenter.Setup(holder.GetDefaultCategory());
  });
}

void ChatUseCase::FollowParty() {
  const auto& party = party::CurrentParty::Get();
  if (party.IsInRoom()) presenter.EnableTab(ChatCategory::Party, true);
  subscriptions << party.EventListener().ObserveJoinRoom().Subscribe(
      [this](const auto&) { presenter.EnableTab(ChatCategory::Party, true); });
  subscriptions << party.EventListener().ObserveLeftRoomAny().Subscribe([this](auto) {
    presenter.EnableTab(ChatCategory::Party, false);
    if (holder.category.Value() == ChatCategory::Party) presenter.Setup(holder.GetDefaultCategory());
  });
}

void ChatUseCase::ChangeCategory(ChatCategory category) {
  holder.category = category;
  switch (category) {
    case ChatCategory::World:
    case ChatCategory::Beginner:
      return ChangePublicCategory(category);
    case ChatCategory::Guild:
      return ChangeChannel(GuildChannelOfPlayer(), Term("Party/GuildOpenPartySearchLabel"));
    case ChatCategory::Direct:
      if (const auto partner = std::exchange(holder.directPlayer, {});
          partner && !app::IsBlocking(StoredContext::Instance(), partner->player_id()))
        return ChangeDirectChannel(*partner);
      return ChangeChannel("", Term("Chat/LabelChatListAll"));
    case ChatCategory::Group:
      if (const auto group = std::exchange(holder.group, {})) return ChangeGroupChannel(*group);
      return ChangeChannel("", Term("Chat/Group"));
    case ChatCategory::Party:
      return ChangeChannel(PartyChannelOfPlayer(), Term("Chat/Party"));
    case ChatCategory::Gvg:
      return ChangeGvgChannel(holder.gvgChannelCategory);
  }
}

void ChatUseCase::ChangePublicCategory(ChatCategory category) {
  auto& selected = holder.worldChannelIndex;
  const int index = selected.GetChannelIndexToCategory(category);
  if (ChannelRange::Of(category).Contains(index)) return ChangeWorldChannel(holder.worldChatType, index);
  selected.Reset(category);
  CloseConversation(Term("Chat/LabelChatListAll"));
  opening = OpenDefaultChannel(category).Owned();
}

Task<> ChatUseCase::OpenDefaultChannel(ChatCategory category) {
  const int index = co_await WorldChannelSelector::DefaultChannelAsync(ChannelRange::Of(category));
  ChangeWorldChannel(holder.worldChatType, index);
}

void ChatUseCase::ChangeWorldChannel(ChatType type, int index) {
  holder.worldChatType = type;
  if (index < 0) return;
  holder.worldChannelIndex.SetChannelIndex(index);
  WorldChannelSelector::SaveChannelIndex(index);
  ChangeChannel(net::WorldChannel(index + 1), WorldChannelName(index + 1));
}

void ChatUseCase::ChangeGvgChannel(GvGChannelCategory view) {
  holder.gvgChannelCategory = view;
  ChangeChannel(holder.gvgChannel.Value(), GvgChannelName(view));
}

void ChatUseCase::ChangeDirectChannel(const proto::PlayerSummary& partner) {
  holder.directPlayer = partner;
  ChangeChannel(net::DirectChannel(OwnPlayerId(), partner.player_id()), partner.nickname());
}

void ChatUseCase::ChangeGroupChannel(const zuzoderaz::ChatGroup& group) {
  holder.group = group;
  ChangeChannel(net::GroupChannel(group.id()), group.name());
}

void ChatUseCase::RemoveDirectChannel(uint64_t playerId) {
  if (!holder.directPlayer || holder.directPlayer->player_id() != playerId) return;
  holder.directPlayer.reset();
  if (holder.category.Value() == ChatCategory::Direct) UnselectChannel();
}

void ChatUseCase::RemoveGroupChannel(uint32_t groupId) {
  if (!holder.group || holder.group->id() != groupId) return;
  holder.group.reset();
  if (holder.category.Value() == ChatCategory::Group) UnselectChannel();
}

// ---- channels

void ChatUseCase::ChangeChannel(const std::string& channel, const std::string& label) {
  if (shown && shown->Channel() == channel && shown->Types() == ShownTypes(holder)) return;
  CloseConversation(label);
  opening = (channel.empty() ? Leave(label) : Open(channel, label)).Owned();
}

void ChatUseCase::CloseConversation(const std::string& label) {
  shown.reset();
  holder.channel.clear();
  presenter.OpenChannel(label);
}

Task<> ChatUseCase::Open(std::string channel, std::string label) {
  auto next = std::make_unique<Conversation>(channel, ShownTypes(holder));
  const auto error = co_await joined.ChangeAsync(channel);
  if (error) co_return OnRefused(*error, label);
  const auto page = co_await next->LoadPage();
  if (!page) co_return UnselectChannel();
  shown = std::move(next);
  holder.channel = channel;
  presenter.ChangeChannel(label, *page, shown->HasFailed());
}

Task<> ChatUseCase::Leave(std::string label) {
  presenter.UnselectChannel(label);
  if (const auto error = co_await joined.ChangeAsync("")) RealtimeSystem::OpenErrorDialog(*error);
}

void ChatUseCase::OnRefused(const zuzoderaz::Error& error, const std::string& label) {
  const ChatCategory category = holder.category.Value();
  const bool isConversation = category == ChatCategory::Direct || category == ChatCategory::Group;
  ForgetConversation();
  presenter.UnselectChannel(isConversation ? Term("Chat/LabelChatListAll").ToString() : label);
  Is(error, realtime::ErrorCode::RoomIsFull) ? RealtimeSystem::OpenRoomFullErrorDialog(label)
                                             : RealtimeSystem::OpenErrorDialog(error);
}

void ChatUseCase::UnselectChannel() {
  ForgetConversation();
  ChangeChannel("", Term("Chat/LabelChatListAll"));
}

// Called when the player was removed from the group, or the group was disbanded.
void ChatUseCase::OnClosed(const std::string& channel) {
  if (!shown || shown->Channel() != channel || !holder.group) return;
  const std::string name = holder.group->name();
  UnselectChannel();
  presenter.AlertDialog(Term("Chat/GroupClosed", name));
}

void ChatUseCase::ForgetConversation() {
  if (holder.category.Value() == ChatCategory::Direct) holder.directPlayer.reset();
  if (holder.category.Value() == ChatCategory::Group) holder.group.reset();
}

void ChatUseCase::Update() {
  const ChatPosts posts = shown ? shown->TakeNew() : ChatPosts();
  if (!posts.empty()) presenter.AddNewMessages(posts);
}

void ChatUseCase::LoadOldMessages() {
  if (shown && shown->HasOlder()) shown->Run(AddOldMessages());
}

Task<> ChatUseCase::AddOldMessages() {
  const auto page = co_await shown->LoadPage();
  page ? presenter.AddOldMessages(*page) : UnselectChannel();
}

// ---- posting

Task<> ChatUseCase::SubmitMessageAsync(std::string text) {
  if (!shown) co_return;
  if (!app::TextVerifierWithNgWords::Instance().IsValidText(text))
    co_return presenter.AlertDialog(Term("Dialog/LabelNgWordNotificationBody"));
  if (net::BanStatus::Instance().ChatIsBanned()) co_return RealtimeContext::ShowBannedDialog();
  const std::string channel = shown->Channel();
  const bool isTyped = holder.drafts[channel].starts_with(text);
  // Clear the input now, or a window that closes while the post is sent would save the text as a draft.
  presenter.MessageSubmitted(text);
  const auto error = co_await ToItsEnd(Post(channel, text, isTyped));
  if (!error) co_return;
  presenter.ShowDraft();
  if (Is(*error, realtime::ErrorCode::ChatPermission) && shown && shown->Channel() == channel) UnselectChannel();
}

// ---- scrolling

PullToRefresh::Pull PullToRefresh::UpdateScrollPosition(float position) {
  constexpr float kThreshold = 10000;  // ignores smaller movements
  // Older posts load near the end of the list. In a long list that is far from the end, so reaching the end loads them
  // again.
  constexpr float kNearOldest = 0.9f, kAtOldest = 0.999f;
  const float before = std::exchange(lastPosition, std::trunc(position * kThreshold) / kThreshold);
  if (lastPosition <= 0 && before > 0) return Pull::Up;
  const auto passes = [&](float mark) { return lastPosition > mark && before <= mark; };
  return passes(kNearOldest) || passes(kAtOldest) ? Pull::Down : Pull::None;
}

}  // namespace social
