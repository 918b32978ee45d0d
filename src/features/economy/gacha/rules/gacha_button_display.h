// The state of each draw button of a gacha.

#pragma once

#include "features/economy/gacha/rules/gacha_model.h"

namespace economy {

struct GachaBalloonInfo {
  enum class BalloonColor { Orange, Red, Rainbow };

  BalloonColor color;
  std::string message;
  bool operator==(const GachaBalloonInfo&) const = default;
};

struct GachaButtonState {
  GachaPaymentType paymentType;
  uint32_t iconId = 0;                           // the picture of the ticket
  uint32_t num = 1;                              // draws
  uint32_t price = 0;                            // 0: free
  std::optional<Advertisement> advertisement{};  // its view count is shown instead of the price
  uint32_t currentStep = 0, maxStep = 0;
  bool hasBadge = false;
  bool isInteractable = true;
  std::vector<GachaBalloonInfo> balloons{};
};

// Each function returns none for a button that the gacha doesn't have.
struct GachaButtonDisplay {
  static std::optional<GachaButtonState> SinglePaid(const GachaModel& gacha);
  // Also marks the badge of the video's offer as seen.
  static std::optional<GachaButtonState> SingleAd(const GachaModel& gacha);
  static std::optional<GachaButtonState> Single(const GachaModel& gacha);
  static std::optional<GachaButtonState> Lump(const GachaModel& gacha);
  // The button that repeats a draw of this mode.
  static std::optional<GachaButtonState> Again(const GachaModel& gacha, GachaDrawMode mode);
};

}  // namespace economy
