/*
 * Judges and describes a player's answer to one survey question, from the question's master row,
 * the selected numbers and the free text. Both IsValidAnswer and DescribeAnswer settle the empty
 * answer first, so the code after that can rely on a number or a text being there. Nothing here
 * keeps state.
 */
#include "features/home/surveys/rules/survey_answers.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/reward.pb.h"
#include "proto/reward.pb.h"

namespace home {
namespace {

bool TakesFreeText(const pmaster::SurveyQuestions& question, const proto::SurveyAnswerData& answer) {
  // An etc_answer_no of 0 counts as no choice with a text field, whatever the answer holds.
  return question.etc_answer_no() != 0 && std::ranges::count(answer.answer_no(), question.etc_answer_no()) != 0;
}

std::string ChoiceText(const pmaster::SurveyQuestions& question, uint32_t number) {
  const auto choice =
      master::FirstWith<&pmaster::SurveyAnswer::questions_id, &pmaster::SurveyAnswer::idx_no>(question.id(), number);
  return master::MasterUtil::GetText(choice->text_name());
}

}  // namespace

bool HasKnownType(const pmaster::SurveyQuestions& question) {
  const QuestionType type{static_cast<int>(question.type())};
  return type == QuestionType::Radio || type == QuestionType::Checkbox || type == QuestionType::TextArea;
}

bool IsEmptyAnswer(const proto::SurveyAnswerData& answer) {
  return answer.answer_no().empty() && answer.free_text().empty();
}

bool IsValidAnswer(const pmaster::SurveyQuestions& question, const proto::SurveyAnswerData& answer) {
  if (IsEmptyAnswer(answer)) return question.require_flag() == 0;
  // With etc_answer_no 3, the numbers 1 and 3 need a text, while 1 alone passes without one.
  return !TakesFreeText(question, answer) || !answer.free_text().empty();
}

std::string DescribeAnswer(const pmaster::SurveyQuestions& question, const proto::SurveyAnswerData& answer) {
  if (IsEmptyAnswer(answer)) return app::Term("Field/SurveyUnanswered");
  // Without numbers there must be a text, because empty answers have returned above.
  if (answer.answer_no().empty()) return answer.free_text();
  std::string text;
  for (const uint32_t number : answer.answer_no()) {
    if (!text.empty()) text += "\n";
    const std::string choice = ChoiceText(question, number);
    text += number == question.etc_answer_no() ? app::Term("Field/SurveyFreeTextChoice", choice, answer.free_text())
                                               : choice;
  }
  return text;
}

}  // namespace home
