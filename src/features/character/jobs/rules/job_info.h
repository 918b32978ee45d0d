// The jobs that the game offers now. A job opens at its `open_date`.

#pragma once

#include "master/master_data.h"

namespace pmaster {
class Job;
}  // namespace pmaster

namespace character {

struct JobInfo {
  static master::List<pmaster::Job> Jobs();
  static engine::Checked<const pmaster::Job> Get(uint32_t jobId);  // null unless it is open
  static bool Enable(uint32_t jobId) { return Get(jobId) != nullptr; }
};

}  // namespace character
