// Now and then sends all clients a bot's achievement for the ticker, and the announcement of
// data/world/shared/announcement.txt for the chat.

#pragma once

#include <cstdint>
#include <string>

namespace proto {
class GuildSummaryList;
class PlayerSummaryList;
}  // namespace proto

namespace world {

class GameWorld;

class News {
 public:
  explicit News(GameWorld& world) : world(world) {}
  void Step(int64_t nowMs);

 private:
  static constexpr int64_t kPauseMs = 180'000;

  GameWorld& world;
  int64_t next = kPauseMs / 6;
};

// Makes up an achievement of one of the people, as a ticker item in JSON.
std::string MakeNews(const proto::PlayerSummaryList& people, const proto::GuildSummaryList& guilds);

}  // namespace world
