/*
 * Saves a picture of a small screen to a file, decodes it again and compares its size and pixels
 * with what was drawn.
 */
#include "engine/drawing/picture.h"

#include "drawing_test.h"
#include "engine/graphics/image_file.h"
#include "engine/io/files.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

using PictureTest = DrawingTest;

TEST_F(PictureTest, SavedFileHasTheScreensSize) {
  const support::TemporaryFolder folder;
  Image& corner = SceneObject::Make("corner").Add<Image>();
  corner.Rectangle().SetPlace({{0, 0}, {0, 0}, {0, 0}, {0, 0}, {400, 400}});
  corner.SetColor(kRed);
  // The folder "new" doesn't exist yet, so saving has to create it.
  SavePicture(folder.path / "new" / "poster.png");

  const TexturePtr file = DecodeTexture("poster", ReadFile(folder.path / "new" / "poster.png").value());
  const auto& picture = dynamic_cast<const Bitmap&>(*file);
  EXPECT_EQ(picture.width, 480);
  EXPECT_THAT(picture.At(50, 50), Shows(kRed));
  // 400 units at four units a pixel make a square 100 pixels wide.
  EXPECT_EQ(CountPixels(picture, kRed), 100 * 100);
}

}  // namespace
}  // namespace engine
