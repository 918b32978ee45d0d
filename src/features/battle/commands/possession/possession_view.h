// The player's possession slots. The colour of each icon shows its charge.

#pragma once

#include <span>

#include "engine/scene/component.h"
#include "features/battle/state/rules/status/possession_status.h"

namespace engine {
class Image;
}

namespace battle {

class CommandGlow;

class PossessionIconView : public engine::Component {
 public:
  PossessionIconView();
  ~PossessionIconView() override;

  PossessionType CurrentType() const { return currentType; }
  void Show(PossessionType type);  // throws InvalidOperation for a type without a colour
  void Hide();
  void Release();

 private:
  engine::Ref<engine::Image> charge{this, "charge"};
  engine::Ref<CommandGlow> releaseEffect{this, "releaseEffect"};
  PossessionType currentType = PossessionType::None;
};

// Throws ArgumentOutOfRange for a slot index without an icon.
class PossessionView : public engine::Component {
 public:
  void Show();
  void Hide();

  void OnPossessionSync(std::span<const PossessionType> slots);
  void OnPossessionAdd(int index, PossessionType type);
  void OnPossessionRemove(int index);
  void OnPossessionReleaseReserve(std::span<const PossessionType> released);
  void OnPossessionRelease();

 private:
  PossessionIconView& Icon(int index) const;
  engine::Task<> ReleaseInTurn();

  engine::RefList<PossessionIconView> icons{this, "icons", 3};
  engine::Setting<float> releaseEffectPlaySpan{this, "releaseEffectPlaySpan", 0.1f};
  engine::Task<> releasing;
};

}  // namespace battle
