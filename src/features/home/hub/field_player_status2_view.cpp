#include "features/home/hub/field_player_status2_view.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/unlocks/content_transition.h"
#include "features/social/profiles/player_profile_dialog_launcher.h"
#include "features/social/titles/player_title_views.h"
#include "puser/player.pb.h"

namespace home {

FieldPlayerStatus2View::FieldPlayerStatus2View() = default;
FieldPlayerStatus2View::~FieldPlayerStatus2View() = default;

void FieldPlayerStatus2View::Created() {
  RunOn(buttonName->ObserveClick(), social::PlayerProfileDialogLauncher::LaunchOwn);
  subscriptions << buttonClass->ObserveClick().Subscribe(
      [](auto) { common::ContentTransition::Jump(common::ContentType::Class); });
  subscriptions << buttonTitle->ObserveClick().Subscribe(
      [](auto) { common::ContentTransition::Jump(common::ContentType::CharacterTitle); });
}

void FieldPlayerStatus2View::Setup(const Status& status) {
  playerName->SetText(status.playerName);
  playerTitle->SetPlayerTitle(status.titleId);
  buttonTitle->Object().SetActive(status.titleId != 0);
  level->SetText(app::Term("Level", status.jobLevel));
  expBar->SetFillAmount(status.expRate);
  cp->SetText(app::ToCommaString(status.power));
  classIcon->SetSprite(assets::ResourceContext::Instance().JobIcon(status.jobId));

  const bool isOwn = status.playerId == app::StoredContext::Instance().Get<puser::Player>()->id();
  buttonName->SetInteractable(isOwn);
  buttonClass->SetInteractable(isOwn);
  buttonTitle->SetInteractable(isOwn);
}

void FieldPlayerStatus2View::FollowPlayer() {
  const auto& stored = app::StoredContext::Instance();
  subscriptions << stored.ObserveStoredDataDelta().AsUnit().StartWith({}).Subscribe([this, &stored](auto) {
    const auto player = stored.Get<puser::Player>();
    const auto job = character::PlayerJob::CurrentJob();
    Setup({.playerId = player->id(),
           .playerName = player->nickname(),
           .titleId = player->title_id(),
           .jobId = job.JobId(),
           .jobLevel = job.Level(),
           .expRate = float(job.CurrentLevelExpRate()),
           .power = uint32_t(character::TotalFightingPower())});
  });
}

}  // namespace home
