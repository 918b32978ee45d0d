// The categories of chat channels, which follow from the channel's name: "world_7", "guild_123", "dm_3_5"…

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace net {

// Saved data and settings contain these numbers.
enum class ChatCategory { World, Beginner, Guild, Direct, Group, Party, Gvg };
constexpr int kWorldChannels = 20, kBeginnerChannels = 2;

// None for a name of unknown form.
std::optional<ChatCategory> FindChatCategory(std::string_view channel);
// For names that the client has built itself; throws ArgumentError for others.
ChatCategory ChannelToCategory(std::string_view channel);

// A player subscribes to one channel of each category. Beginners' channels count as world channels.
ChatCategory ToSubscriptionCategory(ChatCategory category);
// Tells whether the channel stays subscribed while the chat shows another one.
bool IsPersistent(ChatCategory category);

std::string WorldChannel(int number);  // the highest numbers are beginners' channels
std::string GuildChannel(uint64_t guildId);
// The same for both players; throws ArgumentError if they are equal.
std::string DirectChannel(uint64_t playerId, uint64_t otherId);
std::string GroupChannel(uint32_t groupId);
std::string PartyChannel(const std::string& roomId);
std::string GvgChannel(uint32_t battleFieldId);

}  // namespace net
