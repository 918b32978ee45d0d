// The relay server, which forwards posts and messages to the subscribers of a channel.

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "realtime/relay/op_code.h"
#include "realtime/service/link.h"

namespace google::protobuf {
class Message;
}
namespace proto {
class ChatPost;
class ChatUser;
}  // namespace proto
namespace zuzoderaz {
class ChatBody;
}

namespace realtime {

class RelayServer {
 public:
  struct Settings {
    std::function<uint64_t(const std::string& token)> findPlayer;  // returns 0 for an invalid token
    std::function<proto::ChatUser(uint64_t playerId)> describe;    // the sender's profile, added to each post
    std::function<int64_t()> now;                                  // Unix seconds
    // Tells whether a player may read and post in a channel.
    std::function<bool(uint64_t playerId, const std::string& channel)> admits = [](auto, auto&) { return true; };
    // Saves a post and returns its number. If unset, posts are only numbered.
    std::function<uint64_t(const proto::ChatPost&)> store = {};
  };

  explicit RelayServer(Settings settings);
  ~RelayServer();

  void Accept(std::unique_ptr<Link> link);
  // Answers the requests since the last call.
  void Step();

  // Posts in a player's name, without a connection of that player.
  void Post(uint64_t playerId, const std::string& channel, const zuzoderaz::ChatBody& body);
  // Sends a record to all subscribers who still have access to the channel.
  void Publish(const std::string& channel, OpCode code, const google::protobuf::Message& record) const;
  bool IsListening(uint64_t playerId, const std::string& channel) const;
  // Removes the subscribers who have lost access to the channel, and notifies them.
  void CloseToOthers(const std::string& channel);
  std::set<std::string> Channels() const;  // with at least one subscriber

 private:
  struct Visitor;

  void Answer(Visitor& visitor);
  void Authenticate(Visitor& visitor, const std::string& token);
  // Returns the record for the reply.
  std::unique_ptr<google::protobuf::Message> Handle(Visitor& visitor, OpCode code, std::string_view request);
  int32_t CountSubscribers(const std::string& channel) const;

  Settings settings;
  std::vector<std::unique_ptr<Visitor>> visitors;
  uint64_t lastPostId = 0;
};

}  // namespace realtime
