#include "engine/ui/widget.h"

#include "engine/ui/rect_transform.h"

namespace engine {

RectTransform& Widget::Rectangle() const { return RectTransform::Of(Object()); }

void Widget::Attached(bool isCopy) {
  if (!isCopy) RectTransform::Of(Object());
}

}  // namespace engine
