// For developers: posts to a channel of the team's own chat service. The client never does so by itself.
//
//   TeamChat chat({.address = "https://chat.example.com/api/", .token = "…", .userName = "night build"});
//   chat.Post("#client", "The field scene took 3 s").Forget();
//   chat.Post("#client", "Out of memory\nin a battle of 16", {.color = "danger", .hasTitle = true}).Forget();

#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/task/task.h"

namespace app {

struct TeamChatSettings {
  std::string address;  // of the service's methods
  std::string token;
  std::string userName = {};
};

// A message with a frame around it.
struct ChatAttachment {
  std::string color = {};                                        // "good", "warning", "danger" or "#FF8000"
  bool hasTitle = false;                                         // the first line is one
  bool hasTimestamp = false;                                     // the device's time
  std::vector<std::pair<std::string, std::string>> fields = {};  // titles and values below the text
};

class TeamChat {
 public:
  explicit TeamChat(TeamChatSettings settings);

  // Whether it arrived. Without a channel nothing is sent.
  engine::Task<bool> Post(std::string channel, std::string message,
                          std::optional<ChatAttachment> attachment = {}) const;

 private:
  TeamChatSettings settings;
};

// What the service calls an attachment, in JSON.
std::string WriteAttachment(const std::string& message, const ChatAttachment& attachment);

}  // namespace app
