#include "features/home/title/battle_resume_presenter.h"

#include "app/stored_data/stored_context.h"
#include "features/home/title/entry_services.h"
#include "pmisc/battle.pb.h"
#include "puser/contents.pb.h"
#include "scene/args/battle_resume_scene_args.h"

namespace home {

engine::Task<bool> BattleResumePresenter::ResumeAsync() {
  const auto& stored = app::StoredContext::Instance();
  const auto& services = EntryServices::Current();
  if (const auto battle = stored.Get<puser::BackgroundBattle>()) co_await services.quitBackgroundBattle(*battle);
  const auto battle = stored.Get<pmisc::BattleMember>();
  if (battle && battle->status() == "open" && services.resumeBattle)
    resuming = services.resumeBattle(battle->room_id(), *this);
  else
    Fail();
  co_return co_await result.GetTask();
}

void BattleResumePresenter::Succeed(const std::shared_ptr<scene::BattleSceneArgs>& battle) {
  if (!result.SetResult(true)) return;
  const auto arg = std::make_shared<scene::BattleResumeSceneArgs>();
  arg->battleSceneArg = battle;
  scene::Transition::Next("battle_resume_branch", arg);
}

}  // namespace home
