/*
 * Resizes its own rectangle when the content's size changes, and skips the work otherwise.
 */
#include "ui/followers/content_size_follow.h"

namespace ui {

void ContentSizeFollow::Enabled() {
  // Forgetting the last size makes Follow apply the content's size again, unless that is zero.
  lastContentSize = {0, 0};
  Follow();
}

void ContentSizeFollow::Follow() {
  if (!content || glm::distance(content->Size(), lastContentSize) < 1e-5f) return;
  const glm::vec2 size = glm::clamp(content->Size() + offset.Get(), minSize.Get(), maxSize.Get());
  engine::RectTransform& self = engine::RectTransform::Of(Object());
  if (fitMode == FitMode::Horizontal || fitMode == FitMode::Both) self.SetWidth(size.x);
  if (fitMode == FitMode::Vertical || fitMode == FitMode::Both) self.SetHeight(size.y);
  lastContentSize = content->Size();
}

}  // namespace ui
