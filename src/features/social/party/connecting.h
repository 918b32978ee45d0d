// Shows the connection indicator and locks the input while the party service answers.

#pragma once

#include "app/busy/connect_indicator.h"
#include "app/busy/shared_interactable_mask.h"
#include "engine/task/task.h"

namespace social {

template <class T>
engine::Task<T> Connecting(engine::Task<T> request) {
  const auto sign = app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::PartyConnection);
  const auto lock = app::LockInput(app::InteractableMask::Network);
  co_return co_await request;
}

}  // namespace social
