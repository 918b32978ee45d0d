#include "features/common/header/status/count_views.h"

#include "app/text/localized_format_string.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"

namespace common {

OrbRequirementView::OrbRequirementView() = default;
OrbRequirementView::~OrbRequirementView() = default;

void OrbRequirementView::SetValue(uint32_t orbs) { text->SetText(std::to_string(orbs)); }

AssignmentProgressView::AssignmentProgressView() = default;
AssignmentProgressView::~AssignmentProgressView() = default;

void AssignmentProgressView::Show(const AssignmentCondition& condition, uint32_t progress) {
  conditionText->SetText(condition.text);
  progressText->SetText(app::Term("Field/CountOf", progress, condition.border));
  slider->SetValue(condition.GetProgressRatio(progress).ToFloat());
}

}  // namespace common
