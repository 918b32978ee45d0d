#include "features/common/icons/awakening_frame_view.h"

#include "engine/ui/theme.h"

namespace common {

void AwakeningFrameView::Setup(uint32_t awakeningLevel) {
  constexpr struct {
    uint32_t fromLevel;
    const char* color;
  } kStages[] = {{1, "rarityR"}, {4, "rarityHr"}, {6, "raritySr"}, {8, "rarityUr"}, {10, "rarityLr"}};

  Object().SetActive(awakeningLevel > 0);
  for (const auto& stage : kStages) {
    if (awakeningLevel >= stage.fromLevel) SetColor(engine::ThemeColor(stage.color));
  }
}

}  // namespace common
