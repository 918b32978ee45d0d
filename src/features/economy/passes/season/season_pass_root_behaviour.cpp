/*
 * Runs the season pass scene: it picks a season, fills the views, then asks the server for the
 * player's progress and shows what changed. Setup is synchronous up to the start of Visit, so the
 * views are ready before the reply arrives. A subscription to the clock updates the remaining time
 * and the ended state alongside. The scene's argument object carries the state of the mission
 * list, which lets a later visit reopen it.
 */
#include "features/economy/passes/season/season_pass_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "audio/voice_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/economy/passes/season/season_poster_view.h"
#include "features/economy/passes/season/season_step_list_view.h"
#include "features/goals/missions/mission_list_dialog.h"
#include "net/api/bonus_api.h"
#include "pmaster/mission.pb.h"
#include "proto/shop.pb.h"
#include "ui/touch/screen_tap.h"

namespace economy {

SeasonPassRootBehaviour::SeasonPassRootBehaviour() = default;
SeasonPassRootBehaviour::~SeasonPassRootBehaviour() = default;

engine::Task<> SeasonPassRootBehaviour::StartAsync(scene::Scene& scene) {
  arg = scene.GetOrMakeArg<scene::SeasonPassArgs>();
  // Hands the same shared object back to the scene, so what OpenMissions writes to it later is
  // visible there, even if it was created just now.
  scene.SetArg(arg);
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("Shop/SeasonPassLabel"),
                                        .type = common::ContentType::SeasonPass,
                                        .help = proto::FunctionalTutorialID::SeasonPass});
  const auto season = SeasonPassUtil::FindSeason();
  content->SetActive(season != nullptr);
  emptyObject->SetActive(season == nullptr);
  // Without a season the views below are never set up, and no request is sent.
  if (!season) co_return;

  posterView->Show(*season);
  stepListView->Setup(*season, *screenTap);
  FollowTheClock(*season);
  RunOn(posterView->ObserveChallengeClicked(),
        [this] { return OpenMissions({.type = goals::MissionType::SeasonDaily}); });
  Run(Visit(season->id()));
}

void SeasonPassRootBehaviour::FollowTheClock(const pmaster::SeasonPass& season) {
  // Parsed once and captured by value, so the callback doesn't refer to the season row.
  const auto end = app::AppDateTime::ParseDateTime(season.close_date());
  subscriptions << common::BadgePolling::Instance().ObserveEverySecond().Subscribe([this, end](engine::DateTime now) {
    posterView->ShowRemaining(end - now);
    // At the exact end the remaining time is zero, which also disables the poster's challenge
    // button, so both views switch on the same tick.
    stepListView->SetEnded(end <= now);
  });
}

// Asks the server for the season, which grants all rewards that are due, and shows them.
engine::Task<> SeasonPassRootBehaviour::Visit(uint32_t seasonId) {
  constexpr uint32_t kNothingNewVoice = 20003;
  // Must be read before the request, which can change the stored record. Comparing the two copies
  // shows whether this visit granted anything.
  const auto before = SeasonPassUtil::GetUserSeasonPass(seasonId);
  const auto reply = co_await net::SeasonPassApi::SeasonPassTopAsync(seasonId);
  const auto after = SeasonPassUtil::GetUserSeasonPass(seasonId);
  // The voice plays when neither track has moved; progress on one of them is enough to suppress
  // it.
  if (before.received_normal_level() == after.received_normal_level() &&
      before.received_premium_level() == after.received_premium_level())
    audio::VoiceHelper::Play(kNothingNewVoice);

  const goals::Mission missions;
  posterView->ShowMissionCounts(missions);
  common::BadgePolling::Instance().SetState(common::ContentType::SeasonPass, missions.IsUnreceivedSeasonPass() ? 1 : 0);
  co_await stepListView->ShowChange(reply->receive_reward_list());
  // Comes last, so that the mission list doesn't cover the rewards while they are being shown.
  if (arg->isOpenChallenge) co_await OpenMissions(arg->missionRestoreData);
}

// A mission may lead to another scene. The mission list reopens when the player returns from there.
engine::Task<> SeasonPassRootBehaviour::OpenMissions(scene::MissionArgs::Restore restoreData) {
  // The local pointer keeps the argument object alive across the wait, and the code after it no
  // longer needs `this`.
  const auto opened = arg;
  opened->missionRestoreData = restoreData;
  // Set before the dialog opens and cleared after it returns, so leaving the scene in between
  // finds the flag still set.
  opened->isOpenChallenge = true;
  co_await goals::MissionListDialog::Open(restoreData, std::make_shared<goals::Mission>());
  opened->isOpenChallenge = false;
}

}  // namespace economy
