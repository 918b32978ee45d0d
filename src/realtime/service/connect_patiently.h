// Repeats a failed connection as long as the player agrees.

#pragma once

#include <functional>
#include <memory>

#include "engine/task/task.h"
#include "realtime/service/results.h"

namespace realtime {

class MultiplayView;

// Calls `connect` until it succeeds, and shows the player each failure. Returns false after the last attempt, whose
// failure isn't shown.
engine::Task<bool> ConnectPatiently(std::shared_ptr<MultiplayView> view, CodeAndMsg failure,
                                    std::function<engine::Task<bool>()> connect);

}  // namespace realtime
