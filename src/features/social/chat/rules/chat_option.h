// Which kinds of chat the server has switched on, and the one that the window opens with.

#pragma once

#include <array>
#include <span>
#include <vector>

#include "net/chat/chat_category.h"

namespace social {

using net::ChatCategory;

// The default order of the tabs.
constexpr std::array kChatCategories = {ChatCategory::World,  ChatCategory::Beginner, ChatCategory::Guild,
                                        ChatCategory::Direct, ChatCategory::Group,    ChatCategory::Party,
                                        ChatCategory::Gvg};

struct ChatOption {
  // A flag for each category. A default that is off gives way to the first that is on; none at all is an ArgumentError.
  ChatOption(const std::array<bool, kChatCategories.size()>& flags, ChatCategory wanted);
  // By the server's constants.
  static ChatOption Create(ChatCategory wanted);

  bool IsEnabled(ChatCategory category) const;

  ChatCategory defaultCategory;
  std::vector<ChatCategory> enableCategories;
};

}  // namespace social
