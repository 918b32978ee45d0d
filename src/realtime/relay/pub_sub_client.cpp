/*
 * Subscribes to channels, publishes to them and remembers which are subscribed, all through one
 * WebSocketAdapter. Channels are checked before a request is sent, and Change updates the shared
 * state only after a reply without an error. When the connection closes, the subscribed channels
 * move to toResume, where ResumeAsync finds them once there is a connection again. ChatClient and
 * RelayClient add the op codes and records of their own messages.
 */
#include "realtime/relay/pub_sub_client.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/blank.h"
#include "engine/text/format.h"
#include "proto/social.pb.h"

namespace realtime {
namespace {

zuzoderaz::Channel ChannelRecord(const Channels& channels) {
  RequireChannels(channels);
  zuzoderaz::Channel record;
  record.mutable_channels()->Add(channels.begin(), channels.end());
  return record;
}

// The text is passed separately because chat bodies keep it in message() and relay bodies in
// content(). A body with blank text is rejected even if its other fields are set.
template <class Publish, class Body>
Publish PublishRecord(const Channels& channels, const Body& body, const std::string& text) {
  RequireChannels(channels);
  if (engine::IsBlank(text)) throw engine::ArgumentError("Message is null or white space", "body");
  Publish record;
  record.mutable_channels()->Add(channels.begin(), channels.end());
  *record.mutable_body() = body;
  return record;
}

}  // namespace

// One blank name rejects the whole list: with "a" and " ", nothing is sent for "a" either.
void RequireChannels(const Channels& channels) {
  if (channels.empty()) throw engine::ArgumentError("Channels are required", "channels");
  for (const auto& channel : channels) {
    if (engine::IsBlank(channel)) throw engine::ArgumentError("Channel is null or white space", "channels");
  }
}

PubSubClient::PubSubClient(WebSocketAdapter& adapter) : adapter(adapter) {
  // Captures the state, not the client, so the handler needs only the former to be alive. Merging
  // keeps channels still waiting from an earlier close: toResume {a} and subscribed {b} become {a,
  // b} and {}.
  subscriptions << adapter.ObserveClosed().Subscribe(
      [state = state](rx::Unit) { state->toResume.merge(std::exchange(state->subscribed, {})); });
}

engine::Task<PubSubClient::Reply> PubSubClient::SubscribeAsync(const Channels& channels) {
  for (const auto& channel : channels) {
    // Only a warning; the request is sent all the same.
    if (state->subscribed.contains(channel)) engine::LogWarning("Already subscribed channel " + channel);
  }
  return Change(state, adapter.SendAsync<zuzoderaz::Empty>(OpCode::Subscribe, ChannelRecord(channels)), channels, true);
}

engine::Task<PubSubClient::Reply> PubSubClient::UnsubscribeAsync(const Channels& channels) {
  for (const auto& channel : channels) {
    if (!state->subscribed.contains(channel)) engine::LogWarning("Not subscribed channel " + channel);
  }
  return Change(state, adapter.SendAsync<zuzoderaz::Empty>(OpCode::Unubscribe, ChannelRecord(channels)), channels,
                false);
}

// Takes the state and channels by value, since the coroutine outlives the call that starts it:
// UnsubscribeAllAsync and ResumeAsync pass temporary lists, and the client may be gone when the
// reply comes.
engine::Task<PubSubClient::Reply> PubSubClient::Change(std::shared_ptr<State> state, engine::Task<Reply> request,
                                                       Channels channels, bool subscribe) {
  const auto reply = co_await request;
  // Both sets stay as they were, so after a failed resume ResumeAsync can be called again with the
  // same channels.
  if (reply.HasError()) co_return reply;
  for (const auto& channel : channels) {
    if (subscribe) {
      state->subscribed.insert(channel);
      // Otherwise the next ResumeAsync would subscribe the channel a second time.
      state->toResume.erase(channel);
    } else {
      state->subscribed.erase(channel);
    }
  }
  co_return reply;
}

engine::Task<PubSubClient::Reply> PubSubClient::UnsubscribeAllAsync() {
  // An empty list would make RequireChannels throw. The reply given instead has neither result nor
  // error.
  if (state->subscribed.empty()) return engine::Finished(Reply{});
  return UnsubscribeAsync({state->subscribed.begin(), state->subscribed.end()});
}

engine::Task<PubSubClient::Reply> PubSubClient::ResumeAsync() {
  if (state->toResume.empty()) return engine::Finished(Reply{});
  // Passes a copy, as Change erases from toResume while it walks the list.
  return SubscribeAsync({state->toResume.begin(), state->toResume.end()});
}

engine::Task<PubSubClient::Reply> ChatClient::PublishAsync(const Channels& channels, const zuzoderaz::ChatBody& body) {
  return adapter.SendAsync<zuzoderaz::Empty>(OpCode::ChatPublish,
                                             PublishRecord<zuzoderaz::ChatPublish>(channels, body, body.message()));
}

// Badges come over a channel of the player's own, such as "_badge_42" for player 42.
engine::Task<PubSubClient::Reply> ChatClient::SubscribeBageAsync(uint64_t playerId) {
  return SubscribeAsync({engine::Format("_badge_{0}", playerId)});
}

// Posts arrive as a different record from the ChatPublish that PublishAsync sends.
rx::Observable<std::shared_ptr<const proto::ChatPost>> ChatClient::ObservePosts() const {
  return Receive<proto::ChatPost>(OpCode::ChatRecieve);
}
rx::Observable<std::shared_ptr<const zuzoderaz::ChatBadge>> ChatClient::ObserveBadges() const {
  return Receive<zuzoderaz::ChatBadge>(OpCode::ChatBadge);
}
rx::Observable<std::shared_ptr<const zuzoderaz::Error>> ChatClient::ObserveClosedChannels() const {
  return Receive<zuzoderaz::Error>(OpCode::Error);
}

engine::Task<PubSubClient::Reply> RelayClient::PublishAsync(const Channels& channels,
                                                            const zuzoderaz::RelayBody& body) {
  return adapter.SendAsync<zuzoderaz::Empty>(OpCode::RelayPublish,
                                             PublishRecord<zuzoderaz::RelayPublish>(channels, body, body.content()));
}

rx::Observable<std::shared_ptr<const zuzoderaz::RelayBody>> RelayClient::ObserveMessages() const {
  return Receive<zuzoderaz::RelayBody>(OpCode::RelayRecieve);
}

}  // namespace realtime
