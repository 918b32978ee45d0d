// The icons of a character's ailments, buffs and debuffs in their display order.

#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/graphics/sprite.h"
#include "engine/rx/subject.h"

namespace battle {

enum class ConditionDichotomy : uint8_t { Good, Bad };

struct ConditionIconData {
  uint32_t id = 0;  // unique among the icons with the same isGood
  engine::SpritePtr sprite = {};
  ConditionDichotomy dichotomy = ConditionDichotomy::Good;
  uint32_t priority = 0;  // the highest comes first
  int32_t count = 1;      // the number of times that the icon appears: the level of a buff
  int32_t accumCount = 0;
  int32_t remainingCount = 0;
  std::string name = {};
};

class ConditionIcon {
 public:
  // Adds or replaces an icon. Conditions from before the binding appear when they change.
  void Set(const ConditionIconData& data);
  void Remove(ConditionDichotomy dichotomy, uint32_t id);

  // Sorted by good before bad, then by priority. Each icon appears `count` times.
  std::vector<ConditionIconData> IconDatas() const;
  rx::Observable<rx::Unit> ObserveChanged() const { return changed; }
  rx::Observable<ConditionIconData> ObservePopup() const { return popups; }  // emits conditions that begin or change

 private:
  std::vector<ConditionIconData> icons;
  rx::Subject<rx::Unit> changed;
  rx::Subject<ConditionIconData> popups;
};

}  // namespace battle
