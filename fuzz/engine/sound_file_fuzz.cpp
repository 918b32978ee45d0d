// Decodes recorded sounds.

#include <SDL2/SDL_mixer.h>

#include "engine/sound/sound_file.h"
#include "support/fuzzer.h"

// Decodes sounds with the mixer open, starting from a tiny WAV file.
std::vector<std::string> fuzz::Seeds() {
  // Eight samples of 16 bits at 22,050 Hz.
  return {std::string("RIFF\x34\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x22\x56\0\0\x44\xac\0\0\2\0\x10\0data\x10\0\0\0", 44) +
          "0123456789abcdef"};
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  // Runs once for the process. The dummy driver is chosen before opening, so no sound device is
  // needed.
  static const bool isOpen = [] {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    return Mix_OpenAudio(engine::kSampleRate, AUDIO_S16SYS, 2, 1024) == 0;
  }();
  Require(isOpen, "The mixer doesn't open.");
  engine::DecodeSoundFile(input);
}
