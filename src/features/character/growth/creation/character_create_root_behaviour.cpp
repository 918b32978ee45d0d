/*
 * Lets a new player choose a name and a job, registers them and logs in. Creation has two stages,
 * registration and login, and `isRegistered` remembers the first, so that another try after a
 * failed login doesn't register again. Refusals and a cancelled login give the form back to the
 * player, while other failures are reported and lead back to the title.
 */
#include "features/character/growth/creation/character_create_root_behaviour.h"

#include "app/stored_data/player_queries.h"
#include "audio/bgm_helper.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "features/character/growth/rules/nickname.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/story/tutorials/first_play_marquee.h"
#include "features/story/tutorials/tutorial_builder.h"
#include "features/story/tutorials/visibility_handlers.h"
#include "net/api/player_api.h"
#include "net/auth/player_login.h"
#include "net/errors/api_error_code.h"
#include "net/errors/error_handlers.h"
#include "net/errors/request_exceptions.h"
#include "net/web_config.h"
#include "pmaster/job.pb.h"
#include "realtime/service/multiplay_manager.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"

namespace character {
namespace {

constexpr uint32_t kFirstPlayScenario = 350000001;

void PlayIntroduction(scene::Scene& scene) {
  // The handler is shared with the action that follows the adventure, which disposes it there.
  const auto backKey = story::TutorialBackKeyHandler::Handle(scene.Subscriptions());
  scene.Subscriptions() << story::TutorialBuilder()
                               .AddVisibilityHandlers({backKey})
                               .WithAdventure(kFirstPlayScenario)
                               .StartAdventure("Account")
                               .FromAction([backKey] { backKey->Dispose(); })
                               .SetDisposeAtPlayEnd(true)
                               .BuildOnWindow();
}

}  // namespace

engine::Task<> CharacterCreateRootBehaviour::StartAsync(scene::Scene& scene) {
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("CharacterSelect/CharacterCreate"), .showsMainMenu = false});
  header->Currencies().Object().SetActive(false);
  header->BackButton().SetBackButtonEvent(
      [] { ui::OpenOkCancel(app::Term("Dialog/MesageBackToTitle"), [] { scene::SoftReset::Exec(); }); });
  audio::BgmHelper::PlayGuild();

  const auto player = app::InitPlayer(app::StoredContext::Instance());
  // The id of this player is needed for both requests, so the scene can't start without one.
  if (!player) throw engine::InvalidOperation("Character create argument is empty");
  playerId = player->id();
  characterCreateView->Setup();
  RunOn(characterCreateView->ObserveCreateClicked(), [this] { return Create(); });
  PlayIntroduction(scene);
  return engine::Finished();
}

engine::Task<> CharacterCreateRootBehaviour::Create() {
  CharacterCreateView& view = *characterCreateView;
  // After a successful registration the name and the job are settled, so a retry skips the check
  // and the question and goes straight to the login.
  if (!isRegistered) {
    if (const auto refusal = NicknameRefusal(view.Nickname())) co_return co_await ui::Inform(*refusal, app::Term("OK"));
    if (!co_await CharacterCreateConfirmationDialogView::Ask(view.Job(), view.Nickname())) co_return;
  }
  view.SetInteractive(false);
  // Gives the form back on every way out that doesn't move the guard away. The reference is weak
  // because the view may be gone by then.
  rx::Guard enabling([weak = engine::Weak(view)] {
    if (weak) weak->SetInteractive(true);
  });
  // A coroutine can't await inside a catch block, so the exception is kept and reported after it.
  std::exception_ptr problem;
  try {
    co_await CreatePlayer();
    // Moving the guard here keeps the form disabled after success instead of enabling it at the
    // end of this method.
    subscriptions << std::move(enabling);  // the scene is being left
  } catch (const net::ProtoRequestException& refusal) {
    // The dialog has told the player already. A name that is taken isn't worth a warning.
    if (net::ApiErrorCode::Get(*refusal.error) != net::ApiErrorCode::PlayerNickNameDupe)
      engine::LogWarning(refusal.what());
  } catch (const engine::Cancelled&) {
    // The player cancelled the login.
  } catch (...) {
    problem = std::current_exception();
  }
  if (!problem) co_return;
  // The server may have created the player although the request failed. The title asks for the list of players.
  co_await net::ReportFailure(problem);
  scene::SoftReset::Exec();
}

// Throws on failure and leaves the handling to Create. `isRegistered` tells the next call where to
// resume.
engine::Task<> CharacterCreateRootBehaviour::CreatePlayer() {
  if (!isRegistered) {
    net::ProtoHttpConfig::SetPlayerId(playerId);
    co_await net::PlayerApi::DefinitiveRegistrationAsync(
        {.nickName = characterCreateView->Nickname(), .jobId = characterCreateView->Job().id()});
    // Set as soon as the server has accepted the registration and before the login, which can fail
    // by itself.
    isRegistered = true;
    app::ReplaceInitPlayer(app::StoredContext::Instance());
  }
  co_await net::PlayerLogin::PlayerLoginAsync(playerId);
  co_await realtime::MultiplayManager::Disconnect();
  story::SuspendMarqueeUntilTutorialIsDone();
  // Comes last, since the scene may be left only once the login has succeeded.
  scene::Transition::Back();
}

}  // namespace character
