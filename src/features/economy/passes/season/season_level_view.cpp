/*
 * Writes the season level and its experience to two texts and a gauge, which are set separately by
 * the caller.
 */
#include "features/economy/passes/season/season_level_view.h"

#include "app/text/localized_format_string.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace economy {

SeasonLevelView::SeasonLevelView() = default;
SeasonLevelView::~SeasonLevelView() = default;

void SeasonLevelView::SetLevel(uint32_t level) { levelText->SetText(std::to_string(level)); }

void SeasonLevelView::SetExp(double current, uint32_t max) {
  // A `max` of 0 is divided as 1. Fractions move the gauge but are cut from the text: 12.5 of 50
  // fills 0.25 and reads 12.
  gauge->SetFillAmount(static_cast<float>(current / std::max(max, 1u)));
  expText->SetText(app::Term("Field/CountOf", static_cast<uint32_t>(current), max));
}

void SeasonLevelView::SetMaxLevel() {
  gauge->SetFillAmount(1);
  expText->SetText(app::Term("LevelMax"));
}

}  // namespace economy
