// Uses one of an item, after asking.

#pragma once

#include <optional>

#include "engine/task/task.h"
#include "features/common/rewards/rules/job_experience.h"
#include "features/items/inventory/rules/item.h"

namespace items {

struct ItemUse {
  // Gives the job's growth after an item that skips job levels.
  static engine::Task<std::optional<common::JobExperienceArgs>> ExecAsync(Item item);
};

}  // namespace items
