#include "engine/text/format.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/party_menu/party_controller.h"
#include "gallery/gallery.h"
#include "proto/player.pb.h"
#include "scene/back_key_event.h"
#include "support/sample_ids.h"
#include "world/party/party_services.h"

namespace {

TEST_F(Gallery, PartyMenu) {
  world.WakeBots();
  Open();
  common::BadgePolling::Instance().SetState(common::ContentType::ReliefPoint, 1);
  social::PartyController menu;
  menu.Open();
  player.Settle();
  Look("menu");
  Press("searchButton");
  player.Wait(0.5);
  Look("search");
  Press("searchButton");
  const auto goBack = [this] {
    scene::BackKeyEvent::Press();
    player.Settle();
  };
  const auto pressRow = [this](const char* list, int row) {
    Press(engine::Format("{0}/scrollView/scrollRect/viewport/content/Cell{1}/button", list, row));
    player.Wait(0.3);
  };
  pressRow("contentsView", 1);
  pressRow("contentsView", 2);
  pressRow("storyView", 0);
  pressRow("storyView", 1);
  Look("stages");
  pressRow("contentsView", 5);
  pressRow("dungeonView", 0);
  pressRow("dungeonView", 2);
  Look("stages_for_two");
  pressRow("contentsView", 6);
  Look("stages_with_hours");
  goBack();

  goBack();
  menu.Open();
  player.Settle();
  Press("createPrivateButton");  // bots join others by themselves
  player.Wait(1);
  auto& party = social::party::GrpcManager::Instance().Party();
  party.InviteAsync({sample::kEdda, sample::kJuno}).Forget();
  player.WaitUntil([&] { return party.PlayerCount() == 3; });
  Look("party");
  Press("visibilitySettingButton");
  Look("visibility");
  goBack();
  Press("changeLeaderButton");
  Look("leader");
  goBack();
  Press("Invite/buttonTab");
  player.Wait(0.5);
  Look("invite");
  Press("participationCondition");
  Look("conditions");
  goBack();
  Press("Automatic/buttonTab");
  Look("matching");
  party.ChangeLeaderAsync(sample::kEdda).Forget();
  player.WaitUntil([&] { return !party.IsLeader(); });
  Press("Invite/buttonTab");
  Look("invite_as_member");
}

}  // namespace
