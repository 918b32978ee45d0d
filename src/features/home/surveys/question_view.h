// A question of a survey with its possible answers, and the line that shows the answer before it is sent.

#pragma once

#include "engine/scene/component.h"
#include "pmaster/reward.pb.h"
#include "proto/reward.pb.h"
#include "ui/lists/recycle_prefab.h"

namespace engine {
class InputField;
class Text;
class Toggle;
class ToggleGroup;
}  // namespace engine

namespace home {

// One selectable row of a question. Show() must come before AddTo(), which uses the number and the
// flag stored there.
class SurveyChoiceView : public engine::Component {
 public:
  SurveyChoiceView();
  ~SurveyChoiceView() override;

  // Only one choice of a group can be selected.
  void Show(const pmaster::SurveyQuestions& question, const pmaster::SurveyAnswer& choice, engine::ToggleGroup* group);
  // Adds this choice to `answer` if it is selected.
  void AddTo(proto::SurveyAnswerData& answer) const;

 private:
  engine::Ref<engine::Toggle> toggle{this, "toggle"};
  engine::Ref<engine::Text> labelText{this, "labelText"};
  engine::Ref<engine::InputField> inputField{this, "inputField"};
  // The choice's number from the master data, which goes into the answer. It isn't the position in
  // the list.
  uint32_t answerIdx = 0;
  // Set if this choice has a visible input field, whose text is added to the answer when the
  // choice is on.
  bool takesText = false;
};

class QuestionView : public engine::Component {
 public:
  QuestionView();
  ~QuestionView() override;

  void SetupView(const pmaster::SurveyQuestions& question);
  // Refers to the view's own copy, which the next SetupView() overwrites.
  const pmaster::SurveyQuestions& Question() const { return question; }
  // Reads the controls as they are now. It doesn't check required questions: without a selection,
  // the answer simply has no numbers.
  proto::SurveyAnswerData GetSurveyAnswerData() const;
  // SetupView() hides this text, so call it afterwards.
  void SetActiveRequiredText(bool isActive);

 private:
  engine::Ref<engine::Text> idxText{this, "idxText"}, statementText{this, "statementText"};
  engine::Ref<engine::SceneObject> requiredIconObj{this, "requiredIconObj"};
  engine::Ref<engine::SceneObject> requiredTextObj{this, "requiredTextObj"};
  engine::Ref<engine::SceneObject> textArea{this, "textArea"};
  // Its object is visible for every type except text, but only the choices of a radio question
  // join the group.
  engine::Ref<engine::ToggleGroup> toggleGroup{this, "toggleGroup"};
  engine::Nested<ui::RecyclePrefab<SurveyChoiceView>> choices{this, "choices"};
  engine::Ref<engine::InputField> textField{this, "textField"};
  engine::Ref<engine::Text> characterLimitNumText{this, "characterLimitNumText"};
  pmaster::SurveyQuestions question;
  // The number of rows in the last list of choices, which limits how many views are read.
  size_t choiceCount = 0;
};

// Shows a question with its answer as text. It keeps neither of them, so a changed answer needs
// another SetupView().
class AnswerConfirmView : public engine::Component {
 public:
  AnswerConfirmView();
  ~AnswerConfirmView() override;

  void SetupView(const pmaster::SurveyQuestions& question, const proto::SurveyAnswerData& answer);

 private:
  engine::Ref<engine::Text> idxText{this, "idxText"};
  engine::Ref<engine::Text> statementText{this, "statementText"};
  engine::Ref<engine::Text> answerText{this, "answerText"};
  engine::Ref<engine::SceneObject> requiredIconObj{this, "requiredIconObj"};
};

}  // namespace home
