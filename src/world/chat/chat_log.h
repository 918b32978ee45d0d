// The posts of all chat channels, and the rights to read and write there. Posts are shared records, so they are saved.
//
// proto.ChatActivityRequest has the lines of the bots, by channel ("grp_1") or kind of channel ("world"). They are the
// first posts of a new channel. Bots write those of "world later" while the world runs.

#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "proto/social.pb.h"

namespace world {

class Database;
class Records;

class ChatLog {
 public:
  ChatLog(Database& database, Records& shared, int64_t unixNow)
      : database(database), shared(shared), unixNow(unixNow) {}

  // Adds a post and returns its id, which is larger than those before. Each channel keeps only its latest posts.
  uint64_t Add(const proto::ChatPost& post);
  // Returns posts, the newest first, except those of players whom the reader has blocked. With `types`, returns only
  // posts of these; with `oldestId`, only posts before that one.
  proto::ChatMessageListResponse Page(uint64_t reader, const std::string& channel, std::span<const uint32_t> types,
                                      uint64_t oldestId = 0);
  bool HasPosts(const std::string& channel) const;
  void Remove(const std::string& channel);

  const proto::ChatActivity* FindLines(const std::string& channel) const;
  const proto::ChatActivity* FindLaterLines(const std::string& channel) const;
  // Returns what others see of a post's author.
  proto::ChatUser Describe(uint64_t playerId) const;

  bool Admits(uint64_t playerId, const std::string& channel) const;
  // Returns the players who are told of a post even if they haven't opened the channel: a direct partner, or the
  // members of a group.
  std::vector<uint64_t> Audience(const std::string& channel) const;

  // Notes in the player's stored data that the channel has posts that they haven't read.
  void MarkUnread(uint64_t playerId, const std::string& channel);

 private:
  void Begin(const std::string& channel);
  const proto::ChatActivity* FindActivity(std::string_view name) const;

  Database& database;
  Records& shared;
  const int64_t unixNow;
};

// Removes that note once the player has read the channel or it was closed.
void ForgetUnread(Records& player, const std::string& channel);

}  // namespace world
