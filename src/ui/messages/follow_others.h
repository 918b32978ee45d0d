// For screens with data that other players change. They are reloaded after each notification, every 30 seconds, and
// whenever the server refuses a request, as that often means that another player was faster:
//
//   subscriptions << ui::FollowOthers([this] { return Load(net::RequestOption::InBackground); });
//
// The player's own guild is followed for all of its screens: guild::ObserveOwnGuild().

#pragma once

#include <functional>

#include "engine/rx/observable.h"
#include "engine/task/task.h"

namespace ui {

// `reload` should send background requests. Only one reload runs at a time, as it may end with an animation; events
// during it cause one more.
rx::Disposable FollowOthers(std::function<engine::Task<>()> reload);
// Reloads after other events.
rx::Disposable ReloadAfter(const rx::Observable<rx::Unit>& events, std::function<engine::Task<>()> reload);
rx::Observable<rx::Unit> ObserveOthers();  // the events that cause a reload in FollowOthers()
// Updates the stored data, such as earnings, likes and the player's role in a guild.
engine::Task<> UpdateStoredData();

}  // namespace ui
