#include "features/social/chat/rules/chat_option.h"

#include <algorithm>

#include "engine/errors.h"
#include "master/master_util.h"

namespace social {

ChatOption::ChatOption(const std::array<bool, kChatCategories.size()>& flags, ChatCategory wanted)
    : defaultCategory(wanted) {
  for (const ChatCategory category : kChatCategories) {
    if (flags[size_t(category)]) enableCategories.push_back(category);
  }
  if (enableCategories.empty()) throw engine::ArgumentError("No valid chat category exists", "flags");
  if (!IsEnabled(wanted)) defaultCategory = enableCategories.front();
}

ChatOption ChatOption::Create(ChatCategory wanted) {
  constexpr std::array kConstants = {"chat_world_enabled",  "chat_beginner_enabled", "chat_team_enabled",
                                     "chat_friend_enabled", "chat_group_enabled",    "chat_party_enabled",
                                     "chat_gvg_enabled"};
  std::array<bool, kChatCategories.size()> flags{};
  for (size_t i = 0; i < flags.size(); ++i) flags[i] = master::MasterUtil::GetConstantValue<bool>(kConstants[i], true);
  return ChatOption(flags, wanted);
}

bool ChatOption::IsEnabled(ChatCategory category) const { return std::ranges::count(enableCategories, category) > 0; }

}  // namespace social
