// The dialog in which the player changes their name, which costs a ticket and is locked for a while afterwards, and the
// comment of their profile.

#pragma once

#include <string>

#include "engine/rx/disposable.h"
#include "engine/values/time_span.h"

namespace social {

struct PlayerProfileEditDialog {
  static constexpr uint32_t RenameTicketItemId = 29001;

  // Disposing the result closes the dialog.
  static rx::Disposable Open();
};

// Returns a text such as "1d 30m": only the parts that aren't zero, and at least one second.
std::string FormatTimeSpan(engine::TimeSpan span);

}  // namespace social
