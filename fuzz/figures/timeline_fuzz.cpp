// Reads action timelines.

#include "figures/actions/timeline_asset.h"
#include "support/fuzzer.h"

std::vector<std::string> fuzz::Seeds() {
  // The seed leaves out fields as well as setting them, down to a camera clip without any, so that
  // mutations start from both given and missing values.
  return {R"({ "duration": 0.8, "loops": true, "tracks": [
    { "type": "Animation", "name": "body", "clips": [ { "clip": "Motions/Humanoid/slash", "easeIn": 0.1 } ] },
    { "type": "VirtualCamera", "muted": true, "clips": [ {} ] },
    { "type": "Hit", "clips": [ { "start": 0.35, "duration": 0.1 } ] } ] })"};
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  figures::ReadTimeline("timeline", input);
}
