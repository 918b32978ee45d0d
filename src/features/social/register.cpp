/*
 * Makes the social screens reachable from the rest of the program. Register stores functions in
 * shared objects for dialogs, surroundings and login, so that their users can open the chat, ask
 * about the party room or prepare the chats through those objects. It also ties scene names to
 * builders of their root behaviours; a builder runs when it is called, not here.
 */
#include "features/social/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/common/feature_dialogs.h"
#include "features/social/chat/chat_window.h"
#include "features/social/chat/outside_posts.h"
#include "features/social/chat/requests/party_chat.h"
#include "features/social/chat/rules/chat_setting.h"
#include "features/social/chat/rules/world_channels.h"
#include "features/social/chat/simple_chat.h"
#include "features/social/friends/friend_root_behaviour.h"
#include "features/social/lobby/screen/field_lobby_root_behaviour.h"
#include "features/social/mercenaries/dispatch_corps_root_behaviour.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "features/social/rankings/ranking_root_behaviour.h"
#include "features/social/titles/player_title_scene_root.h"
#include "net/auth/player_login.h"
#include "scene/navigation/scene_table.h"
#include "scene/surroundings.h"

namespace social {

void Register() {
  common::FeatureDialogs::Instance().openChat = ChatWindow::Open;
  common::FeatureDialogs::Instance().openOwnProfile = PlayerProfileDialogLauncher::LaunchOwn;
  scene::Surroundings::Instance().isInPartyRoom = party::GrpcManager::IsInRoom;
  scene::Surroundings::Instance().isInPartyRoomOrMatching = party::GrpcManager::IsInRoomOrMatching;
  engine::Scenes::Register("friend", [] { engine::Build<FriendRootBehaviour>(); });
  engine::Scenes::Register("field_lobby", [] { engine::Build<FieldLobbyRootBehaviour>(); });
  // Both names get the class LobbyScene, though a builder is registered here for "field_lobby"
  // alone.
  for (const auto* const name : {"field_lobby", "field_lobby_hero"}) scene::Data::SetClass<LobbyScene>(name);
  engine::RegisterComponents<SimpleChat>();
  // The lambda reads the setting at each call, so a later change applies without another
  // registration.
  net::LoginServices::Instance().chat = {
      .worldChannel = WorldChannelSelector::ChooseAtLogin,
      .excludesWorldFromFeed = [] { return ChatSetting::Instance().simpleChatExcludeWorldCategory; }};
  // Register merely stores these calls; they run when prepareChats is invoked.
  net::LoginServices::Instance().prepareChats = [] {
    GvgChat::Initialize();
    PartyChat::Initialize();
    ShowPostsOutside();
  };
  engine::Scenes::Register("character_title", [] { engine::Build<PlayerTitleSceneRoot>(); });
  engine::Scenes::Register("dispatch_corps", [] { engine::Build<DispatchCorpsRootBehaviour>(); });
  engine::Scenes::Register("ranking", [] { engine::Build<RankingRootBehaviour>(); });
}

}  // namespace social
