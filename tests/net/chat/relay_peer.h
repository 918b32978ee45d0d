// A fake relay server. It accepts every request, unless told otherwise, and records them.

#pragma once

#include <map>
#include <mutex>

#include "realtime/relay/op_code.h"
#include "support/record.h"
#include "support/web_socket_peer.h"
#include "zuzoderaz/chat.pb.h"

namespace net {

class RelayPeer {
 public:
  using OpCode = realtime::OpCode;

  std::string Url() const { return server.Url(); }
  int Connections() const { return server.Connections(); }

  // The received requests as operation code and channel or token: "2 token", "6 world_1", "7 guild_5".
  std::vector<std::string> Asked() const {
    const std::lock_guard lock(guard);
    return asked;
  }
  // Answers the next such requests with these error codes, one each.
  void Refuse(const std::string& request, std::vector<int> codes) {
    const std::lock_guard lock(guard);
    refusals[request] = std::move(codes);
  }
  // Sends a record before the next reply.
  void Push(OpCode code, const google::protobuf::Message& record) {
    const std::lock_guard lock(guard);
    pushes.push_back(std::string(5, '\0') + static_cast<char>(code) + record.SerializeAsString());
  }
  // Closes the connection at this request.
  void HangUpAt(const std::string& request) {
    const std::lock_guard lock(guard);
    hangsUpAt = request;
  }

 private:
  void Serve(support::WebSocketLine& line) {
    while (const auto request = line.Read()) {
      const std::lock_guard lock(guard);
      asked.push_back(Describe(*request));
      if (asked.back() == hangsUpAt) return hangsUpAt.clear();
      for (const auto& push : std::exchange(pushes, {})) line.Send(push);
      line.Send('\x01' + request->substr(0, 4) + Reply(asked.back()));
    }
  }

  static std::string Describe(const std::string& request) {
    const auto code = static_cast<OpCode>(request[4]);
    const auto rest = request.substr(5);
    zuzoderaz::Channel channels;  // a publication's first field is its channels, too
    if (code != OpCode::Auth) channels.ParseFromString(rest);
    return std::to_string(request[4]) + " " + (code == OpCode::Auth ? rest : channels.channels(0));
  }

  std::string Reply(const std::string& request) {
    auto& codes = refusals[request];
    if (codes.empty()) return {static_cast<char>(OpCode::Empty)};
    const auto error = Record<zuzoderaz::Error>("code: " + std::to_string(codes.front()));
    codes.erase(codes.begin());
    return static_cast<char>(OpCode::Error) + error.SerializeAsString();
  }

  mutable std::mutex guard;
  std::vector<std::string> asked, pushes;
  std::map<std::string, std::vector<int>> refusals;
  std::string hangsUpAt;
  support::WebSocketPeer server{[this](support::WebSocketLine& line) { Serve(line); }};
};

}  // namespace net
