#include "features/character/jobs/board/skill_board_frame_view.h"

#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "features/character/jobs/rules/player_job.h"
#include "puser/player.pb.h"

namespace character {

void SkillBoardFrameView::Reload(const PlayerJob& job, uint32_t power) {
  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  jobPointIcon->SetSprite(assets::ResourceContext::Instance().JobPointIcon(job.JobId()));
  remainingJobPoint->SetText(app::ToCommaString(job.RemainingJobPoint()));
  ownRed->SetText(app::ToCommaString(player->red_skill_point()));
  ownBlue->SetText(app::ToCommaString(player->blue_skill_point()));
  parameterValue->SetText(app::ToCommaString(power));
  resetButton->SetInteractable(job.HasLearned() && job.UsedJobPoint() != 0);
}

}  // namespace character
