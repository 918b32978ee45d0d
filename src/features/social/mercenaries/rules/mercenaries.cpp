/*
 * Holds the rules of hiring and turns server records into decks that can be shown. A
 * DispatchCorpsPlayer joins the recorded battle player with a loaded summary and computes the
 * power from the record. LoadHires builds one for each running hire. The checks in Mercenary read
 * only stored data and master data, so they can be called as often as needed.
 */
#include "features/social/mercenaries/rules/mercenaries.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/contents_queries.h"
#include "features/character/stats/rules/parameter_entity.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/social/profiles/rules/profile_equipment.h"
#include "master/master_util.h"
#include "master/queries/missions.h"
#include "pmaster/npc.pb.h"
#include "proto/battle_player.pb.h"
#include "proto/guild.pb.h"
#include "schema/each_row.h"

namespace social {
namespace {

using app::AppDateTime;

// Deleted players are unknown to the server, but their decks remain.
std::shared_ptr<master::PlayerSummaryData> KnownOr(std::shared_ptr<master::PlayerSummaryData> summary,
                                                   const proto::BattlePlayer& player) {
  if (summary->player) return summary;
  // Fills in a copy, because the summary is shared and other holders should not see the recorded
  // player in it.
  const auto recorded = std::make_shared<master::PlayerSummaryData>(*summary);
  recorded->player = std::make_shared<const proto::PlayerSummary>(player.player_summary());
  return recorded;
}

}  // namespace

DispatchCorpsPlayer::DispatchCorpsPlayer(const proto::BattlePlayer& record,
                                         std::shared_ptr<master::PlayerSummaryData> data, uint32_t jobLevels)
    : player(std::make_shared<const proto::BattlePlayer>(record)),
      summary(KnownOr(std::move(data), record)),
      find(EquipmentOf(record)),
      totalJobLevel(jobLevels),
      power(character::ParameterFactory::CreateByBattlePlayer(record)->Power()) {}

// The deck pointer shares ownership of the whole record while pointing at the deck inside it, so
// the deck stays valid even after this object is gone.
character::MainDeck DispatchCorpsPlayer::MainDeck() const {
  return {std::shared_ptr<const puser::JobDeck>(player, &player->job_deck()), find};
}

engine::Task<std::vector<DispatchCorpsHireResult>> LoadHires(const app::StoredContext& stored) {
  std::vector<std::shared_ptr<const proto::MercenaryHire>> running;
  std::vector<uint64_t> players;
  for (const auto& [id, hire] : stored.Get<proto::StoredMercenaryHire>()) {
    // Stored hires can have run out already; they are left out here, before their summaries are
    // requested.
    if (!AppDateTime::IsBefore(AppDateTime::Now(), hire->expired_at())) continue;
    running.push_back(hire);
    players.push_back(hire->battle_player().player_summary().player_id());
  }
  const auto summaries = co_await master::DatabasePlayerSummary::GetAsync(std::move(players));
  // Walks through the summaries in step with running. Both lists are filled together above, so
  // this relies on GetAsync keeping the order of the ids.
  co_return schema::MakeEach(running, [summary = summaries.begin()](const auto& hire) mutable {
    DispatchCorpsPlayer player(hire->battle_player(), *summary++);
    return DispatchCorpsHireResult{hire->mercenary_id(), AppDateTime::ParseDateTime(hire->expired_at()),
                                   std::move(player)};
  });
}

std::vector<HireOffer> HireOffer::All() {
  std::vector<HireOffer> offers;
  // The duration is divided by 60 to get hours, so 2880 becomes 48. The division drops any
  // remainder: 90 becomes 1.
  for (const auto* row : master::MercenaryMaster::FindAll())
    offers.push_back({row->hire_duration() / 60, row->hire_cost()});
  return offers;
}

uint32_t Mercenary::MaxHireCount() {
  return master::MasterUtil::GetConstantValue<uint32_t>("mercenary_max_employ_count");
}

// A withdrawn entry can still be stored, so its presence alone is not enough; removed has to be 0
// as well.
bool Mercenary::IsRegistered(const app::StoredContext& stored) {
  const auto own = stored.Get<proto::StoredMercenary>();
  return own && own->removed() == 0;
}

// No stored reward counts as nothing to receive.
bool Mercenary::CanReceiveReward(const app::StoredContext& stored) {
  const auto reward = stored.Get<puser::MercenaryReward>();
  return reward && app::CanReceive(*reward);
}

// With a maximum of 3, a player with 2 hires can hire and one with 3 cannot.
bool Mercenary::CanHire(const app::StoredContext& stored) { return app::HireCount(stored) < MaxHireCount(); }

// Any one reason is enough: no deck offered, a reward waiting, or a free place for a mercenary.
bool Mercenary::HasBadge(const app::StoredContext& stored) {
  return !IsRegistered(stored) || CanReceiveReward(stored) || CanHire(stored);
}

}  // namespace social
