#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "gallery/gallery.h"
#include "proto/player.pb.h"
#include "scene/navigation/transition.h"
#include "world/party/party_services.h"

namespace {

// With a party of three; without one the lobby is left at once.
const gallery::WayToScene lobby("field_lobby", [](Gallery& gallery) {
  gallery.world.Parties().Welcome(gallery.world.Shared().Get<proto::PlayerSummaryList>());
  gallery.Open("dungeon_top");
  auto& party = social::party::GrpcManager::Instance().Party();
  const auto created = party.ConnectAndCreateRoomAsync();
  gallery.player.WaitUntil([&] { return created.IsDone(); });
  party.InviteAsync({59104, 59108}).Forget();
  gallery.player.WaitUntil([&] { return party.PlayerCount() == 3; });
  party.CurrentRoom()->SetStageId(111002);
  party.UpdateRoomPropertyAsync().Forget();
  scene::Transition::Jump("field_lobby");
  gallery.player.Settle();
  gallery.player.Wait(3);
});

}  // namespace
