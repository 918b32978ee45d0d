/*
 * Loads the picture that a master constant names and fades it in over the base picture. Each early
 * return leaves the base as it was, so a missing constant or picture does no harm to the title.
 */
#include "features/home/title/title_background_overwrite.h"

#include "assets/loading/async_loading_manager.h"
#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/ui/image.h"
#include "master/master_util.h"

namespace home {

TitleBackgroundOverwrite::TitleBackgroundOverwrite() = default;
TitleBackgroundOverwrite::~TitleBackgroundOverwrite() = default;

engine::Task<> TitleBackgroundOverwrite::Overwrite() {
  const auto id = master::MasterUtil::GetConstantValue<uint32_t>("startup_background_resource");
  if (id == 0) co_return;
  const auto path = std::to_string(id);
  const auto request = assets::AsyncLoadingManager::Instance().Request(
      {.dataPath = path, .names = {path}, .option = assets::Option::Async | assets::Option::Optional});
  co_await request;
  const auto texture = request.GetData<engine::Texture>();
  // Tested before anything visible changes, so that the base isn't faded out without a
  // replacement.
  if (!texture) co_return;

  imageOverwrite->SetTexture(texture);
  imageOverwrite->Object().SetActive(true);
  // The two shares add up to 1: at 0.25 the base still has an alpha of 0.75.
  auto fade = engine::Tween::FromTo(0.f, 1.f, fadeSeconds, [this](float share) {
    imageBase->SetColor(engine::kWhite.WithAlpha(1 - share));
    imageOverwrite->SetColor(engine::kWhite.WithAlpha(share));
  });
  fade.SetTarget(*this).Play();
  co_await fade;
}

}  // namespace home
