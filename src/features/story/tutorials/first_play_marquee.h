#pragma once

namespace story {

// News about others would only disturb a beginner. Also reports the end of the first tutorials for attribution.
void SuspendMarqueeUntilTutorialIsDone();

}  // namespace story
