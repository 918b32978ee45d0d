#include "features/social/lobby/party_chat_balloon_view.h"
#include "features/social/lobby/relief_point_dialog.h"
#include "features/social/lobby/relief_send_dialog.h"
#include "gallery/gallery.h"

TEST_F(Gallery, LobbyBalloonAndRelief) {
  auto& balloon = Show<social::PartyChatBalloonView>(R"({ "@at": "UpperLeft", "@margin": "large" })");
  balloon.EnqueueMessage("Ready when you are. Mind the golem's second swing!");
  player.Wait(0.3);
  bool isSent = false;
  social::OpenReliefSendDialog(8, "Tam", [&] { isSent = true; });
  Look();
  Press("positiveButton");
  EXPECT_TRUE(isSent);
}

TEST_F(Gallery, ReliefPoints) {
  Open();
  social::ReliefPointDialogView::Open().Forget();
  player.Settle();
  Press("buttonOk");
  Look();
}
