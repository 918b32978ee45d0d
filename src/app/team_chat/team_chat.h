// Posts to the developers' chat service. The client itself never does so.
//
//   TeamChat chat({.address = "https://chat.example.com/api/", .token = "…", .userName = "night build"});
//   chat.Post("#client", "The field scene took 3 s").Forget();
//   chat.Post("#client", "Out of memory\nin a battle of 16", {{.color = "danger", .hasTitle = true}}).Forget();

#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/task/task.h"

namespace app {

struct TeamChatSettings {
  std::string address;  // base address of the chat service's API
  std::string token;
  std::string userName = {};
};

// Shows the message in a frame, with optional fields.
struct ChatAttachment {
  std::string color = {};                                        // "good", "warning", "danger" or "#FF8000"
  bool hasTitle = false;                                         // the message's first line becomes the title
  bool hasTimestamp = false;                                     // adds the device's time
  std::vector<std::pair<std::string, std::string>> fields = {};  // titles and values below the message
};

class TeamChat {
 public:
  explicit TeamChat(TeamChatSettings settings);

  // Returns whether the message arrived. Without a channel nothing is sent.
  engine::Task<bool> Post(std::string channel, std::string message,
                          std::optional<ChatAttachment> attachment = {}) const;

 private:
  TeamChatSettings settings;
};

// Formats a message as an attachment (JSON) of the chat service.
std::string WriteAttachment(const std::string& message, const ChatAttachment& attachment);

}  // namespace app
