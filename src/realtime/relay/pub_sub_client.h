// Channels of the relay server: whoever subscribes to one hears what others publish there.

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
  // Subscribes again to what a lost connection has cut off, in one request.
  engine::Task<Reply> ResumeAsync();
  // What is still cut off.
  Channels Lost() const { return {state->toResume.begin(), state->toResume.end()}; }
  void GiveUp(const std::string& lostChannel) { state->toResume.erase(lostChannel); }
  // The server is about to forget them.
  void ClearSubscription() { state->subscribed.clear(); }
  const std::set<std::string>& Subscribed() const { return state->subscribed; }

 protected:
  // Records of one kind that the server sends unasked.
  template <class T>
  rx::Observable<std::shared_ptr<const T>> Receive(OpCode code) const {
    return adapter.ObserveMessages()
        .Where([code](const RelayMessage& message) { return message.code == code && message.record; })
        .Select([](const RelayMessage& message) { return std::static_pointer_cast<const T>(message.record); });
  }

  WebSocketAdapter& adapter;

 private:
  // Shared with requests that are under way.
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
  // Tells when something new was posted to the player.
  engine::Task<Reply> SubscribeBageAsync(uint64_t playerId);

  rx::Observable<std::shared_ptr<const proto::ChatPost>> ObservePosts() const;
  rx::Observable<std::shared_ptr<const zuzoderaz::ChatBadge>> ObserveBadges() const;
  // The relay has closed a subscribed channel to the player; the error's text is the channel's name.
  rx::Observable<std::shared_ptr<const zuzoderaz::Error>> ObserveClosedChannels() const;
};

// Small messages between clients.
class RelayClient : public PubSubClient {
 public:
  using PubSubClient::PubSubClient;

  engine::Task<Reply> PublishAsync(const Channels& channels, const zuzoderaz::RelayBody& body);
  rx::Observable<std::shared_ptr<const zuzoderaz::RelayBody>> ObserveMessages() const;
};

// Fails unless there are channels and each has a name.
void RequireChannels(const Channels& channels);

}  // namespace realtime
