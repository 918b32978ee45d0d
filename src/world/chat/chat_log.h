// The posts of all channels, and who may read and write them. They are shared records, which are saved with the world.
//
// proto.ChatActivityRequest contains the sample lines of the bots, by channel ("grp_1") or kind of channel ("world").
// New channels begin with these lines. The lines of "world later" follow while the world runs.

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

  // Returns the post's number, which is higher than all before. Only the latest posts of each channel are kept.
  uint64_t Add(const proto::ChatPost& post);
  // Returns posts from the newest to the oldest, without those of players whom the reader blocks. Empty `types` include
  // all kinds; `oldestId` 0 starts at the newest post.
  proto::ChatMessageListResponse Page(uint64_t reader, const std::string& channel, std::span<const uint32_t> types,
                                      uint64_t oldestId = 0);
  // Returns the number of the latest post; 0 if there is none.
  uint64_t LatestPost(const std::string& channel) const;
  void Remove(const std::string& channel);

  const proto::ChatActivity* FindLines(const std::string& channel) const;
  const proto::ChatActivity* FindLaterLines(const std::string& channel) const;
  // Returns the author's data for a post.
  proto::ChatUser Describe(uint64_t playerId) const;

  bool Admits(uint64_t playerId, const std::string& channel) const;
  // Returns the players who are notified of a post even if they don't listen: a direct partner, or the members of a
  // group.
  std::vector<uint64_t> Audience(const std::string& channel) const;

  // Marks the channel as unread, also in the client's data.
  void MarkUnread(uint64_t playerId, const std::string& channel);

 private:
  void Begin(const std::string& channel);
  const proto::ChatActivity* FindActivity(std::string_view name) const;

  Database& database;
  Records& shared;
  const int64_t unixNow;
};

// Call it when the player has read the channel, or when it was deleted.
void ForgetUnread(Records& player, const std::string& channel);

// A player who deletes a private conversation no longer sees its posts up to this one. 0 if they see all.
uint64_t LastDeletedPost(const Records& player, const std::string& channel);
void SetLastDeletedPost(Records& player, const std::string& channel, uint64_t id);

}  // namespace world
