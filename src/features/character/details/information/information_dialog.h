// Sums the player up on one page. Each panel closes the dialog and leads to the screen where that part grows.

#pragma once

#include "engine/rx/disposable.h"

namespace character {

struct InformationDialog {
  static rx::Disposable Open();
};

}  // namespace character
