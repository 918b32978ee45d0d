// The fixture of the journey tests of dungeons.

#pragma once

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "net/api/equipment_api.h"
#include "support/journey_test.h"

namespace dungeons {

struct DungeonJourney : support::JourneyTest {
  // At noon, so that neither a day nor a season ends during the test.
  DungeonJourney() {
    LogIn();
    SetClock(app::Appdate(app::AppDateTime::Now()).AddHours(8));
  }

  void SetClock(engine::DateTime now) {
    world.SetUnixNow(app::AppDateTime::ToUnixTime(now));
    Await(net::EquipmentApi::GetAreaRecordsList(0));  // any reply sets the client's clock
  }
  void Go(const std::string& scene) {
    scene::Transition::Jump(scene);
    Settle();
  }
  uint32_t Held(uint32_t itemId) { return Stored().item().list().at(itemId).quantity(); }
};

}  // namespace dungeons
