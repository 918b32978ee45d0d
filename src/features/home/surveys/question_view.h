// A question of a survey with its choices or its text, and the line that repeats the answer before it is sent.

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

class SurveyChoiceView : public engine::Component {
 public:
  SurveyChoiceView();
  ~SurveyChoiceView() override;

  // Choices of one group exclude each other.
  void Show(const pmaster::SurveyQuestions& question, const pmaster::SurveyAnswer& choice, engine::ToggleGroup* group);
  // Adds the choice to the answer if it is chosen.
  void AddTo(proto::SurveyAnswerData& answer) const;

 private:
  engine::Ref<engine::Toggle> toggle;
  engine::Ref<engine::Text> labelText;
  engine::Ref<engine::InputField> inputField;
  uint32_t answerIdx = 0;
  bool takesText = false;
};

class QuestionView : public engine::Component {
 public:
  QuestionView();
  ~QuestionView() override;

  void SetupView(const pmaster::SurveyQuestions& question);
  const pmaster::SurveyQuestions& Question() const { return question; }
  proto::SurveyAnswerData GetSurveyAnswerData() const;
  void SetActiveRequiredText(bool isActive);

 private:
  engine::Ref<engine::Text> idxText, statementText;
  engine::Ref<engine::SceneObject> requiredIconObj, requiredTextObj, textArea;
  engine::Ref<engine::ToggleGroup> toggleGroup;
  engine::Nested<ui::RecyclePrefab<SurveyChoiceView>> choices;
  engine::Ref<engine::InputField> textField;
  engine::Ref<engine::Text> characterLimitNumText;
  pmaster::SurveyQuestions question;
  size_t choiceCount = 0;
};

class AnswerConfirmView : public engine::Component {
 public:
  AnswerConfirmView();
  ~AnswerConfirmView() override;

  void SetupView(const pmaster::SurveyQuestions& question, const proto::SurveyAnswerData& answer);

 private:
  engine::Ref<engine::Text> idxText, statementText, answerText;
  engine::Ref<engine::SceneObject> requiredIconObj;
};

}  // namespace home
