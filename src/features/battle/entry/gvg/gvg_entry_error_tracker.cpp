/*
 * Describes attempts to enter a guild war battle as text for the log. The creator builds a track
 * from an entry or intrusion request and wraps it in a tracker together with the track of the
 * attempt before. The interactor then fills in the progress.
 */
#include "features/battle/entry/gvg/gvg_entry_error_tracker.h"

#include "engine/text/format.h"
#include "engine/text/names.h"

namespace battle {

std::vector<uint64_t> PlayerIdsOf(const realtime::messages::GvgEntryRequest& request) {
  std::vector<uint64_t> ids;
  for (const auto& player : request.players) ids.push_back(player.playerId);
  return ids;
}

// The comma goes before each id but the first: 3 and 5 give "3,5", and an empty list gives an
// empty text.
std::string JoinedIds(const std::vector<uint64_t>& ids) {
  std::string text;
  for (const uint64_t id : ids) text += (text.empty() ? "" : ",") + std::to_string(id);
  return text;
}

std::string GvgEntryTrack::ToString() const {
  using engine::EnumName;
  return engine::Format(
      "BattleId:{0}, RoomId:{1}, BattleType:{2}, PlayerIds:{3}, ReadyType:{4}, State:{5}, IsOnEntry:{6}, "
      "IsOnIntrude:{7}, IsOnReleaseStandby:{8}, FailStackTrace:{9}",
      battleId, roomId, EnumName(battleType), JoinedIds(playerIds), EnumName(readyType), EnumName(state), isOnEntry,
      isOnIntrude, isOnReleaseStandby, failStackTrace);
}

GvgTrackerPtr GvgBattleEntryErrorTrackerCreator::Create(int32_t battleId, const std::string& roomId,
                                                        const realtime::messages::GvgEntryRequest& request) {
  return Chain({battleId, roomId, PlayerIdsOf(request), request.gvgBattleType, GvgEntryTrack::ReadyType::Entry});
}

GvgTrackerPtr GvgBattleEntryErrorTrackerCreator::Create(int32_t battleId, const std::string& roomId,
                                                        const realtime::messages::GvgIntrudeRequest& request) {
  // The battle type isn't taken from an intrusion request and keeps its zero value, so the type in
  // the text says nothing about the battle joined.
  return Chain({battleId, roomId, {request.player.playerId}, {}, GvgEntryTrack::ReadyType::Intrude});
}

// Reads the previous track at this moment, including a failure noted in it by now. The first
// attempt gets a default track instead. Only that one track is handed on, not the previous tracker
// with its own predecessor.
GvgTrackerPtr GvgBattleEntryErrorTrackerCreator::Chain(GvgEntryTrack track) {
  previous =
      std::make_shared<GvgBattleEntryErrorTracker>(std::move(track), previous ? previous->track : GvgEntryTrack());
  return previous;
}

}  // namespace battle
