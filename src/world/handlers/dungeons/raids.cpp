// Raids that anybody may join. Their battles are run by the referee.

#include "world/referee/raids.h"
#include "master/look_up.h"
#include "pmaster/stage.pb.h"
#include "world/refusal.h"
#include "world/routes.h"
#include "world/stage_tries.h"

namespace world {
namespace {

proto::RaidAvailableResponse FindAvailableRaid(Request& request) {
  const uint32_t stageId = request.Number("stage_id");
  const auto& stage = Existing(master::Find<pmaster::Stage>(stageId));
  Require(IsPublicRaid(stage), "the stage has no raid that anybody may open");
  RequireReached(request, stage);
  const uint32_t running = FindOpenRaid(request, stageId);
  proto::RaidAvailableResponse reply;
  reply.set_raid_id(running != 0 ? running : OpenRaid(request, stageId));
  return reply;
}

proto::RaidHistoryResponse TellRaidHistory(Request& request) {
  proto::RaidHistoryResponse reply;
  *reply.mutable_list() = TakeRaidHistory(request);
  return reply;
}

const Routes raidRoutes = {{"/battle/raid/available", FindAvailableRaid}, {"/battle/raid/history", TellRaidHistory}};

}  // namespace
}  // namespace world
