/*
 * Moves one playback at a time along its timeline. Play ends the previous Graph, then builds a new
 * one with its own behaviours and mixers. In the Animation phase, Evaluate turns the passed clock
 * time into timeline time, lets Cross stop and start clips, and lets Show pass them the frame.
 * Clips and mixers may call Play, Stop or SetTime from within these calls, so the code checks
 * `plays`, `over` and `jumped` after calling out.
 */
#include "engine/timeline/timeline_player.h"

#include <algorithm>
#include <cmath>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"

namespace engine {
namespace {

// Logs a clip's exception, so that the other clips continue.
template <class F>
void Contained(const F& run) {
  try {
    run();
  } catch (...) {
    LogException(std::current_exception());
  }
}

}  // namespace

// The lower of the two ease ratios decides, smoothed by 3w² - 2w³. With easeIn 1, a quarter of a
// second into the clip gives 0.0625 * 2.5 = 0.15625. At End() the weight is 0, as Contains
// excludes it.
ClipMoment TimelineClip::At(double time) const {
  const double inside = time - start, left = End() - time;
  const double part = std::min(easeIn > 0 ? inside / easeIn : 1, easeOut > 0 ? left / easeOut : 1);
  const double weight = std::clamp(part, 0.0, 1.0);
  return {inside, duration, Contains(time) ? static_cast<float>(weight * weight * (3 - 2 * weight)) : 0};
}

// One playback of a timeline. It stays in memory until all calls into it have returned, but makes no further calls
// after its end.
struct TimelinePlayer::Graph {
  struct Clip {
    // Points into the track that Track::data keeps alive.
    const TimelineClip* data;
    std::unique_ptr<ClipBehaviour> behaviour;
    bool playing = false;
  };
  struct Track {
    explicit Track(TimelineTrackPtr data) : data(std::move(data)) {}

    TimelineTrackPtr data;
    std::vector<Clip> clips;
    std::unique_ptr<TrackMixer> mixer;
    std::vector<MixerInput> inputs;
  };

  explicit Graph(TimelinePtr timeline) : timeline(std::move(timeline)) {}

  TimelinePtr timeline;
  std::vector<Track> tracks;
  bool over = false;

  template <class F>
  void ForEachClip(const F& run) {
    for (auto& track : tracks) {
      for (auto& clip : track.clips) run(clip);
    }
  }

  void Start(Clip& clip, double time) {
    clip.playing = true;
    Contained([&] { clip.behaviour->Started(clip.data->At(time)); });
  }
  static void Stop(Clip& clip) {
    // The flag is cleared before the call, so a Stopped that ends the playback doesn't get a
    // second call.
    if (std::exchange(clip.playing, false)) Contained([&] { clip.behaviour->Stopped(); });
  }

  // Stops and starts the clips between two times. Clips that are completely in between are started and stopped.
  void Cross(double from, bool withFrom, double to) {
    // Stops come first: if one clip ends at 1 and another begins there, the first is stopped
    // before the second starts.
    ForEachClip([&](Clip& clip) {
      if (!over && !clip.data->Contains(to)) Stop(clip);
    });
    ForEachClip([&](Clip& clip) {
      if (over || clip.playing) return;
      // A start exactly at `from` counts only with withFrom, as otherwise the previous step has
      // already handled it. A clip from 0.5 to 0.7 that a step from 0.4 to 1 skips over is started
      // with time 0.7 and stopped at once.
      const bool passed = (withFrom ? clip.data->start >= from : clip.data->start > from) && clip.data->start <= to;
      if (!passed && !clip.data->Contains(to)) return;
      Start(clip, std::min(to, clip.data->End()));
      if (!clip.data->Contains(to)) Stop(clip);
    });
  }

  void Show(double time) {
    for (auto& track : tracks) {
      for (auto& clip : track.clips) {
        if (over) return;
        if (clip.playing) Contained([&] { clip.behaviour->Frame(clip.data->At(time)); });
      }
      if (over) return;
      if (!track.mixer) continue;
      for (size_t i = 0; i < track.clips.size(); ++i) {
        const Clip& clip = track.clips[i];
        track.inputs[i] = {clip.data->At(time), clip.behaviour.get(), clip.playing};
      }
      Contained([&] { track.mixer->Frame(track.inputs); });
    }
  }

