// Who may chat where, and what was said there: shared records, so that they are saved with the world.
//
// proto.ChatActivityRequest holds the lines of the sample players, by channel ("grp_1") or by kind of channel
// ("world"). A channel that nobody has visited yet begins with them. Those of "world later" follow while the world
// runs.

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

  // Gives the post's number, which grows with time. Each channel keeps its latest posts only.
  uint64_t Add(const proto::ChatPost& post);
  // The newest first, without those by players whom the reader blocks. Without types all of them; without an oldest
  // post those of the end.
  proto::ChatMessageListResponse Page(uint64_t reader, const std::string& channel, std::span<const uint32_t> types,
                                      uint64_t oldestId = 0);
  bool HasPosts(const std::string& channel) const;
  void Remove(const std::string& channel);

  const proto::ChatActivity* FindLines(const std::string& channel) const;
  const proto::ChatActivity* FindLaterLines(const std::string& channel) const;
  // What others see of who posts.
  proto::ChatUser Describe(uint64_t playerId) const;

  bool Admits(uint64_t playerId, const std::string& channel) const;
  // Those who hear of a post although they aren't listening: a direct partner, the members of a group.
  std::vector<uint64_t> Audience(const std::string& channel) const;

  // The player's channels with posts that they haven't seen, which their stored data names by category.
  void MarkUnread(uint64_t playerId, const std::string& channel);

 private:
  void Begin(const std::string& channel);
  const proto::ChatActivity* FindActivity(std::string_view name) const;

  Database& database;
  Records& shared;
  const int64_t unixNow;
};

// The player has read the channel, or it is gone.
void ForgetUnread(Records& player, const std::string& channel);

}  // namespace world
