/*
 * Settles the battles that an earlier session left behind, as the stored data tells: a background
 * battle is ended first, then an open one is entered again.
 */
#include "features/home/title/battle_resume_presenter.h"

#include "app/stored_data/stored_context.h"
#include "features/battle/entry/resume_entry.h"
#include "pmisc/battle.pb.h"
#include "puser/contents.pb.h"
#include "scene/args/battle_args.h"

namespace home {

engine::Task<bool> BattleResumePresenter::ResumeAsync() {
  const auto& stored = app::StoredContext::Instance();
  // Doesn't return afterwards, since an open battle may be stored as well.
  if (const auto run = stored.Get<puser::BackgroundBattle>())
    co_await battle::BackgroundQuitInteractor::TryQuitAsync(*run);
  const auto member = stored.Get<pmisc::BattleMember>();
  if (!member || member->status() != "open") co_return false;
  const auto arg = std::make_shared<scene::BattleResumeSceneArgs>();
  arg->battleSceneArg = co_await battle::ResumeEntryInteractor::Resume(member->room_id());
  // Without an argument there is no battle to enter, and the caller goes on with its own
  // transition.
  if (!arg->battleSceneArg) co_return false;
  scene::Transition::Next("battle_resume_branch", arg);
  co_return true;
}

}  // namespace home
