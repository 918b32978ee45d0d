// The kinds of chat channels, told apart by their names: "world_7", "guild_123", "dm_3_5"…

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace net {

// The numbers stand in stored data and settings.
enum class ChatCategory { World, Beginner, Guild, Direct, Group, Party, Gvg };
constexpr int kWorldChannels = 20, kBeginnerChannels = 2;

// None for a name that isn't made like that.
std::optional<ChatCategory> FindChatCategory(std::string_view channel);
// The same for names of one's own; throws ArgumentError.
ChatCategory ChannelToCategory(std::string_view channel);

// A player is in one channel of each of these at a time: those for beginners count as world channels.
ChatCategory ToSubscriptionCategory(ChatCategory category);
// Channels that stay subscribed while the chat shows others.
bool IsPersistent(ChatCategory category);

std::string WorldChannel(int number);  // those for beginners come last
std::string GuildChannel(uint64_t guildId);
std::string DirectChannel(uint64_t playerId, uint64_t otherId);  // the same for both; ArgumentError for one player
std::string GroupChannel(uint32_t groupId);
std::string PartyChannel(const std::string& roomId);
std::string GvgChannel(uint32_t battleFieldId);

}  // namespace net
