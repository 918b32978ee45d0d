#include "ui/controls/progress_view.h"

#include "app/text/number_text.h"
#include "engine/text/format.h"

namespace ui {

void ProgressView::SetProgress(float share) {
  percentageText->SetText(engine::Format("{0}%", app::WholePercent(share)));
  progressSlider->SetValue(share);
}

}  // namespace ui
