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
  // Throws ArgumentError with the first fault.
  static void Validate(const realtime::messages::GvgEntryRequest& request);
};

class GvgBattleEntryInteractor : public engine::TaskOwner {
 public:
  using EntryRequest = realtime::messages::GvgEntryRequest;
  using IntrudeRequest = realtime::messages::GvgIntrudeRequest;

  explicit GvgBattleEntryInteractor(IBattleEntryPresenter& presenter);

  void SetTracker(GvgTrackerPtr next);  // call before each attempt

  // Joins the room and waits for all required players, without a time limit. Returns whether the player is ready.
  engine::Task<bool> StandbyForEntry(std::string roomId, realtime::messages::GvgBattleType type, uint8_t team,
                                     GvgEntryOption option);
  engine::Task<bool> StandbyForIntrude(std::string roomId, uint8_t team);
  // The player doesn't take part in a battle that begins meanwhile.
  engine::Task<> ReleaseStandby();

  void Enter(const EntryRequest& request);
  void Intrude(const IntrudeRequest& request);
  // The presenter shows errors as a failed entry.
  engine::Task<> EnterAfterStandby(std::string roomId, uint8_t team, EntryRequest request, GvgEntryOption option);
  engine::Task<> IntrudeAfterStandby(std::string roomId, uint8_t team, IntrudeRequest request);

 private:
  bool BecomeReady(GvgEntryTrack::ReadyType type, uint8_t team);
  void FailOnError(const std::function<void()>& send);
  void NoteFailure(const std::string& step);
  bool Fail(const std::string& step);  // logs the step and returns false

  IBattleEntryPresenter& presenter;
  GvgTrackerPtr tracker = std::make_shared<GvgBattleEntryErrorTracker>();
  bool isReleased = false;
};

}  // namespace battle
