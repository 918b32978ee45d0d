// The additions of a battle's content: its clock, its panels, and the event handlers that update them.

#pragma once

#include "features/battle/stage/variations/battle_variation_presenter.h"

namespace battle {

class BattleFieldData;
class BattleUIView;
class CharacterStatusBinder;
class InputInteractable;
struct BattleSetup;

class BattleVariation {
 public:
  BattleVariation(const BattleSetup& setup, BattleUIView& uiView, const InputInteractable& input,
                  const CharacterStatusBinder& statusBinder);
  ~BattleVariation();

  IBattleVariationPresenter& Presenter() const { return *presenter; }

 private:
  void ConfigureClock(const BattleSetup& setup, BattleUIView& uiView);
  void ConfigureBattlefield(BattleFieldData& field, BattleUIView& uiView);
  void ConfigureTreasure(BattleFieldData& field, BattleUIView& uiView);
  void ConfigureHero(uint32_t areaId, BattleUIView& uiView, const InputInteractable& input);
  void ConfigureGvg(const BattleSetup& setup, BattleUIView& uiView);

  // Creates a part that is destroyed with this object. Parts are destroyed in reverse order.
  template <class T, class... Arguments>
  T& Own(Arguments&&... arguments);

  std::vector<std::shared_ptr<void>> parts;
  IBattleVariationPresenter* presenter = nullptr;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
