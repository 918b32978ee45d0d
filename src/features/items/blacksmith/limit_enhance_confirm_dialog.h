// The confirmation of a try that the server may repeat: until it succeeds, or until the next one is certain. What can't
// fail is never repeated.

#pragma once

#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "ui/confirmations/ask_for_price.h"

namespace items {

struct RepeatChoice {
  bool untilSuccess = false, untilDefinite = false;

  bool Repeats() const { return untilSuccess || untilDefinite; }
};

class LimitEnhanceConfirmDialogView : public ui::ConfirmCurrencyDialogView {
 public:
  // Switches both toggles off, and keeps `choice` in step with them until the result is disposed.
  rx::Disposable Setup(uint32_t successPercent, float pityRate, std::shared_ptr<RepeatChoice> choice);

 private:
  engine::Ref<engine::Toggle> untilSuccessToggle{this, "untilSuccessToggle"};
  engine::Ref<engine::Toggle> untilDefiniteToggle{this, "untilDefiniteToggle"};
  engine::Ref<engine::SceneObject> untilSuccessRoot{this, "untilSuccessRoot"};
  engine::Ref<engine::SceneObject> untilDefiniteRoot{this, "untilDefiniteRoot"};
  engine::Ref<engine::Text> noteText{this, "noteText"};
};

// None when the player cancels or can't pay.
engine::Task<std::optional<RepeatChoice>> OpenLimitEnhanceConfirmDialog(ui::PriceQuestion question,
                                                                        uint32_t successPercent, float pityRate);

}  // namespace items
