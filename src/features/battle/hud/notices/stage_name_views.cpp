#include "features/battle/hud/notices/stage_name_views.h"

#include "app/text/localized_format_string.h"
#include "engine/task/waits.h"

namespace battle {
namespace {

engine::Task<> RestartAfter(engine::Weak<FadingView> view, float seconds) {
  co_await engine::Seconds(seconds);
  if (view) view->Restart();
}

}  // namespace

void BattleStageInfoView::Initialize(const EntryStageName& stageName, const rx::Observable<int>& currentWave,
                                     int maxWave) {
  SetActive(stageName.enable);
  if (!stageName.enable) return;
  textStageName->SetText(stageName.mainName);
  subscriptions << currentWave.Subscribe(
      [this, maxWave](int wave) { waves->SetText(app::Term("Battle/LabelWave", wave, maxWave)); });
}

void EntryStageNameView::Initialize(const EntryStageName& stageName) {
  textMain->SetText(stageName.mainName);
  textSub->SetText(stageName.subName);
  disable = !stageName.enable;
}

void EntryStageNameView::Play() {
  if (!disable) Run(RestartAfter(this, timeStartWait));
}

void AppearBossNameView::Play(std::string mainName) {
  textMain->SetText(std::move(mainName));
  waiting = RestartAfter(this, timeStartWait).Owned();
}

void AppearBossNameView::Stop() {
  waiting.Clear();
  SetActive(false);
}

}  // namespace battle
