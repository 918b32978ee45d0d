#include "features/battle/characters/presentation/battle_arena_presenter.h"

#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/hud/sub_status/battle_arena_ui_view.h"

namespace battle {

BattleArenaPresenter::BattleArenaPresenter(BattleArenaUIView& view, const CharacterStatusBinder& binder)
    : view(view), binder(binder) {
  view.SetActive(true);
  view.EnemyStatusView().SetActive(false);
}

bool BattleArenaPresenter::SetCharacterStatusView(const ControllerPtr& character) {
  const DeckTypes& types = character->Deck()->types;
  if (types.isGimick || types.isAllyMember) return false;
  binder.BindToPlayerUI(*character, view.EnemyStatusView(), view.EnemySubStatusView());
  return true;
}

}  // namespace battle
