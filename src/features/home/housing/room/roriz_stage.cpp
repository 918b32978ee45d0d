#include "features/home/housing/room/roriz_stage.h"

#include "engine/errors.h"
#include "engine/random/random.h"

namespace home {

engine::SceneObject& RorizStage::GetInteriorPosition(RorizInteriorAreaType area) const {
  const auto known = std::ranges::find(InteriorAreas(), area, &InteriorArea::type);
  auto* const anchor = known == InteriorAreas().end() ? nullptr : interiorPosition->Child(known->anchor);
  if (!anchor) throw engine::ArgumentError("The room has no area " + std::to_string(static_cast<int>(area)), "area");
  return *anchor;
}

engine::SceneObject& RorizStage::GetSummonItemPosition(RorizSummonItemType slot) const {
  auto* const anchor = summonItemPosition->Child(std::to_string(slot));
  if (!anchor) throw engine::ArgumentError("The room has no slot " + std::to_string(slot), "slot");
  return *anchor;
}

const FavoriteCharaPlace* RorizStage::DrawFavoriteCharaPlace(size_t count) const {
  std::vector<const FavoriteCharaPlace*> fitting;
  for (size_t i = 0; i < favoriteCharaPlaces.size(); ++i) {
    const FavoriteCharaPlace& place = favoriteCharaPlaces[i];
    if (place.positions.size() == count && place.animes->size() == count) fitting.push_back(&place);
  }
  if (fitting.empty()) return nullptr;
  return fitting[static_cast<size_t>(engine::SharedRandom().Next(static_cast<int>(fitting.size())))];
}

}  // namespace home
