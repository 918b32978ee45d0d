#include "world/server/news.h"

#include <nlohmann/json.hpp>

#include "engine/random/random.h"
#include "proto/enum_item.pb.h"
#include "proto/enum_system.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "streaming/notify.pb.h"
#include "world/game_world.h"
#include "world/party/party_services.h"

namespace world {
namespace {

// An achievement: its kind of news, and the number in its text with the range. The kind for players without a guild is
// the next one.
struct Deed {
  int newsInGuild;
  const char* number;
  int from, below;
};
constexpr Deed kDeeds[] = {{proto::TickerID::EnhancementGuildPlayer, "enhancement_value", 5, 13},
                           {proto::TickerID::LimitBreakGuildPlayer, "limit_break", 1, 4},
                           {proto::TickerID::AwakeningGuildPlayer, "awakening", 1, 6},
                           {proto::TickerID::GetEquipmentGuildPlayer, "rarity", proto::Rarity::Sr, proto::Rarity::Lr},
                           {proto::TickerID::GetRuneGuildPlayer, "rune_id", 104, 107}};  // the best runes of one kind

}  // namespace

std::string MakeNews(const proto::PlayerSummaryList& people, const proto::GuildSummaryList& guilds) {
  auto& random = engine::SharedRandom();
  const auto& person = people.players(random.Next(people.players_size()));
  const auto& deed = kDeeds[random.Next(int(std::size(kDeeds)))];
  const auto guild = std::ranges::find(guilds.guilds(), person.guild_id(), &proto::GuildSummary::guild_id);
  const bool isInGuild = guild != guilds.guilds().end();
  nlohmann::json item = {
      {"id", deed.newsInGuild + (isInGuild ? 0 : 1)},
      {"view", nlohmann::json::array({person.nickname()})},
      {"extra", {{"equipment_id", person.favorite_equipment()}, {deed.number, random.Range(deed.from, deed.below)}}}};
  if (isInGuild) item["view"].insert(item["view"].begin(), guild->name());
  return item.dump();
}

void News::Step(int64_t nowMs) {
  if (nowMs < next) return;
  next = nowMs + kPauseMs;
  LumoNotify::NotifyEvent event;
  auto& shared = world.Shared();
  event.set_ticker(MakeNews(world.Bots(), shared.Get<proto::GuildSummaryList>()));
  world.Parties().NotifyAll(event);

  // A client shows an announcement only once.
  *event.mutable_announce() = shared.Get<LumoNotify::Announce>();
  world.Parties().NotifyAll(event);
}

}  // namespace world
