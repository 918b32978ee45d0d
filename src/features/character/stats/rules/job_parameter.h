// The base stats that a job has at a level, and the job's part of the summary on result screens.

#pragma once

#include "features/character/stats/rules/parameter_set.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class JobParameter;
}
namespace proto {
class BaseParameter;
class BattleClearParam;
}  // namespace proto

namespace character {

struct JobParameter {
  // The row whose level band holds the level, or null.
  static const pmaster::JobParameter* FindBand(uint32_t jobId, uint32_t level);

  // The eleven base kinds. Throws ArgumentNull when no band holds the level.
  static ParameterSet CalcBaseParameter(const pmaster::JobParameter& band, uint32_t level);
  static ParameterSet CalcBaseParameter(uint32_t jobId, uint32_t level);
  static ParameterSet FindBaseParameter(uint32_t jobId, uint32_t level);  // nothing, and an error, without a band
  static proto::BaseParameter CalcProtoBaseParameter(uint32_t jobId, uint32_t level);

  // Level, experience, job points and base stats; ToBattleClearParam adds the power. Throws ArgumentError for a job
  // that the player lacks.
  static proto::BattleClearParam CalcBattleClearParam(const app::StoredContext& stored, uint32_t jobId);
  static proto::BattleClearParam CalcBattleClearParam(const app::StoredContext& stored);
};

}  // namespace character
