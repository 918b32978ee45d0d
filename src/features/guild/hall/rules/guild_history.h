// The history of the player's guild as sentences.

#pragma once

#include <map>
#include <string>
#include <vector>

#include "net/api/enumerations.h"

namespace proto {
class GuildHistory;
class GuildHistoryList;
}  // namespace proto

namespace guild {

using HistoryCategory = net::GuildHistoryCategory;

struct HistoryLine {
  std::string createdAt;
  std::string text;
};

// Returns the entries by category. `All` has every entry, in the server's order. Invalid entries are left out; those of
// an unknown kind have an empty text.
std::map<HistoryCategory, std::vector<HistoryLine>> HistoryLines(const proto::GuildHistoryList& list);

// For example "Salt mine(Hard) large". The stages of a guild dungeon follow each other, each with a larger boss.
std::string GuildDungeonName(uint32_t stageId);

}  // namespace guild
