// Records the steps of each entry into a guild war's battle. If the next entry finds the client in a room, the log
// shows the failed step.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "realtime/messages/gvg_entry_request.h"

namespace battle {

struct GvgEntryTrack {
  enum class ReadyType : uint8_t { None, Entry, Intrude };
  enum class EntryState : uint8_t { None, Success, Fail };

  std::string ToString() const;

  int32_t battleId = 0;
  std::string roomId = {};
  std::vector<uint64_t> playerIds = {};
  realtime::messages::GvgBattleType battleType = {};
  ReadyType readyType = ReadyType::None;
  EntryState state = EntryState::None;
  bool isOnEntry = false;
  bool isOnIntrude = false;
  bool isOnReleaseStandby = false;
  std::string failStackTrace = {};  // the name of the failed step
};

struct GvgBattleEntryErrorTracker {
  std::string ToString() const { return previous.ToString(); }

  GvgEntryTrack track;
  GvgEntryTrack previous;  // the state at the start of this attempt
};
using GvgTrackerPtr = std::shared_ptr<GvgBattleEntryErrorTracker>;

class GvgBattleEntryErrorTrackerCreator {
 public:
  GvgTrackerPtr Create(int32_t battleId, const std::string& roomId, const realtime::messages::GvgEntryRequest& request);
  GvgTrackerPtr Create(int32_t battleId, const std::string& roomId,
                       const realtime::messages::GvgIntrudeRequest& request);

 private:
  GvgTrackerPtr Chain(GvgEntryTrack track);

  GvgTrackerPtr previous;
};

std::vector<uint64_t> PlayerIdsOf(const realtime::messages::GvgEntryRequest& request);
std::string JoinedIds(const std::vector<uint64_t>& ids);  // for example "7,8"

}  // namespace battle
