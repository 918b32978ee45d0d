// Graphics that show a sprite or a whole texture.

#pragma once

#include "engine/ui/graphic.h"
#include "engine/ui/layout_pass.h"

namespace engine {

enum class ImageType {
  Simple = 0,  // stretched
  Sliced,      // its borders keep their size
  Tiled,       // repeated, with texture coordinates beyond 1
  Filled,      // only a part is shown, as in a gauge
};
enum class FillMethod {
  Horizontal,  // from left to right
  Vertical,    // from bottom to top
  Radial,      // clockwise
};

// How a picture is shown if its aspect ratio differs from its rectangle's.
enum class ImageFit {
  Stretch,
  Contain,  // shows the whole picture, centred
  Cover,    // fills the rectangle and cuts off the rest
};

class Image : public Graphic, public LayoutContent {
 public:
  const SpritePtr& Sprite() const { return sprite; }
  void SetSprite(SpritePtr value);

  ImageType Type() const { return type; }
  void SetType(ImageType value);
  void SetFit(ImageFit value);  // for simple and filled images
  void SetFillCenter(bool value);
  float FillAmount() const { return fillAmount; }
  void SetFillAmount(float value);  // limited to 0 to 1

  // Resizes the rectangle to the sprite's size.
  void SetNativeSize();
  float PreferredSize(Axis axis) const override;
  TexturePtr MainTexture() const override { return Sprite() ? Sprite()->texture : nullptr; }

 protected:
  void BuildMesh(UiMesh& mesh, const Rect& place) const override;

 private:
  Setting<SpritePtr> sprite{this, "sprite"};
  Setting<ImageType> type{this, "type", ImageType::Simple};
  Setting<bool> fillCenter{this, "fillCenter", true};
  Setting<float> fillAmount{this, "fillAmount", 1};
  Setting<FillMethod> fillMethod{this, "fillMethod", FillMethod::Horizontal};
  Setting<ImageFit> fit{this, "fit", ImageFit::Stretch};
};

class RawImage : public Graphic {
 public:
  const TexturePtr& Texture() const { return texture; }
  void SetTexture(TexturePtr value);
  // Sets the visible part of the texture in texture coordinates.
  void SetUVRect(const Rect& value);
  void SetFit(ImageFit value);
  void SetNativeSize();
  TexturePtr MainTexture() const override { return texture; }

 protected:
  void BuildMesh(UiMesh& mesh, const Rect& place) const override;

 private:
  Setting<TexturePtr> texture{this, "texture"};
  Setting<Rect> uvRect{this, "uvRect", Rect{0, 0, 1, 1}};
  Setting<ImageFit> fit{this, "fit", ImageFit::Stretch};
};

}  // namespace engine
