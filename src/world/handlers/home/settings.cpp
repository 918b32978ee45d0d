// Settings, campaign codes, tutorial progress, and reports that nobody reads here.

#include <algorithm>

#include "features/home/housing/rules/roriz_constants.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/reward.pb.h"
#include "proto/enum_system.pb.h"
#include "puser/account.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/routes.h"

namespace world {
namespace {

// The form's fields are named as the record's.
void UpdateSetting(Request& request) {
  auto& setting = *request.Data().mutable_setting();
  const auto& type = *puser::Setting::descriptor();
  for (int i = 0; i < type.field_count(); ++i) {
    const auto* const field = type.field(i);
    if (field->cpp_type() == field->CPPTYPE_UINT32 && request.Has(field->name()))
      puser::Setting::GetReflection()->SetUInt32(&setting, field, request.Number(field->name()));
  }
}

void RedeemCode(Request& request) {
  const auto entered = request.Text("code");
  const auto& code = Existing(master::First(master::MasterRepository::Get<pmaster::SerialCode>(), [&](const auto& row) {
    return row.serial_code() == entered && master::IsInPeriod(row, request.Now());
  }));
  auto& redeemed = request.Private<puser::SerialCodeList>();
  for (const auto& earlier : redeemed.list()) Require(earlier.serial_code_id() != code.id(), "the code is used up");
  redeemed.add_list()->set_serial_code_id(code.id());
  for (const auto& reward : DrawRewards(request, code.reward_group_id()))
    SendPresent(request, reward, "For your campaign code");
}

// The room's tutorial ends with a reward, once.
void SetTutorialStep(Request& request) {
  const uint32_t id = request.Member<proto::FunctionalTutorialID::Enum>("function_id");
  const uint32_t step = request.Number("step");
  auto& tutorial = (*request.Data().mutable_functional_tutorial()->mutable_list())[id];
  const bool ends =
      tutorial.step() < home::RorizConstants::TutorialDoneStep && step >= home::RorizConstants::TutorialDoneStep;
  tutorial.set_function_id(id);
  tutorial.set_step(std::max(tutorial.step(), step));
  const auto reward = master::MasterUtil::GetConstantValue<uint32_t>("roriz_tutorial_end_reward_id");
  if (id == proto::FunctionalTutorialID::Roriz && ends && reward != 0) GrantGroup(request, reward);
}

proto::Empty AcceptLog(Request&) { return {}; }

const Routes settingsRoutes = {
    {"/setting/update", UpdateSetting},
    {"/serialcode/add", RedeemCode},
    {"/functional/tutorial/set", SetTutorialStep},
    {"/fcm/token/add", Accept},
    {"/actionlog/common/send", AcceptLog, Needs::Nothing},
    {"/actionlog/tutorial_step/send", AcceptLog, Needs::Nothing},
};

}  // namespace
}  // namespace world
