// Options of a request: what it blocks on the screen, and whether its caller receives failures.

#pragma once

#include "app/busy/connect_indicator.h"
#include "app/busy/shared_interactable_mask.h"

namespace net {

struct RequestOption {
  app::InteractableMask mask = app::InteractableMask::Network;
  app::ConnectIndicatorMask indicatorMask = app::ConnectIndicatorMask::Connecting;
  bool isThrowOnError = false;
  // For requests that the client sends by itself: not queued, and failures are logged instead of shown.
  bool isInBackground = false;
  // Repeats the request every few seconds while there is no connection. Use it only if the request may arrive twice.
  bool isPersistent = false;

  static const RequestOption Std;           // locks input and shows the "connecting" sign
  static const RequestOption ThrowOnError;  // like Std, and the caller receives failures
  static const RequestOption Quiet;         // locks input without the sign
  static const RequestOption None;
  static const RequestOption InBackground;   // in the background, without lock and sign
  static const RequestOption UntilAnswered;  // like InBackground, and persistent
};

inline constexpr RequestOption RequestOption::Std{};
inline constexpr RequestOption RequestOption::ThrowOnError{.isThrowOnError = true};
inline constexpr RequestOption RequestOption::Quiet{.indicatorMask = app::ConnectIndicatorMask::None};
inline constexpr RequestOption RequestOption::None{app::InteractableMask::None, app::ConnectIndicatorMask::None};
inline constexpr RequestOption RequestOption::InBackground{
    .mask = app::InteractableMask::None, .indicatorMask = app::ConnectIndicatorMask::None, .isInBackground = true};
inline constexpr RequestOption RequestOption::UntilAnswered{.mask = app::InteractableMask::None,
                                                            .indicatorMask = app::ConnectIndicatorMask::None,
                                                            .isInBackground = true,
                                                            .isPersistent = true};

}  // namespace net
