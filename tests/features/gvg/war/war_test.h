// A running war on the sample battle field. Player 0 is Red, player 1 is Blue, and tests move the clock.

#pragma once

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "support/sample_war.h"

namespace gvg {

struct WarTest : testing::Test {
  WarTest() {
    war.Restore(world::WarServer(1, now, 0).Model().GetBytes());
    war.WarStart();
    war.SetTimer(now);
  }

  Player& Add(eTeam team, eJobSkillType skill = eJobSkillType::None, float value = 0) {
    auto spec = support::WarSpec(100 + count);
    spec.distancePerSec = 100;
    spec.viewLength = 10;
    spec.skillType = skill;
    spec.skillValue = value;
    return *war.AddNewPlayer(count++, spec, team, false);
  }
  static void Place(Player& player, Pos pos) { player.nowPos = player.targetPos = pos; }

  void Step(int frames = 1) {
    for (; frames > 0; --frames) {
      Pass(1.0 / kFrameRate);
      war.OnUpdate();
    }
  }
  void Pass(double seconds) { now = now.AddSeconds(seconds); }

  Facility& Find(eMapObjType type, eTeam team = eTeam::None) {
    for (auto& [id, facility] : war.facilities) {
      if (facility->mapObjType == type && facility->occupiedTeam == team) return *facility;
    }
    throw std::logic_error("no such facility");
  }
  Facility& Construct(eMapObjType type, eTeam team, int cellId, int rotate = 0) {
    return *war.AddFacility({.facilityId = ++lastId, .cellId = cellId, .type = type, .team = team, .rotate = rotate});
  }

  static constexpr int kOpenGround = CellId(130, 130);
  const std::string room = std::string(32, 'r');
  const support::SampleWarTables tables;
  engine::DateTime now = support::kWarStart;
  War war{[this] { return now; }};
  int count = 0, lastId = 100;
};

}  // namespace gvg
