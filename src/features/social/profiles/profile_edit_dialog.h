// Changes the player's name, which takes a ticket and some patience, and the comment of their profile.

#pragma once

#include <string>

#include "engine/rx/disposable.h"
#include "engine/values/time_span.h"

namespace social {

struct PlayerProfileEditDialog {
  static constexpr uint32_t RenameTicketItemId = 29001;

  // Disposing the result closes it early.
  static rx::Disposable Open();
};

// "1d 30m": the parts that aren't zero, and never less than a second.
std::string FormatTimeSpan(engine::TimeSpan span);

}  // namespace social
