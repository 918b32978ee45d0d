// Finds the state of the practice battles of the player's guild.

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
  BattleReady,      // a battle is planned, and its field is still closed
  BattleEnterOpen,  // the battle's field is open
  InBattle,
  Interval,         // the wait after having had a room
  PenaltyInterval,  // the wait after a battle to which nobody came
  OutrangeApply,
  DuringSuspension,
  FullyBooked,
  NotEnoughGuildLevel,
};

// `info` is null before the first reply.
TrainingStatus StatusOf(const GvgPracticeInfo* info, const GvGTrainingSchedule& schedule, engine::DateTime now);
bool IsBattle(TrainingStatus status);

}  // namespace gvg
