#include "features/battle/flow/routine/support_skill_interactor.h"

#include "engine/log.h"
#include "engine/rx/sources.h"
#include "engine/text/format.h"
#include "features/battle/state/rules/server/battle_events.h"
#include "realtime/service/realtime_client.h"

namespace battle {

rx::Disposable SupportSkillInteractor::BindOnSupport() {
  return skillEvent.Subscribe([](const SupportSkillData& fired) {
    if (!realtime::RealtimeClient::Current().IsMasterClient()) return;
    const realtime::Table content{{"team", fired.team}, {"skill_id", fired.skillId}};
    if (!realtime::RaiseEvent::SendSelf(realtime::EvCode::SupportSkill, content)) {
      engine::LogInfo("Failed to support skill.");
    }
  });
}

rx::Observable<ISupportSkillInteractor::Invocation> SupportSkillInteractor::ObserveSupportSkill() {
  return ObserveBattleEvent<realtime::messages::SkillInvokeResponse>(realtime::EvCode::SupportSkill);
}

rx::Disposable NeverSupportSkillInteractor::BindOnSupport() {
  return skillEvent.Subscribe([](const SupportSkillData& fired) {
    engine::LogError(engine::Format("On support never interactor. team:{0}, skillId:{1}", fired.team, fired.skillId));
  });
}

rx::Observable<ISupportSkillInteractor::Invocation> NeverSupportSkillInteractor::ObserveSupportSkill() {
  return rx::Empty<Invocation>();
}

}  // namespace battle
