// A summon item, the furniture that attracts visitors, with its current visitors. A component of the item's model.

#pragma once

#include <functional>

#include "engine/ui/button.h"
#include "engine/values/date_time.h"
#include "features/home/housing/room/roriz_character_voice.h"
#include "features/home/housing/rules/roriz_areas.h"

namespace engine {
class CapsuleCollider;
class VfxInstance;
}  // namespace engine

namespace pmaster {
class Equipment;
}  // namespace pmaster

namespace home {

class SummonItemReferencer;
struct SummonItemCharaDirection;

// The button above a visitor with a thank-you gift.
class RorizReceiveThanksRewardButtonView : public RoomMarker {
 public:
  // Menus of the hub cover the edges of the screen, so the button stays within its parent.
  RorizReceiveThanksRewardButtonView() { staysInParent = true; }

  rx::Observable<rx::Unit> ObserveTap() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
};

// The data that all summon items of a room share.
struct SummonItemContext {
  using ReceiveThanks = std::function<engine::Task<>(RorizSummonItemType slot, uint32_t lineupId)>;

  RorizCharacterVoice::BaseData voice;
  engine::Weak<const engine::CapsuleCollider> visitorCollider;
  engine::Weak<const RorizReceiveThanksRewardButtonView> thanksButton;
  engine::Weak<engine::SceneObject> thanksButtonRoot;
  ReceiveThanks receiveThanks;  // empty in another player's room
  bool isTutorial = false;      // if true, visitors don't react to taps
};

class RorizSummonItem : public engine::Component {
 public:
  // The item is hidden until Show(). Throws KeyNotFound if the master data lacks the item. Unknown visitors are left
  // out.
  static engine::Task<engine::Weak<RorizSummonItem>> CreateAsync(puser::RorizItemArea record,
                                                                 engine::Weak<engine::SceneObject> anchor,
                                                                 SummonItemContext context);

  RorizSummonItemType Slot() const { return slot; }
  bool IsExistsCharaAny() const { return !charas.empty(); }
  // Returns when the last visitor leaves; the earliest date if there are no visitors.
  engine::DateTime ReturnDate() const;
  std::vector<std::string> GetCharaNames() const;
  // Returns the voice of one of the new visitors; it may be empty.
  std::string GetRandomVisitCharaVoice() const;

  // Visitors who are still to be introduced stay hidden. `isDirecting` hides the buttons, for the introduction.
  void Show(bool isDirecting = false);
  void Hide();

  bool isWaitAppearSummonChara = false;

 private:
  struct Chara {
    RorizVisit visit;
    const pmaster::Equipment* equipment;
    const SummonItemCharaDirection* direction = nullptr;
    engine::Weak<engine::SceneObject> model = {};
    engine::Weak<engine::VfxInstance> effect = {};
    engine::Weak<RorizReceiveThanksRewardButtonView> receiveButton = {};
  };

  void Destroyed() override;
  const SummonItemCharaDirection* FindDirection(const RorizVisit& visit) const;
  void SetUpChara(Chara& chara, const SummonItemContext& context);
  void AddReceiveButton(Chara& chara, const SummonItemContext& context);
  engine::Task<> ReceiveThanks(Chara& chara, SummonItemContext::ReceiveThanks receive);
  void StartChara(const Chara& chara) const;

  RorizSummonItemType slot = 0;
  engine::Weak<SummonItemReferencer> referencer;
  std::vector<Chara> charas;  // sorted by position; its size is constant, because callbacks refer to its elements
};

}  // namespace home
