// Connecting with a player who waits.

#pragma once

#include <functional>
#include <memory>

#include "engine/task/task.h"
#include "realtime/service/results.h"

namespace realtime {

class MultiplayView;

// Tries until `connect` succeeds, and tells the player after each failure but the last, which gives false.
engine::Task<bool> ConnectPatiently(std::shared_ptr<MultiplayView> view, CodeAndMsg failure,
                                    std::function<engine::Task<bool>()> connect);

}  // namespace realtime
