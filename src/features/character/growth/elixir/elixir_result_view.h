// The result of making an elixir: a higher level, or the next rank.

#pragma once

#include "features/character/growth/elixir/elixir_views.h"
#include "features/items/blacksmith/results/blacksmith_result_view.h"

namespace character {

class ElixirResultView : public items::BlacksmithResultView {
 public:
  // Ends with the entrance.
  engine::Task<> Play(CharacterElixirModel before, CharacterElixirModel after, items::PowerChange power);

 private:
  engine::Ref<engine::Image> iconImage{this, "iconImage"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Text> beforeNumber{this, "beforeNumber"}, currentNumber{this, "currentNumber"};
  engine::Ref<items::BlacksmithResultStatusGroup> gains{this, "gains"};
};

}  // namespace character
