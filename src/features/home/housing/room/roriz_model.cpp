#include "features/home/housing/room/roriz_model.h"

#include "app/settings/graphics_settings.h"
#include "engine/effects/blob_shadow.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "features/home/housing/room/summon_item_referencer.h"
#include "figures/data/bundle_request.h"

namespace home {

engine::Task<engine::Weak<engine::SceneObject>> LoadRorizModel(uint32_t resourceId,
                                                               engine::Weak<engine::SceneObject> anchor) {
  engine::RegisterComponents<SummonItemReferencer>();
  const std::string name = std::to_string(resourceId);
  const auto request = std::make_shared<figures::BundleRequest>(name, std::vector{name});
  co_await *request;
  const auto prefab = request->Get<engine::SceneObject>(name);
  if (!prefab) throw engine::InvalidOperation("The housing model " + name + " is missing.");
  engine::SceneObject& model = engine::Instantiate(*prefab, &OrCancel(anchor));
  model.SetActive(false);
  model.Subscriptions() << rx::Disposable([request] {});
  co_return model;
}

void AddItemShadow(engine::SceneObject& model, const glm::vec3& offset, const glm::vec2& size) {
  if (app::GraphicsSettings::Tier().shadowType == app::ShadowType::None || size == glm::vec2(0)) return;
  engine::SceneObject& shadow = engine::SceneObject::Make("shadow", &model);
  shadow.Transform().SetLocalPosition(offset);
  shadow.Transform().SetLocalScale({size.x, 1, size.y});
  shadow.Add<engine::BlobShadow>();
}

}  // namespace home
