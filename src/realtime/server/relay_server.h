// The relay server: passes on what is said in its channels.

#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "realtime/relay/op_code.h"
#include "realtime/service/link.h"

namespace google::protobuf {
class Message;
}
namespace proto {
class ChatUser;
}
namespace zuzoderaz {
class ChatPublish;
}

namespace realtime {

class RelayServer {
 public:
  struct Settings {
    std::function<uint64_t(const std::string& token)> findPlayer;  // 0 for a token that is no good
    std::function<proto::ChatUser(uint64_t playerId)> describe;    // what others see of who posts
    std::function<int64_t()> now;                                  // Unix seconds
  };

  explicit RelayServer(Settings settings);
  ~RelayServer();

  void Accept(std::unique_ptr<Link> link);
  // Answers what has come in since the last time.
  void Step();

 private:
  struct Visitor;

  void Answer(Visitor& visitor);
  // Gives the reply's record.
  std::unique_ptr<google::protobuf::Message> Handle(Visitor& visitor, OpCode code, std::string_view request);
  void Post(uint64_t playerId, const zuzoderaz::ChatPublish& publication);
  int32_t CountSubscribers(const std::string& channel) const;
  void Publish(const std::string& channel, OpCode code, const google::protobuf::Message& record) const;

  Settings settings;
  std::vector<std::unique_ptr<Visitor>> visitors;
  uint64_t lastPostId = 0;
};

}  // namespace realtime
