/*
 * Converts between channel names and categories. The part before the first underscore decides the
 * category, except that world channels also need their number to tell ordinary from beginners'
 * ones. The builders below write the same prefixes that FindChatCategory reads, so a change to one
 * needs the other.
 */
#include "net/chat/chat_category.h"

#include <charconv>

#include "engine/errors.h"

namespace net {
namespace {

// 21 with the present 20 world channels, so world_21 and world_22 are for beginners.
constexpr int kFirstBeginnerChannel = kWorldChannels + 1;

constexpr std::pair<std::string_view, ChatCategory> kPrefixes[] = {{"guild", ChatCategory::Guild},
                                                                   {"dm", ChatCategory::Direct},
                                                                   {"grp", ChatCategory::Group},
                                                                   {"party", ChatCategory::Party},
                                                                   {"gvg", ChatCategory::Gvg}};

}  // namespace

std::optional<ChatCategory> FindChatCategory(std::string_view channel) {
  const auto split = channel.find('_');
  const auto prefix = channel.substr(0, split);
  for (const auto& [name, category] : kPrefixes) {
    if (prefix == name) return category;
  }
  if (prefix != "world" || split == channel.npos) return std::nullopt;
  const auto text = channel.substr(split + 1);
  // Parsing leaves this start value in place if it finds no number or one too large for an int. So
  // world_7 is World, while world_21 and world_x are both Beginner.
  int number = kFirstBeginnerChannel;
  std::from_chars(text.data(), text.data() + text.size(), number);
  return number < kFirstBeginnerChannel ? ChatCategory::World : ChatCategory::Beginner;
}

ChatCategory ChannelToCategory(std::string_view channel) {
  if (const auto category = FindChatCategory(channel)) return *category;
  throw engine::ArgumentError("Invalid channel name " + std::string(channel), "channel");
}

ChatCategory ToSubscriptionCategory(ChatCategory category) {
  return category == ChatCategory::Beginner ? ChatCategory::World : category;
}

bool IsPersistent(ChatCategory category) { return category != ChatCategory::Direct && category != ChatCategory::Group; }

std::string WorldChannel(int number) { return "world_" + std::to_string(number); }
std::string GuildChannel(uint64_t guildId) { return "guild_" + std::to_string(guildId); }

// Putting the smaller id first gives both players one name: 5 with 3 and 3 with 5 yield dm_3_5.
std::string DirectChannel(uint64_t playerId, uint64_t otherId) {
  if (playerId == otherId) throw engine::ArgumentError("Same player", "otherId");
  return "dm_" + std::to_string(std::min(playerId, otherId)) + "_" + std::to_string(std::max(playerId, otherId));
}

std::string GroupChannel(uint32_t groupId) { return "grp_" + std::to_string(groupId); }
std::string PartyChannel(const std::string& roomId) { return "party_" + roomId; }
std::string GvgChannel(uint32_t battleFieldId) { return "gvg_" + std::to_string(battleFieldId); }

}  // namespace net
