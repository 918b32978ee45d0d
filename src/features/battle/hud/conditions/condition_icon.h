// The icons of a character's ailments, buffs and debuffs, in the order in which they are shown.

#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/graphics/sprite.h"
#include "engine/rx/subject.h"

namespace battle {

enum class ConditionDichotomy : uint8_t { Good, Bad };

struct ConditionIconData {
  uint32_t id = 0;  // unique among the good icons, and among the bad ones
  engine::SpritePtr sprite = {};
  ConditionDichotomy dichotomy = ConditionDichotomy::Good;
  uint32_t priority = 0;  // higher ones come first
  int32_t count = 1;      // how often it is drawn: a buff's level
  int32_t accumCount = 0;
  int32_t remainingCount = 0;
  std::string name = {};
};

class ConditionIcon {
 public:
  // Adds or replaces it, so a condition from before the binding appears with its next change.
  void Set(const ConditionIconData& data);
  void Remove(ConditionDichotomy dichotomy, uint32_t id);

  // Good ones first, then by priority; each `count` times.
  std::vector<ConditionIconData> IconDatas() const;
  rx::Observable<rx::Unit> ObserveChanged() const { return changed; }
  rx::Observable<ConditionIconData> ObservePopup() const { return popups; }  // each that begins or changes

 private:
  std::vector<ConditionIconData> icons;
  rx::Subject<rx::Unit> changed;
  rx::Subject<ConditionIconData> popups;
};

}  // namespace battle
