// The last question before a sale, with the coins that it brings.

#pragma once

#include <string>

#include "engine/task/task.h"

namespace items {

engine::Task<bool> ConfirmSale(std::string body, uint64_t coins, std::string attention = {});

}  // namespace items
