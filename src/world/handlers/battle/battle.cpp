// Requests after a battle. The referee has granted the rewards already (referee/settlement.h).

#include "proto/common.pb.h"
#include "world/referee/background_runs.h"
#include "world/referee/settlement.h"
#include "world/routes.h"

namespace world {
namespace {

// The client repeats this request if the reply was lost.
proto::BattleClear ClearBattle(Request& request) {
  const auto& clear = request.Private<proto::BattleClear>();
  Require(request.Data().battle_member().room_id() == request.Text("room_id"), "the player wasn't in that battle");
  Require(clear.stage_id() != 0, "the battle isn't over");
  return clear;
}

void QuitBattle(Request& request) { CloseBattle(request, request.Text("room_id")); }

proto::Empty StopBackgroundRun(Request& request) {
  AbortBackgroundRun(request);
  return {};
}
void QuitBackgroundRun(Request& request) { request.Data().mutable_background_battle()->set_status("close"); }

const Routes battleRoutes = {{"/battle/background/abort", StopBackgroundRun, Needs::Session},
                             {"/battle/background/quit", QuitBackgroundRun},
                             {"/battle/clear", ClearBattle},
                             {"/battle/quit", QuitBattle}};

}  // namespace
}  // namespace world
