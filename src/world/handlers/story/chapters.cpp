// Story stages without a battle.

#include "master/look_up.h"
#include "pmaster/area.pb.h"
#include "pmaster/stage.pb.h"
#include "world/first_play.h"
#include "world/referee/settlement.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

void ClearScenario(Request& request) {
  constexpr uint32_t kAdventure = 2;
  const auto& stage = Existing(master::Find<pmaster::Stage>(request.Number("stage_id")));
  Require(stage.type() == kAdventure, "the stage is a battle");
  if (const auto area = master::Find<pmaster::Area>(stage.area_id())) {
    const auto& progress = request.Data().contents().list();
    // Progress is one stage id for each contents, and 0 without a record. With 1005 saved, a stage
    // that follows 1003 or 1005 may be played, so earlier stages can be repeated, but one that
    // follows 1006 is refused.
    const uint32_t cleared = progress.contains(area->contents_id()) ? progress.at(area->contents_id()).stage_id() : 0;
    Require(cleared >= stage.previous_stage_id(), "the stage before it isn't cleared");
  }
  // Settled only after all checks, as this changes the player's record.
  SettleScenario(request, stage);
  PassFirstPlayStep(request, proto::Tutorial::Scenario1);
}

const Routes storyRoutes = {{"/battle/scenario/clear", ClearScenario}};

}  // namespace
}  // namespace world
