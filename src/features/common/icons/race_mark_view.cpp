/*
 * Maps a race to a glyph and a theme colour through one table indexed by the enum's value, and
 * shows both on an image or hides it.
 */
#include "features/common/icons/race_mark_view.h"

#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"

namespace common {
namespace {

// In the order of proto::Race.
constexpr struct {
  const char* glyph;
  const char* color;
} kRaceSettings[] = {{"minus", "muted"},          {"wing", "attributeFire"},
                     {"paw", "attributeEarth"},   {"skull", "attributeDarkness"},
                     {"light", "attributeLight"}, {"person", "attributeWater"},
                     {"twin_swords", "rarityLr"}};

}  // namespace

engine::Color RaceColor(proto::Race_Enum race) {
  // A negative value turns into a huge index, so the single upper bound check catches it too.
  const auto index = static_cast<size_t>(race);
  return engine::ThemeColor(kRaceSettings[index < std::size(kRaceSettings) ? index : 0].color);
}

void RaceMarkView::SetRace(proto::Race_Enum race, bool isVisibleRaceNone) {
  const auto index = static_cast<size_t>(race);
  // None is hidden without a log entry unless the caller wants it shown.
  if (index == 0 && !isVisibleRaceNone) return SetBlank();
  if (index >= std::size(kRaceSettings)) {
    engine::LogError("Not defined race sprite.");
    return SetBlank();
  }
  SetSprite(engine::Glyph(kRaceSettings[index].glyph));
  SetColor(RaceColor(race));
  // Needed after an earlier SetBlank, which switches the whole object off.
  Object().SetActive(true);
}

void RaceMarkView::SetBlank() { Object().SetActive(false); }

}  // namespace common
