// The server's announcement while it holds, and null otherwise: at once, and then each change.

#pragma once

#include "ui/messages/notify_listener.h"

namespace social {

rx::Observable<ui::NotifyListener::AnnouncePtr> ObserveRunningAnnounce();

}  // namespace social