  void End() {
    // Set before any clip is stopped, so that a nested End returns and running loops over the
    // clips give up.
    if (std::exchange(over, true)) return;
    ForEachClip([](Clip& clip) { Stop(clip); });
    for (auto& track : tracks) {
      if (track.mixer) Contained([&] { track.mixer->Stopped(); });
    }
  }
};

TimelinePlayer::TimelinePlayer() = default;
TimelinePlayer::~TimelinePlayer() = default;

void TimelinePlayer::Enabled() {
  FrameLoop& loop = FrameLoop::Current();
  // Restarting the clock here keeps the time spent disabled out of the next step.
  seen = loop.Time().game;
  frames = loop.Every(Phase::Animation, [this] { Evaluate(); });
}

void TimelinePlayer::Disabled() { frames.Dispose(); }

void TimelinePlayer::Destroyed() {
  ++plays;
  End();
}

void TimelinePlayer::End() {
  // `play` is cleared first, so clips that are being stopped already see no playback, while
  // `ending` keeps the graph in memory.
  if (const auto ending = std::exchange(play, nullptr)) ending->End();
}

void TimelinePlayer::Play(TimelinePtr timeline) {
  const unsigned turn = ++plays;
  End();
  if (turn != plays) return;  // a stopping clip has started another timeline

  asset = std::move(timeline);
  time = 0;
  seen = FrameLoop::Current().Time().game;
  speed = 1;
  // Makes the first step include its starting point; without it, clips that start at 0 with no
  // duration would be skipped.
  jumped = true;
  if (!asset) return;

  const auto graph = std::make_shared<Graph>(asset);
  play = graph;
  for (const auto& track : asset->tracks) {
    const auto mute = muted.find(track->name);
    if (mute == muted.end() ? track->muted : mute->second) continue;
    auto& running = graph->tracks.emplace_back(track);
    for (const auto& clip : track->clips) running.clips.push_back({&clip, clip.make()});
  }
  graph->ForEachClip([&](Graph::Clip& clip) {
    if (!graph->over) Contained([&] { clip.behaviour->Created(*this); });
  });
  for (auto& track : graph->tracks) {
    if (graph->over || !track.data->makeMixer) continue;
    track.mixer = track.data->makeMixer();
    track.inputs.resize(track.clips.size());
    const auto target = targets.find(track.data);
    Contained([&] { track.mixer->Started(*this, target == targets.end() ? nullptr : target->second.Get()); });
  }
}

void TimelinePlayer::Stop() {
  if (!play) return;
  const unsigned turn = ++plays;
  End();
  // Doesn't emit if a stopping clip has begun another playback.
  if (turn == plays) stopped.OnNext({});
}

void TimelinePlayer::SetTime(double value) {
  time = value;
  jumped = true;
}

void TimelinePlayer::Evaluate() {
  const double now = FrameLoop::Current().Time().game;
  const double passed = (now - std::exchange(seen, now)) * speed;
  // Holds the graph while its clips run, as they may end or replace the playback.
  const auto graph = play;
  if (!graph) return;

  // Clips may set the time while it advances; that applies from the next frame on.
  const double end = graph->timeline->duration;
  constexpr double kShortestLoop = 0.001;  // a file may have a shorter one, which would repeat without end in a frame
  const bool loops = graph->timeline->loops && end >= kShortestLoop;
  bool withFrom = std::exchange(jumped, false);
  double from = time, to = time + passed;
  // With a duration of 2, a step from 1.9 to 2.2 crosses to 2, then goes on from 0, inclusive, to
  // 0.2.
  while (loops && to + FrameTime::kSlack >= end && !graph->over && !jumped) {
    graph->Cross(from, withFrom, end);
    from = 0;
    withFrom = true;
    to = std::max(0.0, to - end);
  }
  const bool ends = !loops && to + FrameTime::kSlack >= end;
  if (ends) to = std::max(from, end);
  // Stored before clips are called, so they read the new time and a SetTime of theirs isn't
  // overwritten.
  if (!jumped && !graph->over) time = to;
  graph->Cross(from, withFrom, to);
  graph->Show(to);
  if (ends && !jumped && !graph->over) Stop();
}

void TimelinePlayer::Bind(const TimelineTrackPtr& track, Weak<Entity> target) { targets[track] = target; }
void TimelinePlayer::SetMuted(const std::string& trackName, bool value) { muted[trackName] = value; }
void TimelinePlayer::SetReference(const std::string& key, Weak<Entity> target) { references[key] = target; }

Entity* TimelinePlayer::FindReference(const std::string& key) const {
  const auto found = references.find(key);
  return found == references.end() ? nullptr : found->second.Get();
}

}  // namespace engine
