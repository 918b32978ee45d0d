#include "engine/device/services.h"
#include "features/social/lobby/field_lobby_scene.h"
#include "features/social/lobby/raids/raid_interactor.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "gallery/faces.h"
#include "gallery/gallery.h"
#include "proto/player.pb.h"
#include "scene/navigation/transition.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/party/party_services.h"

namespace {

// Creates a party of three, because the lobby closes without a party. It is private, as bots join others by themselves.
void GatherFor(Gallery& gallery, uint32_t stageId) {
  gallery.world.WakeBots();
  gallery.Open("dungeon_top");
  auto& party = social::party::GrpcManager::Instance().Party();
  const auto created =
      party.ConnectAndCreateRoomAsync(social::party::RoomProperty::With(LumoParty::RoomVisibility::Private));
  gallery.player.WaitUntil([&] { return created.IsDone(); });
  party.InviteAsync({sample::kEdda, sample::kJuno}).Forget();
  gallery.player.WaitUntil([&] { return party.PlayerCount() == 3; });
  const auto raidId = social::RaidInteractor::AvailableRaidId(stageId, 0);
  gallery.player.WaitUntil([&] { return raidId.IsDone(); });
  party.CurrentRoom()->SetRaidId(raidId.Get());
  party.CurrentRoom()->SetStageId(stageId);
  party.UpdateRoomPropertyAsync().Forget();
  scene::Transition::Jump("field_lobby");
  gallery.player.Settle();
  gallery.player.Wait(3);
}

const gallery::WayToScene lobby("field_lobby", [](Gallery& gallery) { GatherFor(gallery, sample::kFirstBattle); });

}  // namespace

TEST_F(Gallery, LobbyAtARaid) {
  GatherFor(*this, sample::kRaidStage);
  Look();
  Press("rescueRequest");
  Look("Help");
}

TEST_F(Gallery, LobbyInTheGuildContest) {
  JoinGuild(0);
  support::SetTimeOfDay(world, {11, 0, 0});
  GatherFor(*this, 3180201);
  Look();
  Press("dungeonSelect");
  Look("Stages");
}

TEST_F(Gallery, LobbyShowsEachFaceAndNameOfEight) {
  Open();
  for (const auto& root : engine::SceneWorld::Current().roots) {
    if (root->Name() == "stage") root->SetActive(false);  // the backdrop would hide the 3D scene
  }
  auto& lobby = engine::Build<social::FieldLobbyScene>();
  const auto started = lobby.StartSceneAsync();
  player.WaitUntil([&] { return started.IsDone(); }, "the lobby");
  std::vector<social::LobbyMember> members;
  for (const uint64_t id : {sample::kMira, sample::kThessaly, sample::kTamsin, sample::kGarrick, sample::kNoor,
                            sample::kEdda, sample::kJuno, sample::kFenwick})
    members.push_back({.id = id, .isOnline = true, .isInLobby = true, .isReady = true});
  lobby.Show(members);
  player.WaitUntil([&] { return gallery::Figures().size() == members.size(); }, "the members");
  for (const engine::ScreenSize display : {engine::ScreenSize{2400, 1080}, {1024, 768}, {1280, 720}}) {
    engine::AppServices().screen.SetDisplay(display);
    player.Wait(1);
    std::vector<engine::Rect> plates;
    for (const auto* const plate : lobby.Object().GetAllInChildren<home::FieldPlayerInfoView>()) {
      plates.push_back(gallery::RectOf(engine::Part<engine::SceneObject>(*plate, "frame")));
      for (const engine::Rect& other : std::span(plates).first(plates.size() - 1))
        EXPECT_FALSE(other.Contains(plates.back().Center())) << display.width << ": a name is covered";
    }
    gallery::ExpectFacesInView(plates, std::to_string(display.width));
  }
  Look();
}
