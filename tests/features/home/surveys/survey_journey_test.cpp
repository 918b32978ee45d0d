#include "app/stored_data/stored_context.h"
#include "features/home/surveys/rules/survey_answers.h"
#include "features/home/surveys/survey_dialog.h"
#include "support/journey_test.h"
#include "support/master.h"
#include "support/record.h"

namespace home {
namespace {

using testing::Contains;
using testing::HasSubstr;

TEST(SurveyAnswers, RequiredQuestionsNeedAnswers) {
  const struct {
    std::string question, answer;
    bool isValid;
  } cases[] = {{"type: 1", "", true},
               {"type: 1 require_flag: 1", "", false},
               {"type: 1 require_flag: 1", "answer_no: 2", true},
               {"type: 2 etc_answer_no: 4", "answer_no: 1 answer_no: 4", false},
               {"type: 2 etc_answer_no: 4", "answer_no: 1 answer_no: 4 free_text: 'fishing'", true},
               {"type: 4 require_flag: 1", "", false},
               {"type: 4 require_flag: 1", "free_text: 'more fishing'", true}};
  for (const auto& c : cases) {
    EXPECT_EQ(IsValidAnswer(Record<pmaster::SurveyQuestions>(c.question), Record<proto::SurveyAnswerData>(c.answer)),
              c.isValid)
        << c.question << ": " << c.answer;
  }
  EXPECT_FALSE(HasKnownType(Record<pmaster::SurveyQuestions>("type: 3")));
}

struct SurveyJourney : support::JourneyTest {};

TEST_F(SurveyJourney, SurveyIsAnsweredOnce) {
  LogIn();
  const auto topaz = Stored().player().topaz();
  SurveyDialog::Show(1);
  Settle();
  Press("answerButton");
  Press("answerButton");
  EXPECT_THAT(Texts(), Contains("Some answers are missing."));

  Press("Question1Choice1/toggle");
  Press("answerButton");
  EXPECT_THAT(Texts(), Contains("I have just started"));
  EXPECT_THAT(Texts(), Contains("No answer"));
  Press("closeButton");  // returns to the questions, which keep their answers
  Press("answerButton");

  RefuseNext("/survey/send");
  Press("answerButton");
  Press("positiveButton");
  Press("answerButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Thank you!")));
  EXPECT_EQ(Stored().player().topaz(), topaz + 100);

  Press("closeButton");
  SurveyDialog::Show(1);
  Settle();
  EXPECT_THAT(Texts(), Contains(HasSubstr("answered this survey already")));
}

}  // namespace
}  // namespace home
