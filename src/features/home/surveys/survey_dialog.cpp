/*
 * Runs a survey as a small state machine in one dialog. Start looks up the survey and asks the
 * server whether it was sent before. The answer button then leads from Unanswered through InAnswer
 * and Check to Complete, while the close button steps back from Check and otherwise ends the
 * dialog. Each change goes through SetState, which applies the matching Screen row. The question
 * views hold the player's input, and the validation, the confirmation and the request read it from
 * there.
 */
#include "features/home/surveys/survey_dialog.h"

#include "app/text/localized_format_string.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "features/home/surveys/rules/survey_answers.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "net/api/app_api.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"
#include "ui/images/asset_bundle_image.h"

namespace home {
namespace {

// The parts of the dialog that show in each state, and the texts of its buttons.
struct Screen {
  bool hasBanner, hasQuestions, hasConfirmations;
  const char* answerTerm;  // null hides the button
  const char* closeTerm;
};

const Screen& ScreenOf(SurveyState state) {
  // The state's value is the index, so the rows must keep the order of SurveyState, and a new
  // state needs a row at the same place. Check is 4 and picks the fifth row, with the terms for
  // sending and for going back.
  static constexpr Screen kScreens[] = {
      {true, false, false, nullptr, "Close"},               // None
      {true, false, false, nullptr, "Close"},               // Answered
      {true, false, false, "Field/SurveyAnswer", "Close"},  // Unanswered
      {true, true, false, "Field/SurveyCheck", "Close"},    // InAnswer
      {false, false, true, "Field/SurveySend", "Back"},     // Check
      {true, false, false, nullptr, "Close"},               // Complete
  };
  return kScreens[static_cast<size_t>(state)];
}

// Returns false if the master data isn't loaded, because the news with links to surveys can be opened at the title.
bool IsKnownSurvey(uint32_t id) {
  try {
    return static_cast<bool>(master::FirstWith<&pmaster::Survey::id>(id));
  } catch (const std::exception&) {
    // A lookup that throws counts as an unknown survey, so Show can answer with a message.
    return false;
  }
}

}  // namespace

void SurveyDialog::Show(uint32_t surveyId) {
  if (!IsKnownSurvey(surveyId)) {
    ui::OpenOk(app::Term("Field/SurveyUnavailable"));
    return;
  }
  ui::OpenClosable<SurveyDialogView>([surveyId](SurveyDialogView& view) { view.Run(view.Start(surveyId)); }).Forget();
}

SurveyDialogView::SurveyDialogView() = default;
SurveyDialogView::~SurveyDialogView() = default;

void SurveyDialogView::Created() {
  RunOn(answerButton->ObserveClick(), [this] { return OnAnswerClicked(); });
  RunOn(ObserveCloseClicked(), [this] { return OnCloseClicked(); });
}

engine::Task<> SurveyDialogView::Start(uint32_t surveyId) {
  // Show has checked that the row exists. The copy serves the later steps, such as MessageOf and
  // the request, without another lookup.
  survey = *master::FirstWith<&pmaster::Survey::id>(surveyId);
  surveyTitleText->SetText(master::MasterUtil::GetText(survey.text_name()));
  assetBundleImage->SetAssetPath(std::to_string(survey.resource_id()));
  // Hides the answer button while the request runs, so nothing can be answered before the reply
  // decides.
  SetState(SurveyState::None);
  const auto reply = co_await net::SurveyApi::CheckSurveyAnswerd(surveyId);
  SetState(reply->sent() ? SurveyState::Answered : SurveyState::Unanswered);
}

engine::Task<> SurveyDialogView::OnAnswerClicked() {
  // None, Answered and Complete hide this button, so the validation below runs just for InAnswer.
  if (state == SurveyState::Check) {
    // Complete is reached only after this wait. If it ends with an exception, the dialog stays in
    // Check with the answers in place.
    co_await net::SurveyApi::SendSurveyAnswer(CreateSurveySendRequestData());
    SetState(SurveyState::Complete);
  } else if (state == SurveyState::Unanswered) {
    SetState(SurveyState::InAnswer);
  } else if (IsValidSurveySendRequest()) {
    SetState(SurveyState::Check);
  } else {
    // The validation has already marked the single questions. The next SetState hides this caution
    // again.
    requireCautionTextObj->SetActive(true);
  }
  ResetScrollPosition();
}

engine::Task<> SurveyDialogView::OnCloseClicked() {
  if (state == SurveyState::Check) {
    SetState(SurveyState::InAnswer);
    co_return ResetScrollPosition();
  }
  // The question is asked only in InAnswer, where closing would lose the input. If the player
  // declines, the dialog stays open.
  if (state == SurveyState::InAnswer && !co_await ui::Confirm(app::Term("Field/SurveyDialogCloseWarning"))) co_return;
  SendResult();
}

void SurveyDialogView::SetState(SurveyState value) {
  state = value;
  const Screen& screen = ScreenOf(state);
  const std::string message = MessageOf(state);
  surveyMessageText->SetText(message);
  // States without a message, such as InAnswer, hide the text object instead of showing an empty
  // one.
  surveyMessageText->Object().SetActive(!message.empty());
  assetBundleImage->Object().SetActive(screen.hasBanner);
  questions->root->SetActive(screen.hasQuestions);
  confirmations->root->SetActive(screen.hasConfirmations);
  confirmationTextObj->SetActive(screen.hasConfirmations);
  requireCautionTextObj->SetActive(false);
  answerButton->Object().SetActive(screen.answerTerm != nullptr);
  if (screen.answerTerm) answerButtonLabel->SetText(app::Term(screen.answerTerm));
  closeButtonLabel->SetText(app::Term(screen.closeTerm));
  // On the return from Check this finds the questions in place and leaves them alone. The
  // confirmations are filled on every entry, because the answers may have changed since.
  if (screen.hasQuestions) AskQuestions();
  if (screen.hasConfirmations) ConfirmAnswers();
}

std::string SurveyDialogView::MessageOf(SurveyState value) const {
  switch (value) {
    case SurveyState::Answered:
      return app::Term("Field/SurveyAlreadyAnswered");
    case SurveyState::Unanswered:
      return master::MasterUtil::GetText(survey.text_detail());
    case SurveyState::Complete:
      return app::Term("Field/SurveySendComplete");
    default:
      return {};
  }
}

// Creates the questions only once, so that the answers remain when the player returns from the confirmation.
void SurveyDialogView::AskQuestions() {
  if (questionCount != 0) return;
  // Drops questions of unknown types before they are counted, so a required one among them can't
  // block the sending.
  const auto rows = master::Where(master::AllWith<&pmaster::SurveyQuestions::survey_id>(survey.id()), HasKnownType);
  questions->ForEach(rows, [](QuestionView& view, const pmaster::SurveyQuestions* row) { view.SetupView(*row); });
  questionCount = rows.size();
}

void SurveyDialogView::ConfirmAnswers() {
  for (size_t i = 0; i < questionCount; ++i) {
    const QuestionView& view = questions->GetOrCreate(i);
    confirmations->GetOrCreate(i).SetupView(view.Question(), view.GetSurveyAnswerData());
  }
}

bool SurveyDialogView::IsValidSurveySendRequest() {
  bool areAllValid = true;
  for (size_t i = 0; i < questionCount; ++i) {
    QuestionView& view = questions->GetOrCreate(i);
    const bool isValid = IsValidAnswer(view.Question(), view.GetSurveyAnswerData());
    // Sets the mark both ways, so a question that was corrected since the last try loses it.
    view.SetActiveRequiredText(!isValid);
    // Goes on after an invalid answer, so that one pass marks all questions that need attention.
    areAllValid &= isValid;
  }
  return areAllValid;
}

proto::SurveySendRequest SurveyDialogView::CreateSurveySendRequestData() {
  proto::SurveySendRequest request;
  request.set_survey_id(survey.id());
  for (size_t i = 0; i < questionCount; ++i) {
    const QuestionView& view = questions->GetOrCreate(i);
    // Skipped questions get no entry in the map, rather than an empty one.
    if (const auto answer = view.GetSurveyAnswerData(); !IsEmptyAnswer(answer))
      (*request.mutable_answer())[view.Question().id()] = answer;
  }
  return request;
}

void SurveyDialogView::ResetScrollPosition() { contentScrollRect->SetVerticalPosition(1); }

}  // namespace home
