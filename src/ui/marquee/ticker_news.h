#pragma once

#include <memory>

#include "engine/rx/observable.h"

namespace LumoNotify {
class NotifyEvent;
}

namespace ui {

// Lets the news about other players run across the top of the screen, if the player wants to see them.
rx::Disposable ShowTickerNews(const rx::Observable<std::shared_ptr<const LumoNotify::NotifyEvent>>& notices);

}  // namespace ui
