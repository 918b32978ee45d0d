#pragma once

namespace story {

// Hides the marquee's news about other players until the first tutorials are done, and then reports their end to the
// advertising partner.
void SuspendMarqueeUntilTutorialIsDone();

}  // namespace story
