#include "audio/bgm_helper.h"

#include "engine/errors.h"
#include "engine/loop/callback_list.h"
#include "engine/text/format.h"

namespace audio {

std::string CueName::ResolveBGM(uint32_t id) {
  constexpr uint32_t kFirstComposedId = 10'000;
  if (id < kFirstComposedId) {
    const engine::CueSheet* const music = Sound::Instance().Cues("991100000");
    const engine::Cue* const cue = music ? music->Find(static_cast<int>(id)) : nullptr;
    return cue ? cue->name : std::to_string(id);
  }
  constexpr const char* kCategories[] = {"twn", "dgn", "fld", "btl", "adv", "mnu", "title"};
  const uint32_t category = id / 100 % 10;
  if (category < 1 || category > std::size(kCategories))
    throw engine::ArgumentError(engine::Format("Invalid category. id:{0}.", id), "id");
  return engine::Format("bgm_{0}_{1:D2}", kCategories[category - 1], id % 100);
}

void BgmHelper::PlayById(uint32_t musicId) {
  if (musicId == 0) return;
  engine::RunContained([musicId] { Sound::Instance().PlayBGM(CueName::ResolveBGM(musicId)); });
}

}  // namespace audio
