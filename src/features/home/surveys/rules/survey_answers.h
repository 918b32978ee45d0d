// Rules for the answers of a survey.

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

// Returns false for types that this client doesn't know.
bool HasKnownType(const pmaster::SurveyQuestions& question);

// Tells whether nothing was selected or written. Empty answers aren't sent.
bool IsEmptyAnswer(const proto::SurveyAnswerData& answer);
// Required questions need an answer, and choices with a text field need a text.
bool IsValidAnswer(const pmaster::SurveyQuestions& question, const proto::SurveyAnswerData& answer);
// Returns the answer as a text, for the player to check.
std::string DescribeAnswer(const pmaster::SurveyQuestions& question, const proto::SurveyAnswerData& answer);

}  // namespace home
