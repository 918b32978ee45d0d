/*
 * Starts a cue and turns the state of its playback into streams. The length is read before the cue
 * starts, then the constructor hooks `Poll` into the frame loop. Each poll publishes a position,
 * until the playback is removed and the end is emitted.
 */
#include "audio/sound_playing.h"

#include "engine/loop/frame_loop.h"

namespace audio {

std::shared_ptr<SoundPlaying> SoundPlaying::Play(SoundType type, const SoundId& cue) {
  const SoundPlayer player = Sound::Instance().GetPlayer(type, cue);
  const engine::TimeSpan span = player.GetLength(cue);
  // A negative span marks a loop. Without this case `SoundLength` would clamp it to zero.
  const SoundLength length = span < engine::TimeSpan() ? SoundLength::Infinite() : SoundLength(span);
  return std::shared_ptr<SoundPlaying>(new SoundPlaying(cue, length, player.Play(cue)));
}

SoundPlaying::SoundPlaying(SoundId id, SoundLength length, engine::Playback playback)
    : id(std::move(id)), length(length), playback(std::move(playback)) {
  // The callback holds a bare `this`, so the frame loop doesn't keep the object alive; observers
  // do, through their streams.
  polling << engine::FrameLoop::Current().Every(engine::Phase::EndOfFrame, [this] { Poll(); });
}

void SoundPlaying::Poll() {
  const auto self = shared_from_this();  // an observer may release the last reference
  const engine::PlaybackStatus status = playback.Status();
  position = status == engine::PlaybackStatus::Prepared
                 ? SoundDirectPosition::InPreparation()
                 : SoundDirectPosition(engine::TimeSpan::FromMilliseconds(static_cast<double>(playback.Time())));
  if (status != engine::PlaybackStatus::Removed) return;
  // Polling ends before the observers are told, so the end is emitted once.
  polling.Dispose();
  stopped.OnNext({});
  stopped.OnCompleted();
}

rx::Observable<SoundNormalizedPosition> SoundPlaying::ObserveNormalizedPosition() {
  return ObserveDirectPosition()
      .Select([whole = length](const SoundDirectPosition& played) { return played / whole; })
      .DistinctUntilChanged();
}

}  // namespace audio
