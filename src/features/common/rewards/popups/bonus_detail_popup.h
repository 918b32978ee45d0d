// The card that describes a reward beside its icon. A random or choice box lists its contents in a dialog instead.

#pragma once

#include "engine/rx/disposable.h"
#include "features/common/rewards/rules/bonus.h"

namespace engine {
class RectTransform;
}

namespace common {

struct BonusDetailPopup {
  // The popup closes when the result is disposed.
  static rx::Disposable Create(engine::RectTransform& target, const Bonus& bonus, bool isShowQuantity = false,
                               bool isShowRandomDetail = true);
  static bool CheckRandomBox(const Bonus& bonus);  // whether its contents can be listed
};

}  // namespace common
