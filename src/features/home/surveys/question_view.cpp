/*
 * Fills the views of a survey from master data and collects the player's answers. SetupView()
 * shows either a text field or a list of choices. GetSurveyAnswerData() reads the text field if no
 * choices were counted, and otherwise lets each choice add itself. The confirmation view receives
 * a finished answer and only displays it.
 */
#include "features/home/surveys/question_view.h"

#include "app/text/localized_format_string.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "features/home/surveys/rules/survey_answers.h"
#include "master/look_up.h"
#include "master/master_util.h"

namespace home {
namespace {

// Number 3 gives "Q3.", in the question as well as in its confirmation.
std::string NumberOf(const pmaster::SurveyQuestions& question) { return engine::Format("Q{0}.", question.idx_no()); }

}  // namespace

// ---- a choice

SurveyChoiceView::SurveyChoiceView() = default;
SurveyChoiceView::~SurveyChoiceView() = default;

void SurveyChoiceView::Show(const pmaster::SurveyQuestions& question, const pmaster::SurveyAnswer& choice,
                            engine::ToggleGroup* group) {
  answerIdx = choice.idx_no();
  // A question can give one choice its own text field, and 0 means that it has none. With
  // etc_answer_no 4, choice 4 shows the field and choice 3 doesn't.
  takesText = question.etc_answer_no() != 0 && question.etc_answer_no() == answerIdx;
  Object().SetName(engine::Format("Question{0}Choice{1}", question.idx_no(), answerIdx));
  labelText->SetText(master::MasterUtil::GetText(choice.text_name()));
  toggle->SetGroup(group);
  inputField->Object().SetActive(takesText);
  inputField->SetCharacterLimit(question.max_strlen());
}

void SurveyChoiceView::AddTo(proto::SurveyAnswerData& answer) const {
  if (!toggle->IsOn()) return;
  // Numbers accumulate: if choices 1 and 3 are on, the answer contains both. The text of a choice
  // that is off is left out, even if the player typed something.
  answer.add_answer_no(answerIdx);
  if (takesText) answer.set_free_text(inputField->String());
}

// ---- a question

QuestionView::QuestionView() = default;
QuestionView::~QuestionView() = default;

void QuestionView::SetupView(const pmaster::SurveyQuestions& shown) {
  // Copies the message, so Question() doesn't depend on the caller's object.
  question = shown;
  const QuestionType type{static_cast<int>(question.type())};
  const bool isText = type == QuestionType::TextArea;

  idxText->SetText(NumberOf(question));
  statementText->SetText(master::MasterUtil::GetText(question.text_name()));
  requiredIconObj->SetActive(question.require_flag() != 0);
  requiredTextObj->SetActive(false);
  textArea->SetActive(isText);
  toggleGroup->Object().SetActive(!isText);
  if (isText) {
    characterLimitNumText->SetText(app::Term("Field/SurveyInputStringLimit", question.max_strlen()));
    return textField->SetCharacterLimit(question.max_strlen());
  }

  const auto rows = master::AllWith<&pmaster::SurveyAnswer::questions_id>(question.id());
  choiceCount = rows.size();
  choices->ForEach(rows, [&](SurveyChoiceView& view, const pmaster::SurveyAnswer* row) {
    // Types other than TextArea and Radio get no group, so their toggles are independent and
    // several can be on.
    view.Show(question, *row, type == QuestionType::Radio ? &*toggleGroup : nullptr);
  });
}

proto::SurveyAnswerData QuestionView::GetSurveyAnswerData() const {
  proto::SurveyAnswerData answer;
  if (choiceCount == 0) answer.set_free_text(textField->String());
  // With 2 choices this asks the views 0 and 1, in the order of the rows that SetupView() showed.
  for (size_t i = 0; i < choiceCount; ++i) choices->GetOrCreate(i).AddTo(answer);
  return answer;
}

void QuestionView::SetActiveRequiredText(bool isActive) { requiredTextObj->SetActive(isActive); }

// ---- the confirmation

AnswerConfirmView::AnswerConfirmView() = default;
AnswerConfirmView::~AnswerConfirmView() = default;

void AnswerConfirmView::SetupView(const pmaster::SurveyQuestions& question, const proto::SurveyAnswerData& answer) {
  idxText->SetText(NumberOf(question));
  statementText->SetText(master::MasterUtil::GetText(question.text_name()));
  answerText->SetText(DescribeAnswer(question, answer));
  requiredIconObj->SetActive(question.require_flag() != 0);
}

}  // namespace home
