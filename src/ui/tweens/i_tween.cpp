/*
 * Supplies the one stateless FakeTween that callers share.
 */
#include "ui/tweens/i_tween.h"

namespace ui {

const ITweenPtr& FakeTween::Instance() {
  // Uses new, as make_shared cannot reach the private constructor.
  static const ITweenPtr instance(new FakeTween);
  return instance;
}

}  // namespace ui
