#include "ui/title/battle_resume_presenter.h"

#include "pmisc/battle.pb.h"
#include "scene/args/battle_resume_scene_args.h"
#include "ui/title/entry_services.h"

namespace ui {

engine::Task<bool> BattleResumePresenter::ResumeAsync(const pmisc::BattleMember* battle) {
  const auto& resume = EntryServices::Current().resumeBattle;
  if (battle && battle->status() == "open" && resume)
    resuming = resume(battle->room_id(), *this);
  else
    Fail();
  return result.GetTask();
}

void BattleResumePresenter::Succeed(const std::shared_ptr<scene::BattleSceneArgs>& battle) {
  if (!result.SetResult(true)) return;
  const auto arg = std::make_shared<scene::BattleResumeSceneArgs>();
  arg->battleSceneArg = battle;
  scene::Transition::Next("battle_resume_branch", arg);
}

}  // namespace ui
