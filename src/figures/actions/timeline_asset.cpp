#include "figures/actions/timeline_asset.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "figures/actions/commands/command.h"

namespace figures {
namespace {

using engine::Layout;

// Returns the default name for a track type: "Play Effect Track" for "PlayEffect".
std::string DefaultTrackName(std::string_view type) {
  std::string name;
  for (const char letter : type) {
    // Without the check for an empty name, the result would begin with a space and no longer match
    // the names in track_names.h.
    if (letter >= 'A' && letter <= 'Z' && !name.empty()) name += ' ';
    name += letter;
  }
  return name + " Track";
}

engine::TimelineClip ReadClip(const Layout& layout, const CommandFamily& family, double timelineDuration) {
  FieldReader reader(layout);
  engine::TimelineClip clip;
  reader.Read("start, easeIn, easeOut", clip.start, clip.easeIn, clip.easeOut);
  // Default for a clip without a duration, so it must be set before the next read. In a timeline
  // of 0.8, a start of 0.35 leaves 0.45; a start of 1 gives -0.2, which the check below rejects.
  clip.duration = timelineDuration - clip.start;
  reader.Read("duration", clip.duration);
  if (clip.start < 0 || clip.duration < 0) throw engine::FormatError("A clip lies outside its timeline.");
  clip.make = family.read(reader);
  // Must follow the family's read, as the command's fields share this layout with the times.
  reader.RejectUnknownKeys();
  return clip;
}

engine::TimelineTrack ReadTrack(const Layout& layout, const CommandFamily& family, double timelineDuration) {
  engine::TimelineTrack track{
      .name = DefaultTrackName(layout["type"].Text()), .target = family.target, .makeMixer = family.makeMixer};
  FieldReader(layout).Read("name, muted", track.name, track.muted);
  const Layout clips = layout["clips"];
  try {
    for (size_t i = 0; i < clips.Size(); ++i) track.clips.push_back(ReadClip(clips[i], family, timelineDuration));
  } catch (const engine::FormatError& error) {
    throw engine::FormatError(track.name + ": " + error.what());
  }
  return track;
}

}  // namespace

engine::TimelinePtr ReadTimeline(std::string name, std::string_view json) {
  const Layout layout = Layout::Parse(json), tracks = layout["tracks"];
  engine::Timeline timeline{.name = std::move(name)};
  // Comes before the tracks, as clips derive their default duration from the timeline's.
  FieldReader(layout).Read("duration, loops", timeline.duration, timeline.loops);
  for (size_t i = 0; i < tracks.Size(); ++i) {
    const std::string type = tracks[i]["type"].Text();
    if (const CommandFamily* const family = FindCommandFamily(type))
      timeline.tracks.push_back(
          std::make_shared<engine::TimelineTrack>(ReadTrack(tracks[i], *family, timeline.duration)));
    else  // unknown tracks of newer assets are skipped
      engine::LogError("Unknown track type '" + type + "' in the timeline " + timeline.name);
  }
  return std::make_shared<engine::Timeline>(std::move(timeline));
}

engine::TimelinePtr ReadTimelineAsset(const std::string& name, std::string_view json) {
  try {
    return ReadTimeline(name, json);
  } catch (const engine::FormatError& error) {
    engine::LogError("The timeline " + name + " is broken and ends at once: " + error.what());
    return StandInTimeline(name);
  }
}

engine::TimelinePtr StandInTimeline(std::string name) {
  // Calls ReadTimeline, as ReadTimelineAsset would come back here if this text were ever rejected.
  return ReadTimeline(std::move(name), R"({ "tracks": [ { "type": "Hit", "clips": [ {} ] } ] })");
}

}  // namespace figures
