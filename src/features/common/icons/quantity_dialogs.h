// The questions for ui::SelectItemQuantity and ui::SelectRuneQuantity, with the full icon of what they are about:
//
//   ui::SelectItemQuantity(common::ItemQuantityQuestion(item, held, max), [=](uint32_t count) { … });

#pragma once

#include "ui/quantities/quantity_dialog.h"

namespace items {
class LightweightRune;
}
namespace pmaster {
class Item;
}

namespace common {

ui::QuantityQuestion ItemQuantityQuestion(const pmaster::Item& item, uint32_t held, uint32_t max);
ui::QuantityQuestion RuneQuantityQuestion(const items::LightweightRune& rune, uint32_t max);

}  // namespace common
