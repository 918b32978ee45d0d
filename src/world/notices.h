// What one person's deed tells another, if their client runs and their settings allow it: "Mira wants to be your
// friend."

#pragma once

#include "proto/enum_system.pb.h"
#include "world/request.h"

namespace world {

// Once the request has been accepted.
void TellOf(Request& request, proto::PushNotificationGenericType::Enum deed, uint64_t doer, uint64_t listener);
// The same about something with a name, such as a guild. Some kinds need a number, too: a level or a mission's id.
void TellOf(Request& request, proto::PushNotificationGenericType::Enum deed, const std::string& name, uint64_t listener,
            uint32_t id = 0);
void TellOfGuildDungeon(Request& request, proto::PushNotificationGenericType::Enum deed, uint32_t dungeonId,
                        uint64_t listener);

}  // namespace world
