// What a request does to the screen while it runs, and whether its failure reaches the caller.

#pragma once

#include "app/busy/connect_indicator.h"
#include "app/busy/shared_interactable_mask.h"

namespace net {

struct RequestOption {
  app::InteractableMask mask = app::InteractableMask::Network;
  app::ConnectIndicatorMask indicatorMask = app::ConnectIndicatorMask::Connecting;
  bool isThrowOnError = false;
  // Sent by the client itself: beside the queue, and a failure is a line in the log and never a dialog.
  bool isInBackground = false;
  // Sends such a request again every few seconds while there is no connection, so only what may arrive twice.
  bool isPersistent = false;

  static const RequestOption Std;           // locks input and shows that the client is connecting
  static const RequestOption ThrowOnError;  // the same, for callers who have an answer to failures
  static const RequestOption Quiet;         // locks input only
  static const RequestOption None;
  static const RequestOption InBackground;   // in the background, without lock or sign
  static const RequestOption UntilAnswered;  // the same, and persistent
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
