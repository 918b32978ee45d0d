// Asks whether to send a relief to a player, or explains why none can be sent today.

#pragma once

#include "ui/alerts/alert_dialog.h"

namespace social {

// `send` makes the request.
ui::AlertDialogPtr OpenReliefSendDialog(uint64_t playerId, const std::string& nickname, ui::AlertAction send);

}  // namespace social
