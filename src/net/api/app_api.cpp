/*
 * Turns each call into one request: a path with form fields through Get or Post, or a whole
 * protobuf message through PostRecord. The Call that is returned names the type of the reply and
 * leaves the result to the caller. Only SendActionLog hands nothing back.
 */
#include "net/api/app_api.h"

#include "proto/action_log.pb.h"
#include "proto/reward.pb.h"

namespace net {

Call<proto::Etc> EtcApi::Etc() { return Get("/etc"); }

Call<proto::Nocontent> SettingApi::Update(const app::Configurations& configurations) {
  ApiParameter form;
  // The names come from app::ServerConfigurations, so a setting that it leaves out is not sent.
  for (const auto& [name, value] : app::ServerConfigurations(configurations)) form.Add(name, value);
  return Post("/setting/update", form);
}

// The settings screen explains itself why a code is invalid.
Call<proto::Nocontent> SerialCodeApi::Add(std::string_view code) {
  return Post("/serialcode/add", {{"code", code}}).HandledBy(HandleWithoutMessage);
}

Call<proto::Nocontent> FcmApi::Add(std::string_view token) { return Post("/fcm/token/add", {{"token", token}}); }

void ActionLogApi::SendActionLog(const proto::ActionLogList& log) {
  // The other methods get their Call by converting on return. This one returns void, so it names
  // the type itself.
  Call<proto::Empty>(PostRecord("/actionlog/common/send", log)).InBackground().Forget();
}

Call<proto::Empty> ActionLogApi::SendTutorialActionLog(const proto::ActionLogList& log) {
  return PostRecord("/actionlog/tutorial_step/send", log).With(RequestOption::InBackground);
}

Call<proto::Nocontent> FunctionalTutorialApi::Set(uint32_t functionId, uint32_t step) {
  return Post("/functional/tutorial/set", {{"function_id", functionId}, {"step", step}});
}

Call<proto::SurveyCheckResponse> SurveyApi::CheckSurveyAnswerd(uint32_t surveyId) {
  return Post("/survey/check", {{"id", surveyId}});
}

Call<proto::SurveySendResponse> SurveyApi::SendSurveyAnswer(const proto::SurveySendRequest& answers) {
  return PostRecord("/survey/send", answers);
}

}  // namespace net
