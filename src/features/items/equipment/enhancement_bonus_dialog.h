// The bonus of a deck's enhancement rank for each stat, now and at the next rank.

#pragma once

#include <cstdint>
#include <memory>

namespace ui {
class BaseDialog;
}

namespace items {

struct EnhancementBonusDialog {
  static std::shared_ptr<ui::BaseDialog> Open(uint32_t enhancementRank);
};

}  // namespace items
