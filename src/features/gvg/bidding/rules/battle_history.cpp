#include "features/gvg/bidding/rules/battle_history.h"

#include <algorithm>

#include "engine/text/format.h"
#include "proto/gvg.pb.h"

namespace gvg {
namespace {

std::string ShareText(uint64_t score, uint64_t other) {
  constexpr double kMost = 99.99;
  const double sum = static_cast<double>(score) + static_cast<double>(other);
  return engine::Format("{0:00.00}", sum == 0 ? 0 : std::min(100 * static_cast<double>(score) / sum, kMost));
}

std::array<GvGHistorySide, 2> Sides(const proto::GvgHistory& battle) {
  return {{{.symbol = {battle.guild1_symbol(), battle.guild1_symbol_frame(), battle.guild1_symbol_frame_color()},
            .name = battle.guild1_name(),
            .level = battle.guild1_lv(),
            .score = battle.guild1_score(),
            .share = ShareText(battle.guild1_score(), battle.guild2_score()),
            .isWinner = battle.guild1_id() == battle.winner_guild_id()},
           {.symbol = {battle.guild2_symbol(), battle.guild2_symbol_frame(), battle.guild2_symbol_frame_color()},
            .name = battle.guild2_name(),
            .level = battle.guild2_lv(),
            .score = battle.guild2_score(),
            .share = ShareText(battle.guild2_score(), battle.guild1_score()),
            .isWinner = battle.guild2_id() == battle.winner_guild_id()}}};
}

}  // namespace

std::array<GvGHistorySide, 2> SidesOf(const proto::GvgHistory& history) {
  auto sides = Sides(history);
  const uint64_t leader = history.pre_leader_guild_id();
  if (leader == 0) return sides;
  if (leader != history.guild1_id()) std::swap(sides[0], sides[1]);
  sides[0].isLeader = true;
  return sides;
}

std::array<GvGHistorySide, 2> SidesOf(const proto::GvgHistory& history, uint64_t ownGuildId) {
  auto sides = Sides(history);
  if (ownGuildId != history.guild1_id()) std::swap(sides[0], sides[1]);
  return sides;
}

}  // namespace gvg
