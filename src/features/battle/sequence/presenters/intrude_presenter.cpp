/*
 * Brings a character that joins a running battle onto the stage. The set of announced controllers
 * filters repeated events before the sound, the entrance and the banner. During a wave transition,
 * the newcomer gets another entrance and the camera's targets stay as they are.
 */
#include "features/battle/sequence/presenters/intrude_presenter.h"

#include "audio/sound.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/hud/notices/intrude_message_view.h"
#include "features/battle/sequence/waves/battle_wave_transition_effect.h"
#include "features/battle/stage/camera/battle_camera.h"

namespace battle {

void IntrudePresenter::Join(int16_t id) {
  constexpr int kJoinSound = 20;
  const auto newcomer = supplier.GetCharacterController(id, true);
  // Comes before the early return, so that a repeated event still shows the model.
  newcomer->ShowModel(ModelHideType::Create);
  // The server may repeat the event after a resume.
  if (newcomer->IsPlayer() || !announced.insert(newcomer).second) return;

  audio::Sound::Instance().PlayInBuildSE(kJoinSound);
  if (transition.IsTransition()) {
    newcomer->OnMoveIntrudeJoin();
  } else {
    newcomer->OnBattleIntrudeJoin();
    newcomer->Deck()->types.isAllyMember ? camera.AddTargetAlly(newcomer) : camera.AddTargetEnemy(newcomer);
    camera.UpdateDetectionPosition(false);
  }
  const BattleCharacterData& data = newcomer->Data();
  messageView.Request({data.characterName, data.jobId, data.jobName, data.level});
}

}  // namespace battle
