#include "features/battle/sequence/presenters/battle_result_controller.h"

#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/sequence/presenters/direction_controller.h"

namespace battle {
namespace {

void Pose(BattleCharacterController& character, bool isWin, const StageMarker& stand) {
  character.moveState.Release();
  character.CancelSlowCharacter();
  const bool hasNoPose = character.Data().IsMonster() && !character.ActiveCharacter().HasState(CharacterState::Win);
  if (hasNoPose || character.Deck()->types.IsPlayerCrystal()) {
    character.OnIdleResult();
  } else {
    isWin ? character.OnWin() : character.OnLose();
  }
  character.Aim().Enable(false);
  character.SetBasePosition(stand.position);
  character.CharacterTransform().Transform().SetRotation(stand.rotation);
}

}  // namespace

void BattleResultController::Play(bool isWin, const engine::Transform& base, const std::vector<ControllerPtr>& allies,
                                  const std::vector<ControllerPtr>& gimicks) const {
  directedCamera.SetBase(base);
  const int count = static_cast<int>(allies.size());
  rx::Observable<bool> zoom;
  for (int index = 0; const auto& ally : allies) {
    Pose(*ally, isWin, directedCamera.GetAllyTransform(count, index++));
    if (ally->IsPlayer()) zoom = ally->events.isWinnerCameraZoom;
  }
  for (const auto& gimick : gimicks) Pose(*gimick, isWin, directedCamera.GetGimickTransform(gimick->Deck()->Index()));
  directedCamera.PlayWinner(brain, count, zoom);
}

}  // namespace battle
