// How far a player has come in everything that adds to their power, as the server judges it. On the player's own
// profile, with the ways to the screens that improve it.

#pragma once

#include "engine/rx/disposable.h"

namespace proto {
class PlayerDetail;
}

namespace social {

struct PowerAssessmentDialog {
  // Disposing the result closes it early.
  static rx::Disposable Open(const proto::PlayerDetail& detail);
};

}  // namespace social
