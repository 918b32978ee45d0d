#include "features/gvg/practice/training_condition_choices.h"

#include <algorithm>

namespace gvg {
namespace {

std::vector<int> Choices(const proto::GvgPracticeInfo& info, ConditionType type, bool hasAny) {
  auto choices = ConditionChoices(info, type);
  if (hasAny) choices.insert(choices.begin(), kNoCondition);
  if (choices.empty()) choices.push_back(0);
  return choices;
}

size_t PlaceOf(const std::vector<int>& choices, int wanted) {
  const auto found = std::ranges::find(choices, wanted);
  return found == choices.end() ? 0 : static_cast<size_t>(found - choices.begin());
}

void SetUpTabs(std::optional<ui::GeneralTabGroup<int>>& tabs, ui::TabButtonGroup& group, ConditionType type,
               const std::vector<int>& choices, int chosen) {
  tabs.emplace(group);
  std::vector<ui::TabNodePtr> nodes;
  for (const int choice : choices) nodes.push_back(tabs->CreateTabNode(choice, ConditionText(type, choice)));
  tabs->Setup(nodes);
  tabs->SelectAt(PlaceOf(choices, chosen));
}

}  // namespace

void GvGTrainingConditionChoicesView::Setup(const proto::GvgPracticeInfo& info, const TrainingConditions& chosen,
                                            bool hasAny) {
  const auto [minutes, members, strength] = chosen;
  SetUpTabs(times, *time, ConditionType::Time, Choices(info, ConditionType::Time, hasAny), minutes);
  SetUpTabs(memberNums, *memberNum, ConditionType::MemberNum, Choices(info, ConditionType::MemberNum, hasAny), members);

  powers = Choices(info, ConditionType::CP, hasAny);
  std::vector<std::string> options;
  for (const int choice : powers) options.push_back(ConditionText(ConditionType::CP, choice));
  power->SetOptions(options);
  power->SetValue(static_cast<int>(PlaceOf(powers, strength)));
}

TrainingConditions GvGTrainingConditionChoicesView::Chosen() const {
  return {times->Selected(), memberNums->Selected(), powers.at(static_cast<size_t>(power->Value()))};
}

}  // namespace gvg
