/*
 * Takes the player from the title into the game without a tap. It reuses the title's authorization
 * and loading, then logs the player in, loads the shared assets and looks for a battle to resume.
 * Only without one does it repair the party connection and finish or enter the tutorial.
 */
#include "features/home/title/shortcut.h"

#include "app/stored_data/player_queries.h"
#include "audio/sound.h"
#include "engine/log.h"
#include "features/home/title/battle_resume_presenter.h"
#include "features/home/title/title_root_behaviour.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "features/story/scenarios/rules/adventure_asset_loader.h"
#include "net/api/player_api.h"
#include "net/auth/player_login.h"
#include "proto/player.pb.h"
#include "scene/args/start_args.h"

namespace home {

engine::Task<> Shortcut::PostAsync(scene::RootBehaviour& root) {
  // The cast to a reference throws if the root isn't the title's.
  co_await dynamic_cast<TitleRootBehaviour&>(root).WaitForAuthAndLoad(*this);
  const auto listed = co_await net::PlayerApi::ListAsync();
  // No player is created here; the client resets instead.
  if (listed->players().empty()) {
    engine::LogWarning("No player has been created.");
    co_return scene::SoftReset::Exec();
  }
  const auto player = net::PlayerLogin::GetLoginPlayer();
  co_await net::PlayerLogin::PlayerLoginAsync(player->id());
  co_await story::AdventureAssetLoader::LoadCommonScenario();
  co_await audio::Sound::Instance().Preload();
  const bool isResumed = co_await BattleResumePresenter::ResumeAsync();
  // The scene is already changing to the battle, so no second transition may follow.
  if (isResumed) co_return;
  co_await social::party::GrpcManager::Instance().Party().RepairAsync();
  if (app::IsTutorialDone(*player)) co_return Done();
  scene::Transition::Next("tutorial_sequence", std::make_shared<scene::TutorialSequenceArg>(player->tutorial_step()));
}

}  // namespace home
