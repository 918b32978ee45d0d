#include "features/home/housing/room/summon_item_referencer.h"

#include <algorithm>

namespace home {

engine::SceneObject* SummonItemReferencer::GetCharaPosition(int position) const {
  const auto index = static_cast<size_t>(position - 1);
  return index < charaPos.size() ? charaPos[index].Get() : nullptr;
}

const SummonItemCharaDirection* SummonItemReferencer::GetCharaDirection(int pattern, int position) const {
  const auto direction = std::ranges::find(directions.Get(), pattern, &SummonItemDirection::no);
  const auto index = static_cast<size_t>(position - 1);
  return direction != directions->end() && index < direction->charas.size() ? &direction->charas[index] : nullptr;
}

}  // namespace home
