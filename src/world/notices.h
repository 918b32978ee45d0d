// Tells a player what another has done: "Mira wants to be your friend." Players whose client doesn't run, or who have
// turned such notices off, get none.

#pragma once

#include "proto/enum_system.pb.h"
#include "world/request.h"

namespace world {

// The notice is sent once the request has succeeded.
void TellOf(Request& request, proto::PushNotificationGenericType::Enum deed, uint64_t doer, uint64_t listener);
// A notice about something with a name, such as a guild. `id` is a level or a mission's id, which some kinds show.
void TellOf(Request& request, proto::PushNotificationGenericType::Enum deed, const std::string& name, uint64_t listener,
            uint32_t id = 0);
void TellOfGuildDungeon(Request& request, proto::PushNotificationGenericType::Enum deed, uint32_t dungeonId,
                        uint64_t listener);

}  // namespace world
