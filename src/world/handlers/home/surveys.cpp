// Surveys: each player answers once and gets the reward.

#include "master/look_up.h"
#include "pmaster/reward.pb.h"
#include "proto/reward.pb.h"
#include "world/belongings.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

pmaster::SurveyList& AnsweredSurveys(Request& request) { return request.Private<pmaster::SurveyList>(); }

bool HasAnsweredSurvey(Request& request, uint32_t id) {
  return std::ranges::any_of(AnsweredSurveys(request).list(), [id](const auto& survey) { return survey.id() == id; });
}

proto::SurveyCheckResponse CheckSurvey(Request& request) {
  proto::SurveyCheckResponse reply;
  reply.set_sent(HasAnsweredSurvey(request, request.Number("id")));
  return reply;
}

proto::SurveySendResponse SendSurvey(Request& request) {
  const auto answers = request.Body<proto::SurveySendRequest>();
  const auto& survey = Existing(master::FirstWith<&pmaster::Survey::id>(answers.survey_id()));
  Require(!HasAnsweredSurvey(request, survey.id()), "the survey is answered");
  for (const auto* const question : master::AllWith<&pmaster::SurveyQuestions::survey_id>(survey.id()))
    Require(question->require_flag() == 0 || answers.answer().contains(question->id()), "an answer is missing");

  AnsweredSurveys(request).add_list()->set_id(survey.id());
  proto::SurveySendResponse reply;
  GrantGroup(request, survey.reward_group_id(), reply.mutable_reward_list());
  return reply;
}

const Routes surveyRoutes = {{"/survey/check", CheckSurvey}, {"/survey/send", SendSurvey}};

}  // namespace
}  // namespace world
