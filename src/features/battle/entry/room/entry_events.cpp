/*
 * Turns the realtime service's battle events into streams for the entry code. The three kinds of
 * entry share one path: an answer with the matching event code is dropped if the client is outside
 * a room, and otherwise becomes scene arguments for the local player. Raid statistics and the
 * start of a background battle skip that step.
 */
#include "features/battle/entry/room/entry_events.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/battle/state/rules/server/battle_events.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"

namespace battle {
namespace {

using realtime::EvCode;

// A player who is leaving the room also receives the answer, but doesn't take part.
rx::Observable<BattleArgsPtr> ObserveAnswer(EvCode code, bool isMidwayJoin) {
  using Response = realtime::messages::BattleEnterResponse;
  const auto isInRoom = [](const auto&) { return realtime::RealtimeClient::Current().InRoom(); };
  return ObserveBattleEvent<Response>(code).Where(isInRoom).Select([isMidwayJoin](const auto& response) {
    // Actor number and team are read when an answer arrives, not when the stream is made, so a
    // caller can subscribe before it enters the room.
    const int32_t actorNr = realtime::RealtimeClient::Current().LocalPlayer().actorNr;
    if (actorNr < 1) throw engine::ArgumentError(engine::Format("Invalid actor number {0}.", actorNr), "actorNumber");
    const scene::BattlePlayer player{actorNr, isMidwayJoin, realtime::PlayerProperty::GetMyTeam()};
    return std::make_shared<scene::BattleSceneArgs>(player, response);
  });
}

}  // namespace

rx::Observable<BattleArgsPtr> BattleEntryEvent::ObserveEntry() { return ObserveAnswer(EvCode::BattleEnter, false); }
rx::Observable<BattleArgsPtr> BattleEntryEvent::ObserveIntrudeEntry() {
  return ObserveAnswer(EvCode::IntrudeEntry, true);
}
rx::Observable<BattleArgsPtr> BattleEntryEvent::ObserveResumeEntry() {
  return ObserveAnswer(EvCode::ResumeEntry, true);
}

rx::Observable<rx::Unit> BattleEntryEvent::ObserveBackgrondStart() {
  return realtime::RaiseEvent::ObserveEventWithCode(EvCode::BattleBackgrondStart).AsUnit();
}

// The result tells only about the sending. The statistics come separately through
// ObserveRaidStats, which listens for the same event code.
bool RaidStatsEvent::PollingRaidStats(int32_t raidId, const std::string& partyId) {
  return realtime::RaiseEvent::SendSelf(EvCode::RaidStats, realtime::Table{{"raid_id", raidId}, {"party_id", partyId}});
}

rx::Observable<std::shared_ptr<const realtime::messages::RaidStatsResponse>> RaidStatsEvent::ObserveRaidStats() {
  return ObserveBattleEvent<realtime::messages::RaidStatsResponse>(EvCode::RaidStats);
}

}  // namespace battle
