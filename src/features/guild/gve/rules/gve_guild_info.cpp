/*
 * Joins a guild's identity with its points and assault order in a round. The functions that take a
 * round compare its two guild ids with the stored own guild to find the side, and WithSide then
 * copies the values of that side. Nothing is cached, so the own guild is read from the stored data
 * at each call.
 */
#include "features/guild/gve/rules/gve_guild_info.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "proto/gvg.pb.h"
#include "proto/user_data.pb.h"

namespace guild {
namespace {

GvEGuildInfo WithSide(GvEGuildInfo info, const pmisc::GveRound& round, bool isFirst) {
  info.ep = isFirst ? round.guild1_ep() : round.guild2_ep();
  info.SetAssultOrder(isFirst ? round.guild1_assult_bust_expired_at() : round.guild2_assult_bust_expired_at());
  return info;
}

}  // namespace

GvEGuildInfo GvEGuildInfo::GetSelf() {
  const auto own = app::StoredContext::Instance().Get<proto::GuildInfo>();
  // Without a stored guild the id stays 0.
  if (!own) return {};
  return {own->guild_id(), own->guild_name(), own->guild_symbol(), own->guild_symbol_frame(),
          own->guild_symbol_frame_color()};
}

GvEGuildInfo GvEGuildInfo::GetRival(const proto::RivalGuildInfo& rival) {
  // The values follow the order of the struct's fields, so the last one fills ptBoostNum.
  return {rival.guild_id(),           rival.name(),     rival.symbol(), rival.symbol_frame(),
          rival.symbol_frame_color(), rival.boost_cnt()};
}

GvEGuildInfo GvEGuildInfo::GetSelf(const proto::GveTopResponse& response) {
  return GetSelf(response.has_gve_round() ? &response.gve_round() : nullptr, response);
}

GvEGuildInfo GvEGuildInfo::GetSelf(const pmisc::GveRound* round, const proto::GveTopResponse& response) {
  if (!round) return {};
  const GvEGuildInfo own = GetSelf();
  const bool isFirst = round->guild1_id() == own.guildId;
  // If the own guild is on neither side, the info stays empty except for the number of boosts set
  // below.
  GvEGuildInfo info = isFirst || round->guild2_id() == own.guildId ? WithSide(own, *round, isFirst) : GvEGuildInfo();
  info.ptBoostNum = response.boost_cnt();
  return info;
}

GvEGuildInfo GvEGuildInfo::GetRival(const pmisc::GveRound* round, const proto::RivalGuildInfo& rival) {
  // An id of 0 is an empty side and no rival. For own id 5, sides 5 and 8 select side 2, sides 8
  // and 5 select side 1, and sides 5 and 0 give an empty info.
  const auto isRival = [ownId = GetSelf().guildId](uint64_t id) { return id != 0 && id != ownId; };
  if (!round || !(isRival(round->guild1_id()) || isRival(round->guild2_id()))) return {};
  return WithSide(GetRival(rival), *round, isRival(round->guild1_id()));
}

void GvEGuildInfo::SetAssultOrder(const std::string& expiry) {
  assultOrderExpirdAt = expiry;
  const auto end = app::AppDateTime::TryParseDateTime(expiry);
  // The moment of the expiry still counts as running. The flag is set once and doesn't change as
  // time passes.
  isAssultOrder = end && app::AppDateTime::Now() <= *end;
}

}  // namespace guild
