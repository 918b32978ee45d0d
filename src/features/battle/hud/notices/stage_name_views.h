// Where the player is and whom they face: the stage's name with the wave counter, and the banners with a name.

#pragma once

#include "features/battle/hud/fading_view.h"
#include "features/battle/state/rules/stage/stage_data.h"

namespace battle {

class BattleStageInfoView : public HudWidget {
 public:
  // Hidden for a stage without a name to show.
  void Initialize(const EntryStageName& stageName, const rx::Observable<int>& currentWave, int maxWave);

 private:
  engine::Ref<engine::Text> textStageName{this, "textStageName"};
  engine::Ref<engine::Text> waves{this, "waves"};
};

// For a moment at the start of the battle.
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

// From shortly after a boss's entry has begun until Stop.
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
