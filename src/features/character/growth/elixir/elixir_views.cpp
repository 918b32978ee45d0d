/*
 * Draws an elixir's icon, name, rank and level gauge, alone or within a tab.
 */
#include "features/character/growth/elixir/elixir_views.h"

#include "app/text/localized_format_string.h"
#include "engine/ui/theme.h"

namespace character {

void ShowElixirIcon(engine::Image& image, uint32_t elixirId) {
  constexpr const char* kColors[] = {"attributeDarkness", "attributeWind", "attributeFire", "attributeWater"};
  image.SetSprite(engine::Glyph("potion"));
  // The remainder keeps the index within the four colours: id 4 gives the first, id 5 the second,
  // and id 9 the second again.
  image.SetColor(engine::ThemeColor(kColors[elixirId % std::size(kColors)]));
}

void CharacterElixirLevelView::Show(const CharacterElixirModel& elixir) {
  ShowElixirIcon(*icon, elixir.ElixirId());
  nameText->SetText(elixir.ElixirName());
  rankText->SetText(app::Term("Elixir/Rank", elixir.Rank()));
  // Has to be stored before SetNowLevel, which divides by it and compares with it.
  maxLevel = elixir.MaxLevel();
  SetNowLevel(static_cast<float>(elixir.NowLevel()));
}

void CharacterElixirLevelView::SetNowLevel(float level) {
  // The label shows whole levels while the slider keeps the fraction: 3.6 of 10 reads as 3 and
  // fills 0.36.
  const auto whole = static_cast<uint32_t>(level);
  levelText->SetText(whole >= maxLevel ? app::Term("Elixir/LevelMax", whole)
                                       : app::Term("Elixir/Level", whole, maxLevel));
  // With a maximum of 0 the gauge is shown full, which avoids a division by zero; the label then
  // takes its maximum form as well.
  levelSlider->SetValue(maxLevel == 0 ? 1 : level / static_cast<float>(maxLevel));
}

void ElixirLeftTagButtonView::Show(const CharacterElixirModel& elixir, bool isSelected, bool canBeMade) {
  Object().SetName(engine::Format("Elixir{0}", elixir.ElixirId()));
  levelView->Show(elixir);
  activeFrame->SetActive(isSelected);
  badge->SetActive(canBeMade);
}

}  // namespace character
