/*
 * Draws a rank as a colored crest with its number, taking picture and color from a table of rank
 * bands.
 */
#include "features/dungeons/arena/ranks/dungeon_arena_rank_icon_view.h"

#include <algorithm>

#include "engine/ui/theme.h"

namespace dungeons {

namespace {

// A crest picture, and the first rank that has it.
struct Band {
  uint32_t rank;
  const char *glyph, *color;
};
// Must stay sorted by rank, as the binary search in SetRank relies on it.
constexpr Band kBands[] = {{1, "shield", "rarityN"},  {5, "shield", "rarityHn"}, {9, "shield", "rarityR"},
                           {13, "medal", "rarityHr"}, {16, "medal", "raritySr"}, {20, "crown", "rarityLr"}};

}  // namespace

void DungeonArenaRankIconView::SetRank(uint32_t rank) {
  // Finds the first band that starts above the rank; the one before it applies. Rank 10 stops at
  // 13 and so takes the band from 9. Rank 0 has no band before it and gets the first.
  const auto* const next = std::ranges::upper_bound(kBands, rank, {}, &Band::rank);
  const Band& band = next == std::begin(kBands) ? kBands[0] : next[-1];
  icon->SetSprite(engine::Glyph(band.glyph));
  icon->SetColor(engine::ThemeColor(band.color));
  rankNumber->SetText(std::to_string(rank));
}

}  // namespace dungeons
