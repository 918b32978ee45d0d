// Reads timelines in JSON. A track's type is "Animation", "VirtualCamera" or a command family (actions/commands). A
// clip contains its times and the fields of its command; without a duration it lasts until the end.
//
//   { "duration": 0.8, "tracks": [
//     { "type": "Animation", "clips": [ { "clip": "Motions/Humanoid/slash", "easeIn": 0.1 } ] },
//     { "type": "Hit", "clips": [ { "start": 0.35 } ] } ] }
//
// By default a track is named after its type, such as "Fade Background Track"; "name" overrides that. It may be
// "muted".

#pragma once

#include <string>
#include <string_view>

#include "engine/timeline/timeline.h"

namespace figures {

// Throws a FormatError with the reason for an invalid timeline.
engine::TimelinePtr ReadTimeline(std::string name, std::string_view json);

// Logs an invalid timeline and returns a stand-in.
engine::TimelinePtr ReadTimelineAsset(const std::string& name, std::string_view json);

// Returns a timeline that hits and ends in its first frame, so that nothing waits for it.
engine::TimelinePtr StandInTimeline(std::string name);

}  // namespace figures
