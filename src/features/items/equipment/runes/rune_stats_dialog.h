// Lists a rune's stats at each of its rarities; those above its own are dimmed.

#pragma once

#include <functional>
#include <memory>

namespace pmaster {
class Rune;
}
namespace ui {
class BaseDialog;
}

namespace items {

struct RuneStatsDialog {
  static std::shared_ptr<ui::BaseDialog> Open(const pmaster::Rune& rune, std::function<void()> onClose = {});
};

struct RuneUtil {
  // Tells the player that equipment with runes in it can't be chosen.
  static void OpenAlertEquipmentRune();
};

}  // namespace items
