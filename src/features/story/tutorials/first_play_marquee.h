#pragma once

namespace common {

// News about others would only disturb a beginner. Also reports the end of the first tutorials for attribution.
void SuspendMarqueeUntilTutorialIsDone();

}  // namespace common
