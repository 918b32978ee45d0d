// What has happened in the player's guild, in sentences.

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

// By category; `All` has every entry, in the server's order. Entries that can't be told are left out;
// those of a kind that is newer than this client have an empty text.
std::map<HistoryCategory, std::vector<HistoryLine>> HistoryLines(const proto::GuildHistoryList& list);

// "Salt mine(Hard) large": the stages of a guild dungeon follow each other, with a larger boss each time.
std::string GuildDungeonName(uint32_t stageId);

}  // namespace guild
