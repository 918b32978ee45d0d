/*
 * Stores one icon for each pair of side and id, and builds the sorted display list anew on every
 * call of IconDatas.
 */
#include "features/battle/hud/conditions/condition_icon.h"

#include <algorithm>

namespace battle {
namespace {

auto IsIcon(ConditionDichotomy dichotomy, uint32_t id) {
  return [=](const ConditionIconData& icon) { return icon.dichotomy == dichotomy && icon.id == id; };
}

}  // namespace

void ConditionIcon::Set(const ConditionIconData& data) {
  const auto found = std::ranges::find_if(icons, IsIcon(data.dichotomy, data.id));
  if (found == icons.end()) {
    icons.push_back(data);
  } else {
    *found = data;
  }
  changed.OnNext({});
  popups.OnNext(data);
}

void ConditionIcon::Remove(ConditionDichotomy dichotomy, uint32_t id) {
  if (std::erase_if(icons, IsIcon(dichotomy, id)) > 0) changed.OnNext({});
}

std::vector<ConditionIconData> ConditionIcon::IconDatas() const {
  std::vector<ConditionIconData> shown;
  // A count of zero or less hides the icon. Without max, a negative count would turn into a huge
  // size_t.
  for (const auto& icon : icons) shown.insert(shown.end(), static_cast<size_t>(std::max(icon.count, 0)), icon);
  // Inverting the unsigned priority puts high values first: 5 sorts before 2. Equal ones stay in
  // their stored order.
  std::ranges::stable_sort(shown, {}, [](const auto& icon) { return std::pair(icon.dichotomy, ~icon.priority); });
  return shown;
}

}  // namespace battle
