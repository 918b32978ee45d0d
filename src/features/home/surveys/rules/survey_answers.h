// What a player may answer to the questions of a survey.

#pragma once

#include <string>

namespace pmaster {
class SurveyQuestions;
}
namespace proto {
class SurveyAnswerData;
}

namespace home {

enum class QuestionType { Radio = 1, Checkbox = 2, TextArea = 4 };

// Others came after this client.
bool HasKnownType(const pmaster::SurveyQuestions& question);

// Nothing was chosen or written. Such an answer isn't sent.
bool IsEmptyAnswer(const proto::SurveyAnswerData& answer);
// A required question needs an answer, and the choice that takes a text needs that text.
bool IsValidAnswer(const pmaster::SurveyQuestions& question, const proto::SurveyAnswerData& answer);
// As the player reads it before it is sent.
std::string DescribeAnswer(const pmaster::SurveyQuestions& question, const proto::SurveyAnswerData& answer);

}  // namespace home
