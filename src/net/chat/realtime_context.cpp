/*
 * Ties the realtime connection to the player's data. A login connects, subscribes to badges, the
 * world channel and the guild's channel, and only then watches for lost connections and guild
 * changes. Each category has one slot with its current channel, filled only after the relay has
 * agreed; switching channels relies on these slots. InitializeAsync must run before the calls that
 * use `system`.
 */
#include "net/chat/realtime_context.h"

#include "app/stored_data/player_queries.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/characters.h"
#include "net/auth/ban_status.h"
#include "net/errors/error_dialogs.h"
#include "proto/social.pb.h"
#include "proto/user_data.pb.h"
#include "realtime/relay/op_code.h"
#include "realtime/service/multiplay_view.h"
#include "schema/enumeration.h"

namespace net {
namespace {

using app::StoredContext;
using app::Term;
using engine::Task;

constexpr double kRetryDelay = 0.3;

bool IsRoomFull(const RelayError& error) {
  return error && error->code() == static_cast<int32_t>(realtime::ErrorCode::RoomIsFull);
}

std::string WantedGuildChannel() {
  const auto guild = StoredContext::Instance().Get<proto::GuildInfo>();
  return guild && guild->guild_id() != 0 ? GuildChannel(guild->guild_id()) : "";
}

}  // namespace

ChatPost WithinLimits(const ChatPost& post) {
  // A prefix as long as the text is the whole text, so the post is passed on uncopied. Otherwise
  // it is copied first, because the received post is const and shared.
  const auto text = engine::FirstCharacters(post->message().message(), realtime::kLongestPost);
  if (text.size() == post->message().message().size()) return post;
  const auto shorter = std::make_shared<proto::ChatPost>(*post);
  shorter->mutable_message()->set_message(std::string(text));
  return shorter;
}

RealtimeContext::~RealtimeContext() {
  disposed.OnNext({});
  subscriptions.Dispose();
  if (initialization) initialization.Dispose();  // the task of the login refers to it, too
}

void RealtimeContext::StopReconnecting() {
  // The subscriptions go first, so that a closing connection can't start a new reconnection after
  // the current one is stopped. Clear leaves the container usable for a later login.
  subscriptions.Clear();
  if (reconnection) reconnection.Dispose();
}

Task<> RealtimeContext::InitializeAsync(const std::string& url, std::shared_ptr<realtime::MultiplayView> view,
                                        ChatChoices chosen) {
  choices = std::move(chosen);
  subscriptions.Clear();
  reconnection = {};
  failedReconnectAndResume = false;
  subscribedChannels.clear();
  system = std::make_unique<RealtimeSystem>(url);
  initialization = Initialize(std::move(view));
  return initialization;
}

Task<> RealtimeContext::Initialize(std::shared_ptr<realtime::MultiplayView> view) {
  // Subscribed before connecting, so that posts arriving right after the connection opens aren't
  // missed.
  subscriptions << system->ObservePosts().Subscribe([this](const ChatPost& post) { Receive(WithinLimits(post)); })
                << system->ObserveClosedChannels().Subscribe(
                       [this](const std::string& channel) { closedChannels.OnNext(channel); });

  const bool isConnected = co_await system->ConnectUntilSuccessAsync(view);
  if (!isConnected) throw engine::Cancelled("Failed to connect to chat server.");
  const bool isSubscribed = co_await SubscribePersistentChannels();
  // ConnectUntilSuccessAsync shows its own failure, but a refused subscription hasn't been shown
  // yet.
  if (!isSubscribed) {
    view->ShowOverRetry();
    throw engine::Cancelled("Failed to connect to chat server.");
  }

  auto& stored = StoredContext::Instance();
  // Watching starts only now: until here ConnectUntilSuccessAsync does the retrying, and a second
  // reconnection would compete with it.
  subscriptions << system->ObserveClosed().Subscribe([this](rx::Unit) {
    closed.OnNext({});
    reconnection = ReconnectAndResume();
  }) << stored.ObserveStoredData<proto::GuildInfo>().Subscribe([this](const auto&) {
    guildSetup = SetupGuildChannel(guildSetup);
  }) << stored.ObserveStoredData<proto::ChatUnreadCategory>().Subscribe([this](const auto& unread) {
    std::set<ChatCategory> categories;
    // Skip a newer server's categories: this client couldn't clear their badge.
    for (const auto number : unread->list())
      if (schema::IsMember<ChatCategory>(number)) categories.insert(static_cast<ChatCategory>(number));
    unreadCategories.Publish(std::move(categories));
  }) << system->ObserveBadges().Subscribe([this](const auto& badge) {
    const auto category = FindChatCategory(badge->channel());
    if (!category) return engine::LogError("A badge names an unknown channel: " + badge->channel());
    auto categories = unreadCategories.Value();
    categories.insert(ToSubscriptionCategory(*category));
    unreadCategories.Set(std::move(categories));
  });
}

// A full world channel doesn't fail the login: the player then has none until choosing another.
Task<bool> RealtimeContext::SubscribePersistentChannels() {
  const auto player = StoredContext::Instance().Get<puser::Player>();
  const auto refusal = co_await system->ChatBadgeSubscribeAsync(player ? player->id() : 0);
  if (refusal) co_return false;
  std::string world = WorldChannel(1);
  try {
    if (choices.worldChannel) world = co_await choices.worldChannel();
  } catch (const engine::Cancelled&) {
    // The relay couldn't name a channel with free places. It will refuse the first channel for the same reason.
  }
  const auto error = co_await ChatSubscribeAsync(world);
  if (error && !IsRoomFull(error)) co_return false;
  // An empty task means that there is no earlier change to wait for. Keeping the new one in
  // `guildSetup` lets later guild changes queue behind it.
  guildSetup = SetupGuildChannel({});
  co_return co_await guildSetup;
}

// Guild changes are processed in order; otherwise the channel of the previous guild could stay subscribed.
Task<bool> RealtimeContext::SetupGuildChannel(Task<bool> before) {
  if (before) co_await before;
  // Both names are read only after the earlier change has ended. A move from guild 5 to 9 leaves
  // guild_5, then joins guild_9; without a guild, the wanted name is empty and nothing is joined.
  // If leaving fails, the slot keeps guild_5 and the next call tries again.
  const std::string current = subscribedChannels[ChatCategory::Guild], wanted = WantedGuildChannel();
  if (current == wanted) co_return true;
  RelayError error;
  if (!current.empty()) error = co_await ChatUnsubscribeAsync(current, true);
  if (!error && !wanted.empty()) error = co_await ChatSubscribeAsync(wanted);
  co_return !error;
}

Task<> RealtimeContext::ReconnectAndResume() {
  // The flag is set before the attempt and cleared only once resuming succeeds. So the first loss
  // reconnects at once, while one after a failure waits 0.3 seconds, which avoids a tight loop of
  // attempts.
  if (failedReconnectAndResume) co_await engine::Seconds(kRetryDelay);
  failedReconnectAndResume = true;
  const bool isConnected = co_await system->ReconnectAsync();
  if (!isConnected) co_return;  // the next lost connection tries again
  const auto error = co_await system->ResumeAsync();
  failedReconnectAndResume = error != nullptr;
  if (error) {
    // If the connection was lost again, it has already closed itself.
    if (system->ConnectionWasEstablished()) system->NetworkCloseAsync().Forget();
    co_return;
  }
  // Resuming may have given up channels. Their slots are emptied, or a later ChatSubscribeAsync
  // would take them for subscribed and send nothing.
  for (auto& [category, channel] : subscribedChannels) {
    if (!system->IsSubscribed(channel)) channel.clear();
  }
  guildSetup = SetupGuildChannel(guildSetup);  // the player may have changed guilds while disconnected
}

// Returns null on success, also if the channel is already in its slot. The channels world_3 and
// world_21 share a slot, so choosing one leaves the other first. If leaving fails, the old channel
// stays recorded; if joining fails, the slot stays empty.
Task<RelayError> RealtimeContext::ChatSubscribeAsync(std::string channel) {
  const auto slot = ToSubscriptionCategory(ChannelToCategory(channel));
  const std::string current = subscribedChannels[slot];
  if (current == channel) co_return nullptr;
  if (!current.empty()) {
    if (const auto error = co_await ChatUnsubscribeAsync(current, true)) co_return error;
  }
  const auto error = co_await system->ChatSubscribeAsync(channel);
  if (!error) subscribedChannels[slot] = channel;
  co_return error;
}

// Without `force`, asking to leave a world, guild, party or gvg channel sends nothing and returns
// null, as for success.
Task<RelayError> RealtimeContext::ChatUnsubscribeAsync(std::string channel, bool force) {
  const auto slot = ToSubscriptionCategory(ChannelToCategory(channel));
  if (!force && IsPersistent(slot)) co_return nullptr;
  const auto error = co_await system->ChatUnsubscribeAsync(channel);
  if (!error && subscribedChannels[slot] == channel) subscribedChannels[slot].clear();
  co_return error;
}

Task<RelayError> RealtimeContext::ChatPublishAsync(const std::string& channel, const zuzoderaz::ChatBody& body) {
  // A banned player's post isn't sent, yet the result is null as for success, since the dialog
  // already tells the player.
  if (!BanStatus::Instance().ChatIsBanned()) return system->ChatPublishAsync(channel, body);
  ShowBannedDialog();
  return engine::Finished(RelayError());
}

void RealtimeContext::Receive(const ChatPost& post) {
  const auto& message = post->message();
  const auto category = FindChatCategory(message.channel());
  if (!category) return engine::LogError("A post names an unknown channel: " + message.channel());
  const bool isWorld = ToSubscriptionCategory(*category) == ChatCategory::World;
  // Both reasons only keep a post out of the small feed. Listeners get it all the same, so hiding
  // blocked players there is up to them.
  const bool isUnwanted =
      (isWorld && choices.excludesWorldFromFeed()) || app::IsBlocking(StoredContext::Instance(), message.uid());
  if (!isUnwanted) history.AddChatMessage(post);
  received.OnNext(post);
}

void RealtimeContext::ShowBannedDialog() {
  const auto& until = BanStatus::Instance().BanCloseDateTime();
  const Alert alert{
      .body = until ? Term("Title/YouAreChatBanned", Term("Title/BanPeriod", until->ToString("yyyy-MM-dd HH:mm:ss")))
                    : Term("Title/YouArePermaChatBan"),
      .positive = Term("Close"),
      .isBoundToScene = true};
  ErrorDialogs::Current().Show(alert).Forget();
}

}  // namespace net
