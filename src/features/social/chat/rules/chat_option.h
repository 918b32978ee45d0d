// The kinds of chat that the server has enabled, and the one that the window opens with.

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
  // `flags` has a value for each category. If the default is disabled, the first enabled category replaces it; if none
  // is enabled, this throws ArgumentError.
  ChatOption(const std::array<bool, kChatCategories.size()>& flags, ChatCategory wanted);
  // Reads the server's constants.
  static ChatOption Create(ChatCategory wanted);

  bool IsEnabled(ChatCategory category) const;

  ChatCategory defaultCategory;
  std::vector<ChatCategory> enableCategories;
};

}  // namespace social
