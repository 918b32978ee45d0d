/*
 * Keeps the reported tutorial steps as bits of one saved number and sends a step only while its
 * bit is clear.
 */
#include "scene/action_logs/tutorial_step_action_log.h"

#include "app/save_data/save_data.h"
#include "net/api/app_api.h"
#include "proto/common.pb.h"
#include "scene/action_logs/action_log.h"

namespace scene {
namespace {

uint32_t Told() { return app::SaveData::Instance().GetData(app::SaveDataKey::TutorialStep, 0u); }

}  // namespace

// The shift binds before the `&`. With 5 saved, steps 0 and 2 are done and step 1 isn't. A step
// must be below 32 to have a bit.
bool TutorialStepActionLog::IsDone(Step step) { return (Told() >> step & 1) != 0; }

void TutorialStepActionLog::Send(Step step) {
  if (IsDone(step)) return;
  proto::ActionLogList list;
  *list.add_list() = ActionLog::CreateTutorial(step);
  // Runs only on a response, so a failure leaves the bit clear. The number is read again here to
  // keep bits that were set meanwhile: 5 with step 1 becomes 7.
  const auto remember = [step](const auto&) {
    app::SaveData::Instance().SetData(app::SaveDataKey::TutorialStep, Told() | 1u << step);
  };
  net::ActionLogApi::SendTutorialActionLog(list).Subscribe(remember).Forget();
}

}  // namespace scene
