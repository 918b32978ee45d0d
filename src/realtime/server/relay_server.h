// The relay server: passes on what is said in its channels.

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
    std::function<uint64_t(const std::string& token)> findPlayer;  // 0 for a token that is no good
    std::function<proto::ChatUser(uint64_t playerId)> describe;    // what others see of who posts
    std::function<int64_t()> now;                                  // Unix seconds
    // Whether a player may listen and post there.
    std::function<bool(uint64_t playerId, const std::string& channel)> admits = [](auto, auto&) { return true; };
    // Keeps a post and gives its number. Without it they are only counted.
    std::function<uint64_t(const proto::ChatPost&)> store = {};
  };

  explicit RelayServer(Settings settings);
  ~RelayServer();

  void Accept(std::unique_ptr<Link> link);
  // Answers what has come in since the last time.
  void Step();

  // Posts for somebody, who needs no connection.
  void Post(uint64_t playerId, const std::string& channel, const zuzoderaz::ChatBody& body);
  // To whoever listens and may still do so.
  void Publish(const std::string& channel, OpCode code, const google::protobuf::Message& record) const;
  bool IsListening(uint64_t playerId, const std::string& channel) const;
  // Sends those away who are no longer admitted, and tells them so.
  void CloseToOthers(const std::string& channel);
  std::set<std::string> Channels() const;  // that have listeners

 private:
  struct Visitor;

  void Answer(Visitor& visitor);
  void Authenticate(Visitor& visitor, const std::string& token);
  // Gives the reply's record.
  std::unique_ptr<google::protobuf::Message> Handle(Visitor& visitor, OpCode code, std::string_view request);
  int32_t CountSubscribers(const std::string& channel) const;

  Settings settings;
  std::vector<std::unique_ptr<Visitor>> visitors;
  uint64_t lastPostId = 0;
};

}  // namespace realtime
