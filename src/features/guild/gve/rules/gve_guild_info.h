// One side of a round of the guild contest: the player's guild or its rival.

#pragma once

#include <cstdint>
#include <string>

namespace pmisc {
class GveRound;
}
namespace proto {
class GveTopResponse;
class RivalGuildInfo;
}  // namespace proto

namespace guild {

struct GvEGuildInfo {
  // Without points. The own guild comes from the stored data, the rival from the server's description.
  static GvEGuildInfo GetSelf();
  static GvEGuildInfo GetRival(const proto::RivalGuildInfo& rival);

  // With the guild's points in a round. Empty if there is no round, or if the guild isn't in it.
  static GvEGuildInfo GetSelf(const proto::GveTopResponse& response);  // in its latest round
  static GvEGuildInfo GetSelf(const pmisc::GveRound* round, const proto::GveTopResponse& response);
  static GvEGuildInfo GetRival(const pmisc::GveRound* round, const proto::RivalGuildInfo& rival);

  // An expiry that can't be read counts as passed.
  void SetAssultOrder(const std::string& expiry);

  uint64_t guildId = 0;
  std::string name = {};
  uint32_t symbol = 0, symbolFrame = 0, symbolFrameColor = 0;
  uint32_t ptBoostNum = 0;
  uint64_t ep = 0;  // points in the round
  bool isAssultOrder = false;
  std::string assultOrderExpirdAt = {};
};

}  // namespace guild
