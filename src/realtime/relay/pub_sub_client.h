// Publish and subscribe by channels of the relay server.

#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/task/task.h"
#include "realtime/relay/web_socket_adapter.h"

namespace proto {
class ChatPost;
}

namespace realtime {

using Channels = std::vector<std::string>;

class PubSubClient {
 public:
  using Reply = AsyncReply<zuzoderaz::Empty>;

  explicit PubSubClient(WebSocketAdapter& adapter);

  engine::Task<Reply> SubscribeAsync(const Channels& channels);
  engine::Task<Reply> UnsubscribeAsync(const Channels& channels);
  engine::Task<Reply> UnsubscribeAllAsync();
  // Renews all subscriptions that a lost connection has ended, in one request.
  engine::Task<Reply> ResumeAsync();
  // Subscriptions that ResumeAsync() would renew.
  Channels Lost() const { return {state->toResume.begin(), state->toResume.end()}; }
  void GiveUp(const std::string& lostChannel) { state->toResume.erase(lostChannel); }
  // Forgets the subscriptions, as the server is about to do so.
  void ClearSubscription() { state->subscribed.clear(); }
  const std::set<std::string>& Subscribed() const { return state->subscribed; }

 protected:
  // Emits records of type T that the server sends without a request.
  template <class T>
  rx::Observable<std::shared_ptr<const T>> Receive(OpCode code) const {
    return adapter.ObserveMessages()
        .Where([code](const RelayMessage& message) { return message.code == code && message.record; })
        .Select([](const RelayMessage& message) { return std::static_pointer_cast<const T>(message.record); });
  }

  WebSocketAdapter& adapter;

 private:
  // This state is shared with pending requests.
  struct State {
    std::set<std::string> subscribed;
    std::set<std::string> toResume;
  };
  static engine::Task<Reply> Change(std::shared_ptr<State> state, engine::Task<Reply> request, Channels channels,
                                    bool subscribe);

  std::shared_ptr<State> state = std::make_shared<State>();
  rx::CompositeDisposable subscriptions;
};

class ChatClient : public PubSubClient {
 public:
  using PubSubClient::PubSubClient;

  engine::Task<Reply> PublishAsync(const Channels& channels, const zuzoderaz::ChatBody& body);
  // Subscribes to notices of new posts for the player.
  engine::Task<Reply> SubscribeBageAsync(uint64_t playerId);

  rx::Observable<std::shared_ptr<const proto::ChatPost>> ObservePosts() const;
  rx::Observable<std::shared_ptr<const zuzoderaz::ChatBadge>> ObserveBadges() const;
  // Emits when the relay server removes the player from a subscribed channel; the error's text is the channel's name.
  rx::Observable<std::shared_ptr<const zuzoderaz::Error>> ObserveClosedChannels() const;
};

// Small messages between clients.
class RelayClient : public PubSubClient {
 public:
  using PubSubClient::PubSubClient;

  engine::Task<Reply> PublishAsync(const Channels& channels, const zuzoderaz::RelayBody& body);
  rx::Observable<std::shared_ptr<const zuzoderaz::RelayBody>> ObserveMessages() const;
};

// Throws if the list or a channel's name is empty.
void RequireChannels(const Channels& channels);

}  // namespace realtime
