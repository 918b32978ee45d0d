// Sends the client a notice, as the server does by itself:
//
//   support::HearNotice(proto::PushNotificationGenericType::GuildNewMember, "Fenwick");

#pragma once

#include <nlohmann/json.hpp>
#include <string>

#include "proto/enum_system.pb.h"
#include "streaming/notify.pb.h"
#include "ui/messages/notify_listener.h"

namespace support {

inline void HearNotice(proto::PushNotificationGenericType::Enum type, const std::string& name) {
  LumoNotify::NotifyEvent event;
  event.set_generic(nlohmann::json{{"type", static_cast<int>(type)}, {"view", {name}}}.dump());
  ui::NotifyListener::Instance().OnNext(event);
}

}  // namespace support
