// What a request does to the screen while it runs, and whether its failure reaches the caller.

#pragma once

#include "app/busy/connect_indicator.h"
#include "app/busy/shared_interactable_mask.h"

namespace net {

struct RequestOption {
  app::InteractableMask mask = app::InteractableMask::Network;
  app::ConnectIndicatorMask indicatorMask = app::ConnectIndicatorMask::Connecting;
  bool isThrowOnError = false;

  static const RequestOption Std;           // locks input and shows that the client is connecting
  static const RequestOption ThrowOnError;  // the same, for callers who have an answer to failures
  static const RequestOption Quiet;         // locks input only
  static const RequestOption None;
};

inline constexpr RequestOption RequestOption::Std{};
inline constexpr RequestOption RequestOption::ThrowOnError{.isThrowOnError = true};
inline constexpr RequestOption RequestOption::Quiet{.indicatorMask = app::ConnectIndicatorMask::None};
inline constexpr RequestOption RequestOption::None{app::InteractableMask::None, app::ConnectIndicatorMask::None};

}  // namespace net
