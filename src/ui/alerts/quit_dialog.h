// Asks the player whether to quit the game.

#pragma once

#include "ui/alerts/alert_dialog.h"

namespace ui {

AlertDialogPtr QuitConfirmationDialog(AlertAction cancel = {}, AlertAction closed = {});

}  // namespace ui
