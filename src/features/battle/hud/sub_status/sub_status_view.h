// Sub-status views are small panels for single decks. A view belongs to a deck from Setup until Dispose or the next
// Setup. It is visible if its controller requests it and its character is alive.

#pragma once

#include "features/battle/hud/conditions/condition_icon_view.h"
#include "features/battle/hud/gauges/break_gauge_view.h"
#include "features/battle/hud/gauges/status_gauge_view.h"
#include "figures/presets/cast_effect_presets.h"

namespace battle {

class BattleCharacterData;
class Life;

class SubStatusView : public HudWidget {
 public:
  void SetActive(bool active) override;
  virtual void SetPosition(glm::vec2 position);  // relative to the middle of the screen
  void EnableTargetIcon(bool active);
  void SetStatusMessage(const std::string& message);  // ignores an empty message
  void PlayFateCount(int count);
  void Dispose();
  rx::CompositeDisposable& Binding() { return binding; }  // disposed when the view gets another deck

 protected:
  // Returns "Wolf Lv 12", or only the name for monsters whose level is secret.
  static std::string NameWithLevel(const BattleCharacterData& character);

  void Reset();
  // Shows the panel while this character lives, and hides the messages about the one before.
  virtual void Follow(const BattleCharacterData& character);
  virtual void ShowVisibility(bool requested, bool alive) { Object().SetActive(requested && alive); }

  engine::Ref<engine::Text> characterName{this, "characterName", engine::Optional};
  engine::Ref<FadingView> targetIcon{this, "targetIcon", engine::Optional};

 private:
  engine::Ref<FadingText> statusMessage{this, "statusMessage"};
  engine::Ref<FadingText> fateCount{this, "fateCount"};
  rx::CompositeDisposable binding;
  rx::SerialDisposable life;
  bool isRequested = false;
  bool isAlive = false;
};

// The functions that an enemy's controller calls. Panels ignore those for which they have no display.
class SubStatusViewEnemy : public SubStatusView {
 public:
  static constexpr float NameAlphaDelayTime = 3;

  rx::Observable<rx::Unit> ObserveClick() const { return button->ObserveClick(); }
  virtual void SetHp(uint8_t index, const Life& hp) = 0;
  virtual void UpdateNameAlpha(bool inBattle);  // in battle, the name fades out after a moment
  void SetCondition(std::vector<ConditionIconData> list) { conditionIcon->SetCondition(std::move(list)); }
  void PopCondition(const ConditionIconData& data) { conditionPopup->Pop(data); }

  virtual void SetCastSkill(const std::string& /*name*/, float /*seconds*/, bool /*isSubDamage*/,
                            figures::CastEffectType) {}
  virtual void ResetCastSkill() {}

  virtual void SetBreakPoint(float ratio, bool isImmediate);
  void SetBreakState(bool isBreak);
  void SetCurrentRecoveryTime(float seconds);
  virtual void UpdateView(float dt);  // `dt` is in seconds of battle logic

 protected:
  void SetupEnemy(const BattleCharacterData& character, std::string name);

  engine::Ref<BreakGaugeView> breakGauge{this, "breakGauge", engine::Optional};

 private:
  void SetupBreakGauge(const BattleCharacterData& character);

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ConditionIconView> conditionIcon{this, "conditionIcon"};
  engine::Ref<ConditionPopupIconView> conditionPopup{this, "conditionPopup"};
  rx::SerialDisposable nameFade;
};

}  // namespace battle
