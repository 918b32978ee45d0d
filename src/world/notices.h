// What one person's deed tells another, if their client runs: "Mira wants to be your friend."

#pragma once

#include "proto/enum_system.pb.h"
#include "world/request.h"

namespace world {

// Once the request has been accepted.
void TellOf(Request& request, proto::PushNotificationGenericType::Enum deed, uint64_t doer, uint64_t listener);
// The same about something with a name, such as a guild.
void TellOf(Request& request, proto::PushNotificationGenericType::Enum deed, const std::string& name,
            uint64_t listener);
void TellOfGuildDungeon(Request& request, proto::PushNotificationGenericType::Enum deed, uint32_t dungeonId,
                        uint64_t listener);

}  // namespace world
