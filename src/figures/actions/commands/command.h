// Timeline clips that control a character. To add a command family, derive from Command, list its members in
// DATA_FIELDS, and add a line to the table at the end of its file.

#pragma once

#include "engine/timeline/timeline_player.h"
#include "figures/actions/command_provider.h"

namespace figures {

using Provider = IStateMachineCommandProvider;

// The provider of a timeline's character; null once that is destroyed.
class ProviderHandle {
 public:
  ProviderHandle() = default;
  explicit ProviderHandle(const engine::TimelinePlayer& player);

  Provider* Get() const { return source ? source->CommandProvider() : nullptr; }

 private:
  engine::Weak<IStateMachineCommandProviderSource> source;
};

// A command does nothing in a timeline without a provider.
class Command : public engine::ClipBehaviour {
 public:
  void ReadFields(FieldReader&) {}

 protected:
  virtual void Begin(Provider&) {}
  // Called each frame within the clip. `progress` is 0 to 1.
  virtual void Tick(Provider&, float /*progress*/) {}
  // Called each frame while the clip's weight is above 0. If clips overlap, the later one's values remain.
  virtual void Blend(Provider&, float /*progress*/) {}
  // Called at the end of the clip, or if the state ends within it.
  virtual void End(Provider&) {}

  const ProviderHandle& Handle() const { return provider; }
  double ClipTime() const { return clipTime; }

 private:
  void Created(engine::TimelinePlayer& player) final { provider = ProviderHandle(player); }
  void Started(const engine::ClipMoment& moment) final;
  void Frame(const engine::ClipMoment& moment) final;
  void Stopped() final;

  ProviderHandle provider;
  double clipTime = 0;
};

float ProgressOf(const engine::ClipMoment& moment);
inline bool HasWeight(const engine::ClipMoment& moment) { return moment.weight > 1e-6f; }

// Maps a track's "type" to its command.
struct CommandFamily {
  using MakeBehaviour = decltype(engine::TimelineClip::make);

  std::string_view type;
  MakeBehaviour (*read)(FieldReader& clip);
  engine::TrackTarget target = engine::TrackTarget::None;
  decltype(engine::TimelineTrack::makeMixer) makeMixer = {};
};

template <class Behaviour>
CommandFamily::MakeBehaviour ReadBehaviour(FieldReader& clip) {
  Behaviour authored;
  authored.ReadFields(clip);
  return [authored] { return std::make_unique<Behaviour>(authored); };
}

template <class Behaviour>
CommandFamily Family(std::string_view type) {
  return {type, &ReadBehaviour<Behaviour>};
}

template <class Behaviour, class Mixer>
CommandFamily FamilyWithMixer(std::string_view type) {
  return {type, &ReadBehaviour<Behaviour>, engine::TrackTarget::None, [] { return std::make_unique<Mixer>(); }};
}

// One table for each file in this folder.
std::vector<CommandFamily> AnimationCommands();
std::vector<CommandFamily> AppearanceCommands();
std::vector<CommandFamily> BattleStateCommands();
std::vector<CommandFamily> CameraCommands();
std::vector<CommandFamily> EffectCommands();
std::vector<CommandFamily> MovementCommands();
std::vector<CommandFamily> ScreenCommands();
std::vector<CommandFamily> SoundCommands();
std::vector<CommandFamily> TwoEndedEffectCommands();

const std::vector<CommandFamily>& AllCommandFamilies();
const CommandFamily* FindCommandFamily(std::string_view type);  // null if the type is unknown

}  // namespace figures
