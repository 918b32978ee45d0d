// Emits the server's current announcement, then each change; null if there is none.

#pragma once

#include "ui/messages/notify_listener.h"

namespace social {

rx::Observable<ui::NotifyListener::AnnouncePtr> ObserveRunningAnnounce();

}  // namespace social
