// The names on the battle screen: the stage with the wave counter, and the banners for the stage and for bosses.

#pragma once

#include "features/battle/hud/fading_view.h"
#include "features/battle/state/rules/stage/stage_data.h"

namespace battle {

class BattleStageInfoView : public HudWidget {
 public:
  // Hides the view if the stage has no name to show.
  void Initialize(const EntryStageName& stageName, const rx::Observable<int>& currentWave, int maxWave);

 private:
  engine::Ref<engine::Text> textStageName{this, "textStageName"};
  engine::Ref<engine::Text> waves{this, "waves"};
};

// Appears for a moment at the start of the battle.
class EntryStageNameView : public FadingView {
 public:
  void Initialize(const EntryStageName& stageName);
  void Play();

 private:
  engine::Ref<engine::Text> textMain{this, "textMain"};
  engine::Ref<engine::Text> textSub{this, "textSub"};
  engine::Setting<float> timeStartWait{this, "timeStartWait", 0.5f};
  bool disable = true;
};

// The name of a boss. It appears shortly after Play and stays until Stop.
class AppearBossNameView : public FadingView {
 public:
  void Play(std::string mainName);
  void Stop();

 private:
  engine::Ref<engine::Text> textMain{this, "textMain"};
  engine::Setting<float> timeStartWait{this, "timeStartWait", 0.5f};
  rx::SerialDisposable waiting;
};

}  // namespace battle
