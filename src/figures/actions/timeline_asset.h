// Timelines as JSON. A track's type is "Animation", "VirtualCamera" or a command family (actions/commands); a clip has
// its times and the fields of its command. Without a duration it lasts to the end.
//
//   { "duration": 0.8, "tracks": [
//     { "type": "Animation", "clips": [ { "clip": "Motions/Humanoid/slash", "easeIn": 0.1 } ] },
//     { "type": "Hit", "clips": [ { "start": 0.35 } ] } ] }
//
// A track is called like its type, "Fade Background Track", unless it has a "name"; it may be "muted".

#pragma once

#include <string>
#include <string_view>

#include "engine/timeline/timeline.h"

namespace figures {

// Throws a FormatError that says what is wrong.
engine::TimelinePtr ReadTimeline(std::string name, std::string_view json);

// A broken one is logged and gives a stand-in.
engine::TimelinePtr ReadTimelineAsset(const std::string& name, std::string_view json);

// Hits and ends in its first frame, so that nobody waits for it in vain.
engine::TimelinePtr StandInTimeline(std::string name);

}  // namespace figures
