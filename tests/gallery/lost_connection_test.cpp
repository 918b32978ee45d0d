// All requests that the client sends by itself are lost. The player must stay on their screen.

#include <gmock/gmock.h>

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scenes.h"
#include "engine/task/workers.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "gallery/gallery.h"
#include "proto/stored_data.pb.h"
#include "support/expected_error.h"
#include "support/notice.h"
#include "support/sample_ids.h"

namespace gallery {
namespace {

struct LostConnection : EveryScene {
  // Seconds to wait: for a scene's regular requests, or for the missions, which are requested after five seconds
  // everywhere.
  static double SecondsIn(const std::string& scene) {
    const std::map<std::string, double> polling = {
        {"guild_joined_top", 35}, {"gvg_training", 20}, {"field_lobby", 15}, {"gve_top", 101}};
    const auto found = polling.find(scene);
    return found == polling.end() ? 6 : found->second;
  }

  void LoseEveryRequest() {
    world.Server().Tamper([](const loopback::HttpCall&, loopback::HttpAnswer& answer) { answer.hangsUp = true; });
  }

  static void HearEveryNotice() {
    const auto& types = *proto::PushNotificationGenericType::Enum_descriptor();
    for (int i = 0; i < types.value_count(); ++i)
      support::HearNotice(static_cast<proto::PushNotificationGenericType::Enum>(types.value(i)->number()), "Fenwick");
  }

  static void ProgressMissions() {
    auto& stored = app::StoredContext::Instance();
    const auto progress = std::make_shared<proto::StoredData>();
    progress->set_generation(stored.Generation());
    progress->mutable_condition_progress();
    stored.Merge(app::StoredContext::Delta(progress));
  }

  // If the player leads a party, a member leaves and comes back, unless somebody else has taken the place.
  void ChangeParty() {
    auto& party = social::party::CurrentParty::Get();
    if (!party.IsInRoom()) return;
    constexpr uint64_t kMember = sample::kEdda;
    const auto isThere = [&] { return party.CurrentRoom()->FindPlayer(kMember) != nullptr; };
    party.KickRoomAsync(kMember).Forget();
    player.WaitUntil([&] { return !isThere(); });
    party.InviteAsync({kMember}).Forget();
    player.WaitUntil([&] { return isThere() || party.CurrentRoom()->IsMax(); });
  }
};

TEST_P(LostConnection, LeavesThePlayerWhereTheyAre) {
  const support::ExpectedError lost("", support::ExpectedError::May);
  GoToScene();
  // The members on a guild's square come one after another. They are downloaded, and decoded by workers.
  for (int i = 0; i < 10; ++i) {
    player.Wait(0.5);
    player.Settle();
    engine::WaitForWorkers();
  }
  const auto scene = engine::Scenes::Active();
  LoseEveryRequest();
  HearEveryNotice();
  ProgressMissions();
  ChangeParty();
  player.Wait(SecondsIn(scene));
  EXPECT_EQ(engine::Scenes::Active(), scene);
  const std::string backToTitle = app::Term("ServerError/ButtonBackToTitle");
  EXPECT_THAT(journey::VisibleTexts(), testing::Not(testing::Contains(backToTitle)));
}

// The hero's lobby is left out: it is the usual lobby, which closes without a party.
std::vector<std::string> ScenesToStayIn() {
  auto scenes = BuiltScenes();
  std::erase(scenes, "field_lobby_hero");
  return scenes;
}

INSTANTIATE_TEST_SUITE_P(Gallery, LostConnection, testing::ValuesIn(ScenesToStayIn()),
                         [](const auto& info) { return info.param; });

}  // namespace
}  // namespace gallery
