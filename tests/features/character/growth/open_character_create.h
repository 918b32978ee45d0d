#pragma once

#include "app/stored_data/stored_context.h"
#include "engine/simulation/pointer.h"
#include "proto/stored_data.pb.h"
#include "scene/navigation/transition.h"
#include "support/journey.h"

namespace character {

// Makes the logged-in sample player provisional again, opens the creation screen and taps through its introduction.
inline void OpenCharacterCreate(support::Journey& journey) {
  auto& record = *journey.world.Player().Get<proto::StoredData>().mutable_player();
  record.set_status("tmp");
  record.set_tutorial_step(0);
  app::StoredContext::Instance().playerList = {std::make_shared<puser::Player>(record)};
  scene::Transition::Jump("character_create");
  journey.player.Settle();
  journey.player.WaitUntil([] {
    if (engine::simulation::FindTouchablePoint(engine::simulation::FindVisible("inputField"))) return true;
    engine::simulation::PressAt({20, 540});
    return false;
  });
}

}  // namespace character
