/*
 * Looks up events and the board game, roulette, exchange and April Fools rows in the master
 * tables. Many functions return a whole table or match rows on a column. The two sugoroku lists
 * share one sorted lookup, and the two reward getters share one group lookup. A lookup for a
 * single row can come back null, so the functions here that follow an id to a second row test the
 * first result before they read it.
 */
#include "master/queries/events.h"

#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/rewards.h"
#include "pmaster/event.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/reward.pb.h"
#include "proto/enum_reward.pb.h"

namespace master {

using namespace pmaster;

namespace {

// Only the first row in the order given by RewardMaster is used; further rewards in the group are
// ignored. The empty check has to come before front(), which needs at least one row.
RowPtr<Reward> FirstReward(uint32_t groupId) {
  const auto rewards = RewardMaster::FindAllByGroupId(groupId);
  return rewards.empty() ? nullptr : rewards.front();
}

// Matches event and type together, then sorts by seq_id, so that callers don't depend on the order
// of the rows in the table. The callers below pass 1 for squares and 2 for laps.
List<EventSugorokuReward> SugorokuRewards(uint32_t eventId, uint32_t type) {
  using Row = EventSugorokuReward;
  return SortedBy<&Row::seq_id>(AllWith<&Row::event_id, &Row::type>(eventId, type));
}

}  // namespace

Rows<Event> EventMaster::FindAll() { return MasterRepository::Get<Event>(); }
// The period is tested against the caller's `now`, so one moment can serve several queries.
List<Event> EventMaster::FindAllInPeriod(engine::DateTime now) { return InPeriod(FindAll(), now); }

Rows<EventExchange> EventExchangeMaster::FindAll() { return MasterRepository::Get<EventExchange>(); }
RowPtr<EventExchange> EventExchangeMaster::FindById(uint32_t eventId) {
  return FirstWith<&EventExchange::event_id>(eventId);
}
RowPtr<EventRoulette> EventRouletteMaster::FindByEventId(uint32_t eventId) {
  return FirstWith<&EventRoulette::event_id>(eventId);
}
RowPtr<EventSugoroku> EventSugorokuMaster::FindByEventId(uint32_t eventId) {
  return FirstWith<&EventSugoroku::event_id>(eventId);
}
// Includes rows of every type and doesn't sort them by seq_id, unlike the two lists below.
Rows<EventSugorokuReward> EventSugorokuRewardMaster::FindAllByEventId(uint32_t eventId) {
  return AllWith<&EventSugorokuReward::event_id>(eventId);
}
List<EventSugorokuReward> EventSugorokuRewardMaster::FindAllSquareRewardByEventId(uint32_t eventId) {
  return SugorokuRewards(eventId, 1);
}
List<EventSugorokuReward> EventSugorokuRewardMaster::FindAllLapRewardByEventId(uint32_t eventId) {
  return SugorokuRewards(eventId, 2);
}

Rows<Exchange> ExchangeMaster::FindAll() { return MasterRepository::Get<Exchange>(); }

// If several rows are in period, the first one is taken.
RowPtr<AprilFool> AprilFoolMaster::FindInSession() {
  return First(MasterRepository::Get<AprilFool>(), [](const auto& row) { return IsInPeriod(row); });
}
RowPtr<AprilFoolMember> AprilFoolMaster::FindMember(uint32_t groupId, uint32_t memberId) {
  return FirstWith<&AprilFoolMember::group_id, &AprilFoolMember::member_id>(groupId, memberId);
}
// The member group comes from the row in session, so a member that is listed only in another group
// isn't found. Without a session the result is null and no member is looked up.
RowPtr<AprilFoolMember> AprilFoolMaster::FindMemberInSession(uint32_t memberId) {
  const auto session = FindInSession();
  return session ? FindMember(session->april_fool_member_group_id(), memberId) : nullptr;
}

bool IsDisplayedEventScene(const Event& event) {
  using Type = proto::EventType;
  return event.target_type() == Type::Sugoroku || event.target_type() == Type::Exchange ||
         event.target_type() == Type::Roulette;
}
RowPtr<Reward> GetReward(const EventSugorokuReward& row) { return FirstReward(row.reward_group_id()); }
RowPtr<Reward> GetReward(const EventRouletteReward& row) { return FirstReward(row.reward_group_id()); }
Rows<ExchangeGroup> GetMaterialList(const Exchange& exchange) {
  return MasterCache::GetExchangeGroup(exchange.exchange_material_group_id());
}
Rows<ExchangeGroup> GetResultList(const Exchange& exchange) {
  return MasterCache::GetExchangeGroup(exchange.exchange_result_group_id());
}
// A group whose event has no row gets an empty name.
std::string GetName(const EventMissionGroup& group) {
  const auto event = Find<pmaster::Event>(group.event_id());
  return event ? MasterUtil::GetText(event->text_name()) : "";
}

}  // namespace master
