#include "features/guild/hall/rules/guild_args.h"

#include "audio/bgm_helper.h"
#include "scene/args/social_args.h"

namespace guild {

scene::SceneArgPtr GuildRankingArg() {
  const auto arg = std::make_shared<scene::RankingArgs>();
  arg->rankingId = 11;
  arg->bgmCueName = audio::BgmHelper::kGuildCueName;
  return arg;
}

}  // namespace guild
