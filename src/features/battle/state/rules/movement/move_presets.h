// Settings of melee moves. The file data/resources/Battle/CharacterMoveParamaterPrisets.json replaces the defaults.

#pragma once

#include "engine/scene/fields.h"

namespace battle {

// Times are in seconds. Rates are shares of a move's progress.
struct CharacterMoveParamaterPrisets : engine::Block {
  // Returns the same object in each call, so the reference stays valid, but later edits to the
  // file have no effect until the next start.
  static const CharacterMoveParamaterPrisets& Get();

  // The number is the default, which applies if there is no file.
  engine::Setting<float> runTime{this, "runTime", 0.2f};
  // A share and not a time: 0.9 of a run of 0.2 s is 0.18 s.
  engine::Setting<float> runMoveEndRate{this, "runMoveEndRate", 0.9f};
  engine::Setting<float> runTurnTime{this, "runTurnTime", 0.2f};
  engine::Setting<float> dashTime{this, "dashTime", 0.2f};
  engine::Setting<float> dashMoveEndRate{this, "dashMoveEndRate", 0.9f};
  engine::Setting<float> dashBrakeLerp{this, "dashBrakeLerp", 0.5f};
  // Far earlier than dashMoveEndRate: in a dash of 0.2 s, 0.04 s against 0.18 s.
  engine::Setting<float> dashMoveEndNotificationRate{this, "dashMoveEndNotificationRate", 0.2f};
  engine::Setting<float> dashDashEndActionRate{this, "dashDashEndActionRate", 0.75f};
  engine::Setting<float> dashTurnInterpolate{this, "dashTurnInterpolate", 0.3f};
  engine::Setting<float> dashTurnTime{this, "dashTurnTime", 0.3f};
  engine::Setting<float> backStepWait{this, "backStepWait", 0.15f};
  engine::Setting<float> backStepTime{this, "backStepTime", 0.3f};
  engine::Setting<float> backStepGravity{this, "backStepGravity", 0.1f};
  engine::Setting<float> backStepJumpLength{this, "backStepJumpLength", 0.7f};
  engine::Setting<float> backStepRate{this, "backStepRate", 0.5f};
};

}  // namespace battle
