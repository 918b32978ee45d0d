// For screens that show what other players change meanwhile. They ask the server again after each notice, whenever it
// has refused the player something, which mostly means that another was faster, and every 30 seconds:
//
//   subscriptions << ui::FollowOthers([this] { return Load(net::RequestOption::InBackground); });
//
// The player's own guild is followed for all of its screens: guild::ObserveOwnGuild().

#pragma once

#include <functional>

#include "engine/rx/observable.h"
#include "engine/task/task.h"

namespace ui {

// The requests belong into the background. One reload runs at a time, since its end may show an effect; what happens
// meanwhile is asked for once more.
rx::Disposable FollowOthers(std::function<engine::Task<>()> reload);
// The same after other events than those of other players.
rx::Disposable ReloadAfter(const rx::Observable<rx::Unit>& events, std::function<engine::Task<>()> reload);
rx::Observable<rx::Unit> ObserveOthers();  // the events after which FollowOthers() asks again
// For what the stored data tells, such as earnings, likes and the player's role in a guild.
engine::Task<> UpdateStoredData();

}  // namespace ui
