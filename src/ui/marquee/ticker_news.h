#pragma once

#include <memory>

#include "engine/rx/observable.h"

namespace LumoNotify {
class NotifyEvent;
}

namespace ui {

// Shows news about other players at the top of the screen, if the player has turned that on.
rx::Disposable ShowTickerNews(const rx::Observable<std::shared_ptr<const LumoNotify::NotifyEvent>>& notices);

}  // namespace ui
