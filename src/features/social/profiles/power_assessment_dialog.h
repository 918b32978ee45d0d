// Shows the player's progress in everything that adds to their power, as rated by the server. In the player's own
// profile it links to the screens that improve it.

#pragma once

#include "engine/rx/disposable.h"

namespace proto {
class PlayerDetail;
}

namespace social {

struct PowerAssessmentDialog {
  // Disposing the result closes the dialog.
  static rx::Disposable Open(const proto::PlayerDetail& detail);
};

}  // namespace social
