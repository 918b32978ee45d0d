#include "features/social/chat/chat_window.h"
#include "features/social/chat/requests/chat_submit_utility.h"
#include "features/social/chat/simple_chat.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "gallery/gallery.h"
#include "proto/common.pb.h"
#include "proto/stored_data.pb.h"
#include "scene/back_key_event.h"
#include "streaming/notify.pb.h"
#include "ui/messages/notify_listener.h"

namespace {

struct ChatGallery {
  static void GoBack(Gallery& gallery) {
    scene::BackKeyEvent::Press();
    gallery.player.Settle();
  }
  static void Select(Gallery& gallery, const char* tab) {
    gallery.Press(std::string(tab) + "/buttonTab");
    gallery.player.Settle();
  }
};

TEST_F(Gallery, ChatWindow) {
  Open();
  social::ChatWindow::Open();
  player.Settle();
  Look("world");
  ChatGallery::Select(*this, "World");
  Press("recruit/clickListener");
  auto& party = social::party::GrpcManager::Instance().Party();
  party.ConnectAndCreateRoomAsync().Forget();
  player.WaitUntil([&] { return party.IsInRoom(); });
  using social::ChatSubmitUtility;
  ChatSubmitUtility::SubmitCurrentWorldChat(ChatSubmitUtility::CreateRecruitChatBody("Who comes along?")).Forget();
  player.Wait(1);
  Look("parties");
  player.Touch("phrasesToggle");
  Look("phrases");
  player.Touch("phrasesToggle");
  Press("channelButton");
  player.Settle();
  Look("channels");
  ChatGallery::GoBack(*this);
  ChatGallery::Select(*this, "Direct");
  Look("direct");
  Press("channelButton");
  player.Settle();
  Look("partners");
  Press("selectButton");
  player.Settle();
  Look("conversation");
}

TEST_F(Gallery, ChatWithALongBoard) {
  JoinGuild();
  auto& board = *world.Player().Get<proto::StoredData>().mutable_guild_info()->mutable_guild_board_announcement();
  board.set_is_guild_announcement(1);
  for (int i = 0; i < 40; ++i) *board.mutable_message() += "Monday\n";
  Open();
  social::ChatWindow::Open();
  player.Settle();
  ChatGallery::Select(*this, "Guild");
  Look();
}

TEST_F(Gallery, ChatSettings) {
  Open();
  social::ChatWindow::Open();
  player.Settle();
  Press("customizeButton");
  Look("window");
  ChatGallery::Select(*this, "Phrases");
  Look("phrases");
  ChatGallery::Select(*this, "Automatic lines");
  Look("lines");
}

TEST_F(Gallery, ChatGroups) {
  Open();
  social::ChatWindow::OpenGroupSelectDialog([](auto&) {});
  player.Settle();
  Look("choose");
  ChatGallery::GoBack(*this);
  social::ChatWindow::Open();
  player.Settle();
  ChatGallery::Select(*this, "Groups");
  Press("channelButton");
  player.Settle();
  Look("invited");
  Press("createButton");
  Look("new");
}

TEST_F(Gallery, ChatInvitation) {
  Open();
  world.Shared().Merge(R"(
    zuzoderaz.ChatGroupList { list { id: 3 uid: 7 name: "Stars" } }
    zuzoderaz.ChatGroupMemberList { list { chat_group_id: 3 uid: 7 } })");
  social::ChatWindow::Open();
  player.Settle();
  ChatGallery::Select(*this, "Groups");
  Press("channelButton");
  player.Settle();
  ChatGallery::Select(*this, "Stars");
  Press("actionButtons.1");
  player.Settle();
  Press("Cell0/selectButton");
  Look("friends");
  Press("inviteTabs/tabContainer/Groups/buttonTab");
  player.Settle();
  Press("Cell0/groupContainer/openButton");
  player.Settle();
  Look("groups");
}

TEST_F(Gallery, ChatFeed) {
  Show<social::SimpleChat>(R"({ "@at": "MiddleCenter", "@width": 480 })");  // as in the guild hall
  player.Wait(1);
  Look();
  LumoNotify::NotifyEvent event;
  *event.mutable_announce() = world.Shared().Get<LumoNotify::Announce>();
  ui::NotifyListener::Instance().OnNext(event);
  player.Wait(1);
  Look("announcement");
}

}  // namespace
