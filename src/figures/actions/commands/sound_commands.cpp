// Commands that play sound effects and voices.

#include "audio/sound.h"
#include "audio/voice_helper.h"
#include "figures/actions/commands/command.h"
#include "figures/actions/shared_parameters.h"
#include "figures/time/time_manager.h"

namespace figures {
namespace {

// Starts the sound once in Begin(); the end of the clip itself doesn't stop it.
struct PlaySeBehaviour : Command {
  std::string name;
  bool isContinueStateChange = false;
  DATA_FIELDS(name, isContinueStateChange)

  void Begin(Provider& character) override {
    SharedParameters* const shared = character.GetSharedParameters();
    if (!shared || name.empty()) return;
    // The two scales multiply: a global 2 and a character's 0.5 give normal speed. They are read
    // once, so this command doesn't pass on later changes.
    const float speed = TimeManager::GlobalScale() * character.GetTimeScale();
    const engine::Playback playback = audio::Sound::Instance().GetSePlayer(name).PlayBySpeed(name, speed);
    // Shares the playback under its name only if the sound is bound to the state; otherwise the
    // handle is dropped here.
    if (!isContinueStateChange) shared->SetSePlayback(name, playback);
  }
};

struct PlayVoiceBehaviour : Command {
  std::string name;
  DATA_FIELDS(name)

  void Begin(Provider& character) override {
    // The shared parameters serve only as a condition here; the voice isn't registered in them.
    if (character.GetSharedParameters() && !name.empty()) audio::VoiceHelper::Play(name);
  }
};

struct PlayAvatarVoiceBehaviour : Command {
  int index = 1;
  bool isPlayerOnly = false;
  DATA_FIELDS(index, isPlayerOnly)

  void Begin(Provider& character) override {
    if (!character.GetSharedParameters() || (isPlayerOnly && !character.IsPlayer())) return;
    // An empty id means that the avatar has no voice for this index, so nothing plays.
    if (const std::string cue = character.GetAvatarVoiceId(index); !cue.empty()) audio::VoiceHelper::Play(cue);
  }
};

}  // namespace

std::vector<CommandFamily> SoundCommands() {
  return {
      Family<PlayAvatarVoiceBehaviour>("PlayAvatarVoice"),
      Family<PlaySeBehaviour>("PlaySe"),
      Family<PlayVoiceBehaviour>("PlayVoice"),
  };
}

}  // namespace figures
