#include "world/war/connect_war.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "engine/values/rounding.h"
#include "features/guild/members/rules/guild_rights.h"
#include "pmaster/gvg_building.pb.h"
#include "world/belongings.h"
#include "world/database.h"
#include "world/handlers/guild/deputies.h"
#include "world/handlers/gvg/battle_fields.h"
#include "world/handlers/gvg/wars.h"
#include "world/referee/battles.h"
#include "world/referee/roster.h"
#include "world/war/war_host.h"

namespace world {
namespace {

WarOutcome OutcomeOf(const WarRules& rules, const gvg::from_server::WarEnd& end) {
  using gvg::eTeam;
  const auto guildOf = [&rules](eTeam team) { return rules.Model().TeamOf(team).guildInfo.guildId; };
  WarOutcome outcome{.battleFieldId = static_cast<uint32_t>(rules.Model().gvgBattleFieldId),
                     .guilds = {guildOf(eTeam::Red), guildOf(eTeam::Blue)},
                     .scores = {static_cast<uint32_t>(end.scores.red), static_cast<uint32_t>(end.scores.blue)},
                     .winner = end.winner == eTeam::None ? 0 : guildOf(end.winner),
                     .practiceId = rules.practiceId};
  for (const eTeam team : {eTeam::Red, eTeam::Blue}) {
    const bool hasCome = std::ranges::any_of(rules.Model().players, [&](const auto& player) {
      return player && player->team == team && player->playerNo >= rules.botCount;
    });
    // After a surrender they had no time to come.
    if (!hasCome && end.reason != gvg::eWarEndReason::Surrender) outcome.absentGuilds.push_back(guildOf(team));
  }
  return outcome;
}

void Settle(Battles& battles, const WarRules& rules, const gvg::from_server::WarEnd& end) {
  const WarOutcome outcome = OutcomeOf(rules, end);
  const auto begun = app::AppDateTime::FromUnixTime(gvg::GvgDateTime::ToUnixTime(rules.Model().warStartTime));
  battles.Edit(0, [&](Request& request) {
    // A war ends late if the computer has slept meanwhile.
    if (rules.practiceId != 0 || !IsWeekSettled(request, begun)) SettleWar(request, outcome);
  });
  for (const auto& player : rules.Model().players) {
    if (!player) continue;
    battles.Settle(player->playerId, [&](Request& request) { RewardFighter(request, outcome.battleFieldId); });
  }
}

bool PayRespawn(Battles& battles, uint64_t playerId, gvg::eRespawnType type, const pmaster::GvgRespawnPenalty& price) {
  try {
    battles.Edit(playerId, [&](Request& request) {
      if (type == gvg::eRespawnType::Ticket) return TakeItem(request, price.ticket_item_id(), price.require_ticket());
      Pay(request, app::Currency::RedOrb, price.require_red_orb());
    });
    return true;
  } catch (const Refusal&) {
    return false;
  }
}

void Correct(gvg::PlayerSpec& spec, Request& request) {
  constexpr int16_t kAnyDeckId = 1;
  const auto& data = request.Data();
  spec.name = data.player().nickname();
  spec.job = static_cast<gvg::eJob>(data.player().job_id());
  spec.parameters.clear();
  for (const auto& fighter : PlayerDeck(data, kAnyDeckId, {.castle = CastleOf(request, data)}).fighters) {
    const auto mp = engine::TruncateTo<int32_t>(fighter.stats.Get(character::Parameter::Mp));
    spec.parameters.push_back({static_cast<int32_t>(fighter.look.index), {fighter.MaxHp(), mp}});
  }
}

}  // namespace

void ConnectWar(WarHost& wars, Battles& battles, Database& database) {
  battles.findWarFight = [&wars](const std::string& room) { return wars.FindFight(room); };
  // Empty for players without records, such as those who have deleted their data during a war.
  const auto dataOf = [&database](uint64_t playerId) -> const proto::StoredData& {
    const Records* const player = database.FindPlayer(playerId);
    return player ? player->Read<proto::StoredData>() : proto::StoredData::default_instance();
  };
  wars.playerOf = [&](const std::string& session) { return database.AccountOfSession(session, battles.UnixNow()); };
  wars.records.correct = [&battles](gvg::PlayerSpec& spec) {
    battles.Edit(spec.playerId, [&](Request& request) { Correct(spec, request); });
  };
  wars.records.guildOf = [dataOf](uint64_t playerId) { return dataOf(playerId).guild_info().guild_id(); };
  wars.records.maySurrender = [&battles, dataOf](uint64_t playerId, bool isPractice) {
    const uint32_t role = dataOf(playerId).guild_info().guild_member_role();
    if (!guild::HasRight(static_cast<net::GuildMemberType>(role), guild::GuildRight::SurrenderWar)) return false;
    if (isPractice) return true;  // nothing is lost with it
    bool isNew = false;
    battles.Edit(0, [&](Request& request) { isNew = IsNewDeputy(request, playerId); });
    return !isNew;
  };
  wars.records.pay = [&](uint64_t playerId, auto type, const auto& price) {
    return PayRespawn(battles, playerId, type, price);
  };
  wars.termsAt = [&](uint64_t playerId, uint32_t battleFieldId) {
    std::optional<WarTerms> terms = WarTerms();
    if (!database.FindPlayer(playerId)) return terms;
    battles.Edit(playerId, [&](Request& request) { terms = TermsOfWar(request, battleFieldId); });
    return terms;
  };
  wars.onEnd = [&](const WarRules& rules, const gvg::from_server::WarEnd& end) { Settle(battles, rules, end); };
}

}  // namespace world
