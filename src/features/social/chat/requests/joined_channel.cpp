#include "features/social/chat/requests/joined_channel.h"

#include "engine/task/async_lock.h"
#include "features/social/chat/rules/to_its_end.h"
#include "net/chat/realtime_context.h"

namespace social {

using net::RealtimeContext;
using net::RelayError;

struct JoinedChannel::State {
  engine::AsyncLock turns;
  std::string joined, wanted;
};

JoinedChannel::JoinedChannel() : state(std::make_shared<State>()) {}

JoinedChannel::~JoinedChannel() {
  const bool canLeave = RealtimeContext::Exists() && !app::Hanger::IsReleasing() &&
                        RealtimeContext::Instance().ConnectionWasEstablished();
  if (canLeave) ChangeAsync("").Forget();
}

engine::Task<RelayError> JoinedChannel::ChangeAsync(const std::string& channel) {
  state->wanted = channel;
  return ToItsEnd(ChangeInTurn(state, channel));
}

engine::Task<RelayError> JoinedChannel::ChangeInTurn(std::shared_ptr<State> state, std::string channel) {
  const auto turn = co_await state->turns.LockAsync();
  if (channel != state->wanted || channel == state->joined) co_return nullptr;
  auto& relay = RealtimeContext::Instance();
  if (!state->joined.empty()) {
    const auto error = co_await relay.ChatUnsubscribeAsync(state->joined);
    if (error) co_return error;
    state->joined.clear();
  }
  if (channel.empty()) co_return nullptr;
  const auto error = co_await relay.ChatSubscribeAsync(channel);
  if (!error) state->joined = channel;
  co_return error;
}

}  // namespace social
