// The slot of a character in a status panel: portrait, name, job and HP.

#pragma once

#include "engine/ui/plate.h"
#include "features/battle/hud/fading_view.h"
#include "features/battle/hud/gauges/status_gauge_view.h"
#include "features/battle/hud/gauges/tween_active_timer_view.h"
#include "features/common/icons/awakening_frame_view.h"
#include "features/common/icons/race_mark_view.h"

namespace battle {

class BattleCharacterData;
class Life;

// Setup does not touch the portrait, which arrives separately through SetCharacterIcon. SetupBlank
// hides it.
class PlayerCharacterStatusView : public HudWidget {
 public:
  void Setup(const BattleCharacterData& data);
  void SetupBlank();
  void SetActive(bool active) override;  // the layout decides whether an empty slot is visible

  void SetCharacterIcon(engine::TexturePtr texture, const engine::Color& background);
  // The icon stays hidden while it has no texture, so SetCharacterIcon with a null texture shows
  // only the background.
  void ShowCharacterIcon() { characterIcon->Object().SetActive(characterIcon->Texture() != nullptr); }
  void HideCharacterIcon() { characterIcon->Object().SetActive(false); }
  void SetHp(const Life& life);
  void EnableTargetIcon(bool active);
  void PlayBossTarget();
  void SetCurrentCharacter(bool value);  // whether the character is active
  void SetSwitch(bool value);            // whether a switch to the character is reserved

  rx::Observable<rx::Unit> ObserveClick() const;  // emits only for the active character
  rx::Observable<rx::Unit> ObserveLongPress() const;
  // Damage labels are placed by the object of the HP gauge, not by that of the whole slot.
  engine::SceneObject& GetDamageLabelPosition() const { return hpGauge->Object(); }

 private:
  void LateUpdate() override;
  void ShowJob(const BattleCharacterData& data);
  void ShowFrame();
  // SetupBlank passes true as well, so a blank slot is dimmed like a fallen character.
  void UpdateThinner(bool isDead) { SetAlpha(isDead ? 0.45f : 1); }

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<TweenActiveTimerView> damageReaction{this, "damageReaction"};
  engine::Ref<engine::SceneObject> portrait{this, "portrait"};
  engine::Ref<engine::Plate> characterBg{this, "characterBg"};
  engine::Ref<engine::RawImage> characterIcon{this, "characterIcon"};
  engine::Ref<common::AwakeningFrameView> awakeningFrame{this, "awakeningFrame"};
  // Some layouts may omit the name and level, so Setup tests both before it uses them.
  engine::Ref<engine::Text> playerName{this, "playerName", engine::Optional};
  engine::Ref<engine::Image> jobIcon{this, "jobIcon"};
  engine::Ref<engine::Text> jobLevel{this, "jobLevel", engine::Optional};
  engine::Ref<common::RaceMarkView> raceIcon{this, "raceIcon"};
  engine::Ref<StatusGaugeView> hpGauge{this, "hpGauge"};
  engine::Ref<engine::Plate> frameImage{this, "frameImage"};
  engine::Ref<FadingView> targetIcon{this, "targetIcon"};
  engine::Ref<FadingView> bossTargetEffect{this, "bossTargetEffect"};
  // Seconds for which the frame keeps the boss colour. It matters only when the targeting effect
  // is switched off in the settings.
  engine::Setting<float> bossTargetDuration{this, "bossTargetDuration", 2};
  // Lets SetActive(true) show a slot that has no character.
  engine::Setting<bool> isShowEvenBlank{this, "isShowEvenBlank"};

  // True until Setup runs, so an earlier SetActive(true) shows nothing unless isShowEvenBlank is
  // set.
  bool isBlank = true;
  bool isCurrent = false;
  bool isSwitch = false;
  // Read from the settings in Setup, so a later change of the setting takes effect at the next
  // Setup.
  bool isEnableBossTargetingEffect = true;
  float bossTargetTime = 0;  // remaining seconds
  // The scale that LateUpdate applied last. It starts at full size, so the inactive slots shrink
  // at the beginning.
  float scale = 1;
};

}  // namespace battle
