// The two buttons that exchange neighbouring lines.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/button.h"

namespace character {

struct DeckSwapButtons : engine::Block {
  // One that can't be used is dim but still reports its tap, so that the screen can say why.
  void Show(int index, bool isEditable, bool canSwap) const;
  rx::Observable<int> ObserveClicked() const;  // the index of the first of the two lines

  engine::RefList<engine::Button> buttons{this, "buttons", 2};
};

}  // namespace character
