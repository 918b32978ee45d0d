// Copies the size of another rectangle, within limits.

#pragma once

#include "engine/ui/rect_transform.h"

namespace ui {

class ContentSizeFollow : public engine::Component {
 public:
  enum class FitMode { None, Horizontal, Vertical, Both };

 private:
  void Enabled() override;
  void Update() override { Follow(); }
  void Follow();

  engine::Ref<engine::RectTransform> content{this, "content", engine::Optional};
  engine::Setting<FitMode> fitMode{this, "fitMode", FitMode::Both};
  // The limits apply after the offset: content of 100 with offset 20 and a maximum of 110 gives
  // 110.
  engine::Setting<glm::vec2> minSize{this, "minSize", {0, 0}}, maxSize{this, "maxSize", engine::kReferenceResolution};
  engine::Setting<glm::vec2> offset{this, "offset", {0, 0}};
  // Holds the content's size before offset and limits, so changing those settings alone doesn't
  // trigger an update.
  glm::vec2 lastContentSize{0};
};

}  // namespace ui
