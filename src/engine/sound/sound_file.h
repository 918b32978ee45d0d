// Decodes sounds: WAV and Ogg Vorbis files.

#pragma once

#include <string_view>

#include "engine/sound/synthesizer.h"

namespace engine {

// Takes a while: call it on a worker. The mixer must be open, as the samples get its format. Throws FormatError.
Samples DecodeSoundFile(std::string_view bytes);

}  // namespace engine
