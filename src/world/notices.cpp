#include "world/notices.h"

#include <nlohmann/json.hpp>

#include "proto/stored_data.pb.h"
#include "streaming/notify.pb.h"

namespace world {

namespace {

void Tell(Request& request, uint64_t listener, const nlohmann::json& notice) {
  LumoNotify::NotifyEvent event;
  event.set_generic(notice.dump());
  request.Notify(listener, event);
}

}  // namespace

void TellOf(Request& request, proto::PushNotificationGenericType::Enum deed, uint64_t doer, uint64_t listener) {
  Tell(request, listener,
       {{"type", static_cast<int>(deed)},
        {"view", {request.DataOf(doer).player().nickname()}},
        {"extra", {{"target_player_id", doer}}}});
}

void TellOf(Request& request, proto::PushNotificationGenericType::Enum deed, const std::string& name, uint64_t listener,
            uint32_t id) {
  Tell(request, listener, {{"type", static_cast<int>(deed)}, {"view", {name}}, {"extra", {{"id", id}}}});
}

void TellOfGuildDungeon(Request& request, proto::PushNotificationGenericType::Enum deed, uint32_t dungeonId,
                        uint64_t listener) {
  Tell(request, listener, {{"type", static_cast<int>(deed)}, {"extra", {{"guild_dungeon_id", dungeonId}}}});
}

}  // namespace world
