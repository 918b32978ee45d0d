// Draws icons that consist of several pictures into a texture, once for each icon. Everybody who shows the same icon
// shares the texture:
//
//   const engine::TexturePtr symbol = maker.GetTexture(data);   // exists as long as there are references
//
// Each kind of icon has a view with a SetView(data), and its own maker:
//
//   struct GuildSymbolTextureMaker : TextureMaker<GuildSymbolView, GuildSymbolData> {};

#pragma once

#include <limits>

#include "assets/cache/cache_resource_provider.h"
#include "engine/camera/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/rect_transform.h"

namespace assets {

// Data with the same GetCacheKey() share a texture.
template <class View, class Data>
class TextureMaker : public engine::Component {
 public:
  engine::TexturePtr GetTexture(const Data& data) {
    if (!IsCache(data) && textures.CurrentCapacity() >= kKeptUnused) textures.ReleaseUnused();
    return textures.GetOrCreate(data.GetCacheKey(), 1, [&] { return Draw(data); });
  }
  // Tells whether the texture exists, so that the pictures in the data needn't be loaded.
  bool IsCache(const Data& data) const { return textures.Contains(data.GetCacheKey()); }

 protected:
  void Created() override {
    camera->SetEnabled(false);
    canvas->Object().SetActive(false);
  }

 private:
  // The canvas exists only while it is drawn, so players never see or touch it.
  std::shared_ptr<engine::RenderTexture> Draw(const Data& data) {
    const auto texture = std::make_shared<engine::RenderTexture>(data.GetCacheKey(), textureWidth, textureHeight);
    canvas->Object().SetActive(true);
    sourceView->SetView(data);
    FillTheScreen();
    engine::LayoutNow(canvas->Object());
    camera->target = texture;
    camera->Render();
    camera->target.reset();
    canvas->Object().SetActive(false);
    return texture;
  }

  // Makes the canvas fill the screen, which is what the camera draws.
  void FillTheScreen() {
    const glm::vec2 size(textureWidth.Get(), textureHeight.Get());
    canvas->Rectangle().SetPlace({{0, 0}, {0, 0}, {0, 0}, {0, 0}, size});
    engine::Transform& place = canvas->Object().Transform();
    place.SetPosition({0, 0, 0});
    place.SetScale({engine::ScreenRect().Size() / size, 1});
    canvas->Object().SetLayer(engine::Layer("Icon"), true);
    camera->layers = engine::LayerMask({"Icon"});
  }

  engine::Setting<int> textureWidth{this, "textureWidth", 128}, textureHeight{this, "textureHeight", 128};
  engine::Ref<engine::UiCamera> camera{this, "camera"};
  engine::Ref<engine::Canvas> canvas{this, "canvas"};
  engine::Ref<View> sourceView{this, "sourceView", engine::Under{"canvas"}};
  static constexpr int kKeptUnused = 32;  // limits unused textures only
  CacheResourceProvider<engine::RenderTexture> textures{std::numeric_limits<int>::max()};
};

}  // namespace assets
