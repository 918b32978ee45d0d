// Shows the questions of a survey, lets the player check the answers, and sends them.

#pragma once

#include "features/home/surveys/question_view.h"
#include "ui/dialogs/closable_dialog.h"

namespace engine {
class ScrollArea;
}
namespace ui {
class AssetBundleImage;
}

namespace home {

struct SurveyDialog {
  static void Show(uint32_t surveyId);
};

enum class SurveyState { None, Answered, Unanswered, InAnswer, Check, Complete };

class SurveyDialogView : public ui::ClosableDialogView<> {
 public:
  SurveyDialogView();
  ~SurveyDialogView() override;

  // Requests whether the player has answered this survey already.
  engine::Task<> Start(uint32_t surveyId);

 private:
  void Created() override;
  engine::Task<> OnAnswerClicked();
  engine::Task<> OnCloseClicked();

  void SetState(SurveyState value);
  std::string MessageOf(SurveyState value) const;
  void AskQuestions();
  void ConfirmAnswers();
  // Marks the questions with invalid answers. Returns true if there are none.
  bool IsValidSurveySendRequest();
  proto::SurveySendRequest CreateSurveySendRequestData();
  void ResetScrollPosition();

  engine::Ref<engine::Text> surveyTitleText{this, "surveyTitleText"};
  engine::Ref<engine::Text> surveyMessageText{this, "surveyMessageText"};
  engine::Ref<engine::Text> answerButtonLabel{this, "answerButtonLabel"};
  engine::Ref<engine::Text> closeButtonLabel{this, "closeButtonLabel"};
  engine::Ref<engine::Button> answerButton{this, "answerButton"};
  engine::Ref<ui::AssetBundleImage> assetBundleImage{this, "assetBundleImage"};
  engine::Nested<ui::RecyclePrefab<QuestionView>> questions{this, "questions"};
  engine::Nested<ui::RecyclePrefab<AnswerConfirmView>> confirmations{this, "confirmations"};
  engine::Ref<engine::SceneObject> requireCautionTextObj{this, "requireCautionTextObj"};
  engine::Ref<engine::SceneObject> confirmationTextObj{this, "confirmationTextObj"};
  engine::Ref<engine::ScrollArea> contentScrollRect{this, "contentScrollRect"};
  pmaster::Survey survey;
  size_t questionCount = 0;
  SurveyState state = SurveyState::None;
};

}  // namespace home
