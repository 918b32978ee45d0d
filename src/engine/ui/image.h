// Pictures: sprites, and whole textures.

#pragma once

#include "engine/ui/graphic.h"
#include "engine/ui/layout_pass.h"

namespace engine {

enum class ImageType {
  Simple = 0,  // stretched
  Sliced,      // its borders keep their size
  Tiled,       // repeated: the texture coordinates run on beyond 1
  Filled,      // only a part of it
};
enum class FillMethod {
  Horizontal,  // from the left
  Vertical,    // from below
  Radial,      // like the hand of a clock
};

// When a picture and its rectangle differ in shape.
enum class ImageFit {
  Stretch,
  Contain,  // all of it is seen, in the middle
  Cover,    // it fills the rectangle, and its edges are cut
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
  void SetFillAmount(float value);  // kept between 0 and 1

  // As large as the sprite.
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
  // The part of the texture that is shown, in shares of it.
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
