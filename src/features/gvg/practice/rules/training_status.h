// Where the player's guild stands with its practice battles.

#pragma once

#include "engine/values/date_time.h"

namespace gvg {

struct GvgPracticeInfo;
class GvGTrainingSchedule;

enum class TrainingStatus {
  None,
  EnableApply,
  WaitMatchingRandom,
  WaitMatchingRoom,
  BattleReady,      // there will be a battle, but its field is closed
  BattleEnterOpen,  // its field is open
  InBattle,
  Interval,         // after a room of one's own
  PenaltyInterval,  // after a battle to which nobody came
  OutrangeApply,
  DuringSuspension,
  FullyBooked,
  NotEnoughGuildLevel,
};

// `info` is null before the first reply.
TrainingStatus StatusOf(const GvgPracticeInfo* info, const GvGTrainingSchedule& schedule, engine::DateTime now);
bool IsBattle(TrainingStatus status);

}  // namespace gvg
