// Into the battles of a guild war: all players stand by in the room that the war server named, then their leader sends
// the request. Only the way into a room that hasn't opened yet is retried. After a failure the caller releases the
// standby.

#pragma once

#include "engine/task/task_owner.h"
#include "features/battle/entry/battle_entry_presenter.h"
#include "features/battle/entry/gvg/gvg_entry_error_tracker.h"
#include "features/battle/entry/rules/entry_data.h"

namespace battle {

struct GvgRequestValidator {
  // An ArgumentError names the first rule that it breaks.
  static void Validate(const realtime::messages::GvgEntryRequest& request);
};

class GvgBattleEntryInteractor : public engine::TaskOwner {
 public:
  using EntryRequest = realtime::messages::GvgEntryRequest;
  using IntrudeRequest = realtime::messages::GvgIntrudeRequest;

  explicit GvgBattleEntryInteractor(IBattleEntryPresenter& presenter);

  void SetTracker(GvgTrackerPtr next);  // before each attempt

  // Whether the player stands ready in the room, with all who are required. There is no time-out.
  engine::Task<bool> StandbyForEntry(std::string roomId, realtime::messages::GvgBattleType type, uint8_t team,
                                     GvgEntryOption option);
  engine::Task<bool> StandbyForIntrude(std::string roomId, uint8_t team);
  // A battle that begins meanwhile is missed.
  engine::Task<> ReleaseStandby();

  void Enter(const EntryRequest& request);
  void Intrude(const IntrudeRequest& request);
  // An error on the way is a failure for the presenter too.
  engine::Task<> EnterAfterStandby(std::string roomId, uint8_t team, EntryRequest request, GvgEntryOption option);
  engine::Task<> IntrudeAfterStandby(std::string roomId, uint8_t team, IntrudeRequest request);

 private:
  bool BecomeReady(GvgEntryTrack::ReadyType type, uint8_t team);
  void FailOnError(const std::function<void()>& send);
  void NoteFailure(const std::string& step);
  bool Fail(const std::string& step);  // always false

  IBattleEntryPresenter& presenter;
  GvgTrackerPtr tracker = std::make_shared<GvgBattleEntryErrorTracker>();
  bool isReleased = false;
};

}  // namespace battle
