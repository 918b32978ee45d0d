// The chat server, with bots who write from time to time and answer players.

#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "realtime/server/relay_server.h"
#include "realtime/server/web_socket_host.h"

namespace world {

class ChatLog;
class Database;

class ChatHost {
 public:
  ChatHost(Database& database, std::function<int64_t()> now);
  ~ChatHost() { Save(); }
  ChatHost(const ChatHost&) = delete;

  std::string Address() const { return "ws://" + socket.Address(); }
  void Step(int64_t nowMs);
  void Finish();  // posts the answers that bots still owe, before the world closes

  std::function<void(const proto::ChatPost&)> onPost = [](auto&) {};
  // The players who may read the channel; none if everybody may.
  std::optional<std::set<uint64_t>> Readers(const std::string& channel) const;

  // Posts a line for a bot.
  void Say(uint64_t playerId, const std::string& channel, const std::string& text);

 private:
  struct Answer {
    int64_t dueMs;  // on the clock of Step()
    uint64_t playerId;
    std::string channel;
  };

  ChatLog Log() const;
  uint64_t Store(const proto::ChatPost& post);
  void Save();
  void PlanAnswer(uint64_t playerId, const std::string& channel);
  void SayNextLines();
  void SayNextAnswer(const Answer& answer);

  Database& database;
  const std::function<int64_t()> now;
  realtime::WebSocketHost socket{0};
  int64_t lastLineAt;  // in Unix seconds
  realtime::RelayServer relay;
  std::map<std::string, size_t> linesSaid;  // number of lines by channel
  size_t answersSaid = 0;
  int64_t lastStepMs = 0, nextSaveMs = 0;
  bool isUnsaved = false;             // whether there are posts that must be saved
  std::set<uint64_t> unsavedPlayers;  // whose unread channels have changed
  std::vector<Answer> answers;
};

}  // namespace world
