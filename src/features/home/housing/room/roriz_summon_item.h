// A piece of furniture that draws visitors, with those that the server has sent to it. It stands on its model.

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

// Floats over a visitor whose thanks are waiting.
class RorizReceiveThanksRewardButtonView : public RoomMarker {
 public:
  // The hub's menus would hide it at the edges.
  RorizReceiveThanksRewardButtonView() { staysInParent = true; }

  rx::Observable<rx::Unit> ObserveTap() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
};

// What the items of one room share.
struct SummonItemContext {
  using ReceiveThanks = std::function<engine::Task<>(RorizSummonItemType slot, uint32_t lineupId)>;

  RorizCharacterVoice::BaseData voice;
  engine::Weak<const engine::CapsuleCollider> visitorCollider;
  engine::Weak<const RorizReceiveThanksRewardButtonView> thanksButton;
  engine::Weak<engine::SceneObject> thanksButtonRoot;
  ReceiveThanks receiveThanks;  // none in another player's room
  bool isTutorial = false;      // visitors don't react
};

class RorizSummonItem : public engine::Component {
 public:
  // Hidden until Show(). Throws KeyNotFound for an item that the master data lacks; such visitors are left out.
  static engine::Task<engine::Weak<RorizSummonItem>> CreateAsync(puser::RorizItemArea record,
                                                                 engine::Weak<engine::SceneObject> anchor,
                                                                 SummonItemContext context);

  RorizSummonItemType Slot() const { return slot; }
  bool IsExistsCharaAny() const { return !charas.empty(); }
  // When the last visitor leaves; the earliest date without any.
  engine::DateTime ReturnDate() const;
  std::vector<std::string> GetCharaNames() const;
  // The cue of an entrance voice; may be empty.
  std::string GetRandomVisitCharaVoice() const;

  // With its visitors, unless they wait for their entrance. While that is shown they have no buttons.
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
  std::vector<Chara> charas;  // by position; it never grows
};

}  // namespace home
