/*
 * Builds notices as JSON and sends each to one listener as a generic event. The public functions
 * only differ in what they put under `view` and `extra`; all of them end in Tell, which asks the
 * listener's settings and then hands the event to the request.
 */
#include "world/notices.h"

#include <nlohmann/json.hpp>

#include "proto/stored_data.pb.h"
#include "puser/player.pb.h"
#include "streaming/notify.pb.h"

namespace world {

namespace {

using NoticeType = proto::PushNotificationGenericType;

// Returns whether the listener's settings allow a notice. Kinds that aren't listed are always sent, since they change
// the listener's own record, and the client must react: after an expulsion it goes home.
bool IsWanted(const puser::Setting& setting, NoticeType::Enum deed) {
  switch (deed) {
    case NoticeType::FriendRequest:
    case NoticeType::FriendRequestApproval:
      return setting.push_friend_request();
    case NoticeType::GuildAddRequest:
    case NoticeType::GuildNewMember:
    case NoticeType::GuildMemberRemove:
      return setting.push_guild_member();
    case NoticeType::GuildMaster:
    case NoticeType::GuildSubMaster:
      return setting.push_guild_role_change();
    case NoticeType::GuildDungeonOpen:
    case NoticeType::GuildDungeonReset:
      return setting.push_guild_dungeon();
    case NoticeType::GuildAchievementComplete:
    case NoticeType::GuildLevelUp:
    case NoticeType::GuildTrainingComplete:
    case NoticeType::GuildWarehousePresent:
      return setting.push_guild_achievement();
    default:
      return true;
  }
}

void Tell(Request& request, uint64_t listener, const nlohmann::json& notice) {
  // A notice about the listener is sent whatever the settings say. Notices without a
  // `target_player_id` read as 0 here, so the settings decide. Both `extra` and `type` must be
  // present, since `at` throws without them.
  const bool isAboutListener = notice.at("extra").value("target_player_id", uint64_t{0}) == listener;
  const auto deed = static_cast<NoticeType::Enum>(notice.at("type").get<int>());
  if (!isAboutListener && !IsWanted(request.DataOf(listener).setting(), deed)) return;
  LumoNotify::NotifyEvent event;
  event.set_generic(notice.dump());
  request.Notify(listener, event);
}

}  // namespace

// The doer's id goes out as `target_player_id`, so Tell skips the settings if the doer is also the
// listener. The inner braces make `view` a list with one name.
void TellOf(Request& request, NoticeType::Enum deed, uint64_t doer, uint64_t listener) {
  Tell(request, listener,
       {{"type", static_cast<int>(deed)},
        {"view", {request.DataOf(doer).player().nickname()}},
        {"extra", {{"target_player_id", doer}}}});
}

// The number is sent as `id` and not as a player's id, so the settings apply to these notices.
void TellOf(Request& request, NoticeType::Enum deed, const std::string& name, uint64_t listener, uint32_t id) {
  Tell(request, listener, {{"type", static_cast<int>(deed)}, {"view", {name}}, {"extra", {{"id", id}}}});
}

// Has no `view`, as the dungeon's id is all that it sends.
void TellOfGuildDungeon(Request& request, NoticeType::Enum deed, uint32_t dungeonId, uint64_t listener) {
  Tell(request, listener, {{"type", static_cast<int>(deed)}, {"extra", {{"guild_dungeon_id", dungeonId}}}});
}

}  // namespace world
