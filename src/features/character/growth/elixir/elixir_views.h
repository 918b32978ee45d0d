// The pieces in which an elixir is shown.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/character/growth/gain_rows.h"

namespace character {

void ShowElixirIcon(engine::Image& image, uint32_t elixirId);

// Icon, name, rank and the level gauge.
class CharacterElixirLevelView : public engine::Component {
 public:
  void Show(const CharacterElixirModel& elixir);
  void SetNowLevel(float level);  // with its fraction while the gauge runs

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, rankText{this, "rankText"}, levelText{this, "levelText"};
  engine::Ref<engine::Slider> levelSlider{this, "levelSlider"};
  uint32_t maxLevel = 0;
};

class ElixirLeftTagButtonView : public engine::Component {
 public:
  void Show(const CharacterElixirModel& elixir, bool isSelected, bool canBeMade);
  rx::Observable<rx::Unit> ObserveClicked() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<CharacterElixirLevelView> levelView{this, "levelView"};
  engine::Ref<engine::SceneObject> activeFrame{this, "activeFrame"}, badge{this, "badge"};
};

}  // namespace character
