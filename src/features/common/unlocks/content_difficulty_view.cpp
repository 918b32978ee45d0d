/*
 * Looks up the glyph and colour of a difficulty in a fixed table, and hides the whole object for
 * numbers outside it.
 */
#include "features/common/unlocks/content_difficulty_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"

namespace common {
namespace {

struct DifficultyLook {
  const char *glyph, *color;
};

// The order is the meaning: difficulty 2 takes the second entry, the sword, and the term
// Menu/Difficulty2. A further entry widens the accepted range by itself, but needs a term of its
// own.
constexpr DifficultyLook kDifficultyLooks[] = {
    {"leaf", "good"},          {"sword", "attributeWater"}, {"twin_swords", "warning"},
    {"fire", "attributeFire"}, {"skull", "rarityLr"},
};

}  // namespace

ContentDifficultyView::ContentDifficultyView() = default;
ContentDifficultyView::~ContentDifficultyView() = default;

void ContentDifficultyView::SetDifficulty(uint32_t difficulty) {
  const bool isKnown = difficulty >= 1 && difficulty <= std::size(kDifficultyLooks);
  Object().SetActive(isKnown);
  if (!isKnown) return;

  const DifficultyLook& look = kDifficultyLooks[difficulty - 1];
  icon->SetSprite(engine::Glyph(look.glyph));
  icon->SetColor(engine::ThemeColor(look.color));
  nameView->SetText(app::Term(engine::Format("Menu/Difficulty{0}", difficulty)));
}

}  // namespace common
