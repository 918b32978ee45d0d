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
#include "net/api/chat_api.h"
#include "net/chat/realtime_context.h"
#include "net/errors/api_error_code.h"
#include "net/errors/error_handlers.h"
#include "net/errors/request_exceptions.h"
#include "proto/social.pb.h"
#include "proto/user_data.pb.h"
#include "realtime/relay/op_code.h"
#include "schema/enumeration.h"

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

// What the history is asked for; none for everything.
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

}  // namespace

ChatUseCase::~ChatUseCase() {
  subscriptions.Dispose();
  const bool canLeave = !joinedChannel.empty() && RealtimeContext::Exists() && !app::Hanger::IsReleasing() &&
                        RealtimeContext::Instance().ConnectionWasEstablished();
  if (canLeave) RealtimeContext::Instance().ChatUnsubscribeAsync(joinedChannel).Forget();
}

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
  choosing = rx::Disposable();
  switch (category) {
    case ChatCategory::World:
    case ChatCategory::Beginner:
      choosing = ChangePublicCategory(category).Owned();
      return;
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

Task<> ChatUseCase::ChangePublicCategory(ChatCategory category) {
  const ChannelRange range = ChannelRange::Of(category);
  int index = holder.worldChannelIndex.GetChannelIndexToCategory(category);
  if (!range.Contains(index)) index = co_await WorldChannelSelector::DefaultChannelAsync(range);
  holder.worldChannelIndex.Reset(category);
  ChangeWorldChannel(holder.worldChatType, index);
}

void ChatUseCase::ChangeWorldChannel(ChatType type, int index) {
  auto& selected = holder.worldChannelIndex;
  const std::string channel = net::WorldChannel(index + 1);
  if (joinedChannel == channel && holder.worldChatType == type && selected.ChannelIndex() == index) return;
  holder.worldChatType = type;
  if (index < 0) return;
  selected.SetChannelIndex(index);
  WorldChannelSelector::SaveChannelIndex(index);
  ChangeChannel(channel, WorldChannelName(index + 1));
}

void ChatUseCase::ChangeGvgChannel(GvGChannelCategory view) {
  holder.gvgChannelCategory = view;
  ChangeChannel(holder.gvgChannel.Value(), GvgChannelName(view));
}

void ChatUseCase::ChangeDirectChannel(const proto::PlayerSummary& partner) {
  const std::string channel = net::DirectChannel(OwnPlayerId(), partner.player_id());
  const bool isSame = holder.directPlayer && holder.directPlayer->player_id() == partner.player_id();
  if (isSame && joinedChannel == channel) return;
  holder.directPlayer = partner;
  ChangeChannel(channel, partner.nickname());
}

void ChatUseCase::ChangeGroupChannel(const zuzoderaz::ChatGroup& group) {
  const std::string channel = net::GroupChannel(group.id());
  if (holder.group && holder.group->id() == group.id() && joinedChannel == channel) return;
  holder.group = group;
  ChangeChannel(channel, group.name());
}

void ChatUseCase::RemoveDirectChannel(uint64_t playerId) {
  if (joinedChannel == net::DirectChannel(OwnPlayerId(), playerId)) UnselectChannel();
}

void ChatUseCase::RemoveGroupChannel(uint32_t groupId) {
  if (joinedChannel == net::GroupChannel(groupId)) UnselectChannel();
}

// ---- channels

void ChatUseCase::UnselectChannel() {
  ForgetConversation();
  ChangeChannel("", Term("Chat/LabelChatListAll"));
}

// The player was removed from the group, or it is no more.
void ChatUseCase::OnClosed(const std::string& channel) {
  if (joinedChannel != channel || !holder.group) return;  // or it is being left already
  const std::string name = holder.group->name();
  UnselectChannel();
  presenter.AlertDialog(Term("Chat/GroupClosed", name));
}

void ChatUseCase::ForgetConversation() {
  if (holder.category.Value() == ChatCategory::Direct) holder.directPlayer.reset();
  if (holder.category.Value() == ChatCategory::Group) holder.group.reset();
}

void ChatUseCase::ChangeChannel(const std::string& channel, const std::string& label) {
  isShown = isPaging = false;
  Run(ChangeChannelInTurn(channel, label, ++changes));
}

// One after another, or the relay would keep channels that nobody sees.
Task<> ChatUseCase::ChangeChannelInTurn(std::string channel, std::string label, int change) {
  const auto turn = co_await changing.LockAsync();
  if (change != changes) co_return;
  const bool hasLeft = co_await Leave();
  if (!hasLeft) {
    isShown = change == changes;  // as before
    co_return;
  }
  received.Clear();
  if (channel.empty()) co_return presenter.UnselectChannel(label);

  auto& relay = RealtimeContext::Instance();
  received.Lock();
  listening = relay.Listen().Subscribe([this, channel](const net::ChatPost& post) {
    if (IsShown(post, channel)) received.Push(post);
  });
  joinedChannel = channel;
  const auto error = co_await ToItsEnd(relay.ChatSubscribeAsync(channel));
  if (error) {
    joinedChannel.clear();
    listening = rx::Disposable();
    const ChatCategory category = holder.category.Value();
    const bool isConversation = category == ChatCategory::Direct || category == ChatCategory::Group;
    ForgetConversation();
    presenter.UnselectChannel(isConversation ? Term("Chat/LabelChatListAll").ToString() : label);
    const bool isFull = Is(*error, realtime::ErrorCode::RoomIsFull);
    co_return isFull ? RealtimeSystem::OpenRoomFullErrorDialog(label) : RealtimeSystem::OpenErrorDialog(*error);
  }
  const Posts page = co_await LoadMessages(0, change);
  if (change != changes) co_return;
  // Without a history there is still what is posted from now on.
  const ChatPosts posts = page.value_or(ChatPosts());
  holder.channel = channel;
  presenter.ChangeChannel(label, posts);
  isShown = true;
  received.Unlock(posts.empty() ? 0 : posts.front()->message().id());
}

Task<bool> ChatUseCase::Leave() {
  if (!joinedChannel.empty()) {
    const auto error = co_await ToItsEnd(RealtimeContext::Instance().ChatUnsubscribeAsync(joinedChannel));
    if (error) {
      RealtimeSystem::OpenErrorDialog(*error);
      co_return false;
    }
  }
  joinedChannel.clear();
  listening = rx::Disposable();
  oldestMessageId = 0;
  hasNext = true;
  co_return true;
}

bool ChatUseCase::IsShown(const net::ChatPost& post, const std::string& channel) const {
  const auto& message = post->message();
  if (message.channel() != channel || app::IsBlocking(StoredContext::Instance(), message.uid())) return false;
  const auto type = schema::Known<ChatType>(message.type());
  switch (net::ToSubscriptionCategory(net::ChannelToCategory(channel))) {
    case ChatCategory::World:
      return type == holder.worldChatType;
    case ChatCategory::Gvg:
      return holder.gvgChannelCategory == GvGChannelCategory::Default || type == ChatType::GvgLiveCommentary;
    default:
      return true;
  }
}

void ChatUseCase::Update() {
  const ChatPosts posts = received.Take();
  if (!posts.empty()) presenter.AddNewMessages(posts);
}

// ---- history

// For the channel of that change. A later one isn't disturbed by what comes back.
Task<ChatUseCase::Posts> ChatUseCase::LoadMessages(uint64_t oldestId, int change) {
  std::shared_ptr<const proto::ChatMessageListResponse> reply;
  try {
    reply = co_await net::ChatApi::GetMessagesAsync(joinedChannel, ShownTypes(holder), oldestId).InBackground();
  } catch (const std::exception& problem) {  // a reply that can't be read is no history either
    engine::LogWarning(engine::Format("The chat's history is missing: {0}", problem.what()));
    const auto* const refusal = dynamic_cast<const net::ProtoRequestException*>(&problem);
    if (refusal && refusal->code == net::ApiErrorCode::ChatPermissionError && change == changes) {
      net::NotifyOnly(*refusal->error, net::ErrorFormatter::Api()).Forget();
      UnselectChannel();
    }
    co_return std::nullopt;
  }
  ChatPosts posts;
  for (const auto& post : reply->messages()) posts.push_back(net::WithinLimits({reply, &post}));
  if (change == changes) {
    hasNext = !posts.empty();
    if (hasNext) oldestMessageId = posts.back()->message().id();
  }
  co_return posts;
}

void ChatUseCase::LoadOldMessages() {
  if (!isShown || !hasNext || isPaging) return;
  isPaging = true;
  paging = AddOldMessages(changes).Owned();
}

Task<> ChatUseCase::AddOldMessages(int change) {
  const Posts page = co_await LoadMessages(oldestMessageId, change);
  if (change != changes) co_return;
  isPaging = false;
  if (page) presenter.AddOldMessages(*page);
}

// ---- posting

Task<> ChatUseCase::SubmitMessageAsync(std::string text) {
  if (!isShown) co_return;
  if (!app::TextVerifierWithNgWords::Instance().IsValidText(text))
    co_return presenter.AlertDialog(Term("Dialog/LabelNgWordNotificationBody"));
  const int change = changes;
  presenter.MessageSubmitted(text);  // at once, or a window that closes meanwhile would keep it as a draft
  const auto error =
      co_await ToItsEnd(ChatSubmitUtility::SubmitChat(joinedChannel, ChatSubmitUtility::CreateMessageBody(text)));
  if (!error) co_return;
  engine::LogWarning(engine::Format("[ChatError] Code:{0} Msg:{1}", error->code(), error->msg()));
  RealtimeSystem::OpenErrorDialog(*error);
  if (Is(*error, realtime::ErrorCode::ChatPermission) && change == changes) UnselectChannel();
}

// ---- scrolling

PullToRefresh::Pull PullToRefresh::UpdateScrollPosition(float position) {
  constexpr float kThreshold = 10000;  // smaller moves are none
  // In a long list the end is far from where it comes near; who gets there asks once more.
  constexpr float kNearOldest = 0.9f, kAtOldest = 0.999f;
  const float before = std::exchange(lastPosition, std::trunc(position * kThreshold) / kThreshold);
  if (lastPosition <= 0 && before > 0) return Pull::Up;
  const auto passes = [&](float mark) { return lastPosition > mark && before <= mark; };
  return passes(kNearOldest) || passes(kAtOldest) ? Pull::Down : Pull::None;
}

}  // namespace social
