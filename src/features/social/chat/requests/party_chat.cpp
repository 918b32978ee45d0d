#include "features/social/chat/requests/party_chat.h"

#include "app/text/text_verifier.h"
#include "engine/log.h"
#include "engine/task/async_lock.h"
#include "engine/text/blank.h"
#include "engine/text/format.h"
#include "features/social/chat/requests/chat_submit_utility.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/rules/chat_setting.h"
#include "features/social/chat/rules/to_its_end.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "net/chat/realtime_context.h"

namespace social {
namespace {

using engine::Task;
using net::RealtimeContext;

// Failures are only logged, because the party or war may have ended meanwhile.
void LogFailure(const char* what, const std::string& channel, const net::RelayError& error) {
  if (!error) return;
  engine::LogWarning(
      engine::Format("Failed {0} channel:{1}. code: {2}, msg: {3}", what, channel, error->code(), error->msg()));
}

Task<> SubscribeTo(std::string channel) {
  LogFailure("subscribe", channel, co_await ToItsEnd(RealtimeContext::Instance().ChatSubscribeAsync(channel)));
}

Task<> Leave(std::string channel) {
  LogFailure("unsubscribe", channel,
             co_await ToItsEnd(RealtimeContext::Instance().ChatUnsubscribeAsync(channel, true)));
}

// Posts an automatic line. Players write these texts themselves, and nobody could correct one now, so forbidden words
// are masked.
Task<> Say(std::string channel, std::string line) {
  const std::string allowed = app::TextVerifierWithNgWords::Instance().ReplaceNgText(line);
  co_await RealtimeContext::Instance().ChatPublishAsync(channel, ChatSubmitUtility::CreateMessageBody(allowed));
}

// The subscriptions to the party of this login.
struct Following : app::Singleton<Following> {
  // Says hello only for a new room, not when a lost connection is restored.
  void EnterRoom(const party::PartyRoom& room) {
    const std::string entered = net::PartyChannel(room.Id());
    if (entered == channel) return;
    channel = entered;
    const std::string& line = ChatSetting::Instance().iEnterLobby;
    if (!engine::IsBlank(line)) Enter(channel, line).Forget();
  }
  void LeaveRoom() {
    const std::string left = std::exchange(channel, {});
    const std::string& line = ChatSetting::Instance().exitLobby;
    if (!left.empty() && !engine::IsBlank(line)) SayGoodbye(left, line).Forget();
  }
  // A removed player doesn't say goodbye and leaves the channel.
  void LoseRoom() {
    if (const std::string left = std::exchange(channel, {}); !left.empty()) SayGoodbye(left, "").Forget();
  }

  Task<> Enter(std::string entered, std::string line) {
    const auto turn = co_await turns.LockAsync();
    co_await SubscribeTo(entered);
    co_await Say(entered, line);
  }
  Task<> SayGoodbye(std::string left, std::string line) {
    const auto turn = co_await turns.LockAsync();
    if (!line.empty()) co_await Say(left, line);
    co_await Leave(left);
  }

  std::string channel;      // the channel of the latest room
  engine::AsyncLock turns;  // a room may be left before its channel was joined
  rx::CompositeDisposable subscriptions;
};

}  // namespace

void PartyChat::Initialize() {
  const auto& party = party::CurrentParty::Get();
  auto& following = Following::Instance();
  following.subscriptions.Clear();
  if (party.IsInRoom()) following.EnterRoom(*party.CurrentRoom());
  following.subscriptions << party.EventListener().ObserveJoinRoom().Subscribe(
      [&following](const party::JoinRoomEvent& event) { following.EnterRoom(*event.room); });
  following.subscriptions << party.EventListener().ObserveLeftRoom().Subscribe(
      [&following](auto) { following.LeaveRoom(); });
  const auto lost = party.EventListener().ObservePlayerKicked().Merge(party.EventListener().ObserveDisbandRoom());
  following.subscriptions << lost.Subscribe([&following](auto) { following.LoseRoom(); });
}

void GvgChat::Initialize() { ChannelHolder::Instance().gvgChannel = std::string(); }

rx::Disposable GvgChat::Subscribe(uint32_t battleFieldId) {
  auto& holder = ChannelHolder::Instance();
  const std::string channel = net::GvgChannel(battleFieldId);
  holder.gvgChannelCategory = GvGChannelCategory::Default;
  holder.gvgChannel = channel;
  return SubscribeTo(channel).Owned();
}

rx::Disposable GvgChat::Unsubscribe() {
  auto& holder = ChannelHolder::Instance();
  const std::string channel = holder.gvgChannel.Value();
  holder.gvgChannel = std::string();
  holder.gvgChannelCategory = GvGChannelCategory::Default;
  return channel.empty() ? rx::Disposable() : Leave(channel).Owned();
}

}  // namespace social
