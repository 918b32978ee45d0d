// The panel of a party member, with a slot for each character of the deck and the conditions of the active one.

#pragma once

#include "features/battle/hud/conditions/condition_icon_view.h"
#include "features/battle/hud/status/passive_skill_notification_view.h"
#include "features/battle/hud/status/player_character_status_view.h"

namespace battle {

class BattleDeckData;

class PlayerStatusView : public HudWidget {
 public:
  PlayerStatusView& Setup(const BattleDeckData& deck);    // SetActive shows the panel
  rx::CompositeDisposable& Binding() { return binding; }  // disposed by the next Setup

  // Throws ArgumentOutOfRange if there is no such slot.
  PlayerCharacterStatusView& Slot(uint8_t index) const;
  size_t SlotCount() const { return characterStatuses.size(); }

  rx::Observable<rx::Unit> ObserveClick() const;  // emits clicks on the active character
  rx::Observable<rx::Unit> ObserveLongPress() const;

  void SetCondition(std::vector<ConditionIconData> list) { conditionIcon->SetCondition(std::move(list)); }
  void PopCondition(const ConditionIconData& data) { conditionPopup->Pop(data); }

  // The notices exist only in the local player's panel.
  void PopPassiveSkillNotification(uint32_t passiveId, uint32_t equipmentId);
  void SetPassiveSkillNotificationThinner(bool isThin);

 private:
  void SetupSlots(const BattleDeckData& deck);
  void SetupHateMarks(const BattleDeckData& deck);
  bool HasNotifications() const;

  engine::Ref<engine::SceneObject> slots{this, "slots"};
  engine::RefList<PlayerCharacterStatusView> characterStatuses{this, "characterStatuses", 3};
  engine::RefList<engine::SceneObject> indents{this, "indents", 2};  // place the marks above the active slot
  engine::Ref<ConditionIconView> conditionIcon{this, "conditionIcon"};
  engine::Ref<ConditionPopupIconView> conditionPopup{this, "conditionPopup"};
  engine::Ref<engine::SceneObject> aiIcon{this, "aiIcon"};
  engine::Ref<engine::SceneObject> beginnerIcon{this, "beginnerIcon"};
  engine::RefList<FadingView> bossHateTarget{this, "bossHateTarget", 3};  // by the index of the boss
  engine::Ref<PassiveSkillNotificationView> passiveSkillNotification{this, "passiveSkillNotification",
                                                                     engine::Optional};
  rx::CompositeDisposable binding;
};

}  // namespace battle
