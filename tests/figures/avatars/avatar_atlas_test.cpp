/*
 * Checks how an avatar's pictures are put together and named. Part textures are drawn into fixed
 * areas of one square atlas, and texture coordinates have to be remapped into the same areas to
 * find them again. Skin is coloured in two ways: by a key colour in the atlas and by a mask in the
 * icon.
 */
#include "figures/avatars/avatar_atlas.h"

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "figures/avatars/avatar_icon.h"
#include "figures/avatars/avatar_parts.h"

namespace figures {
namespace {

TEST(AvatarAtlas, PartsFillTheirAreas) {
  constexpr engine::Color32 kBlue{0, 0, 255, 255};
  const AtlasPart parts[] = {{EquipmentType::UpperBody, std::make_shared<engine::Bitmap>("", 128, 128, kBlue)},
                             {EquipmentType::Hair, std::make_shared<engine::Bitmap>("", 64, 64, kSkinKey)},
                             {EquipmentType::Device, nullptr}};
  // In an atlas of 256 the body covers 128 to 255 on both axes, and the hair starts at (64, 192),
  // so (63, 192) is just outside it and stays black. The hair is filled with the skin key, which
  // turns into the skin colour, here red. A part without a bitmap is allowed.
  const auto atlas = AvatarAtlasMaker::Combine(parts, {1, 0, 0}, 256);
  EXPECT_EQ(atlas.At(128, 128), kBlue);
  EXPECT_EQ(atlas.At(255, 255), kBlue);
  EXPECT_EQ(atlas.At(64, 192), (engine::Color32{255, 0, 0, 255}));
  EXPECT_EQ(atlas.At(63, 192), engine::kBlack.ToBytes());
  EXPECT_EQ(atlas.At(200, 10), engine::kBlack.ToBytes());
}

TEST(AvatarIconMaker, TintsOnlyTheSkin) {
  const auto picture = std::make_shared<engine::Bitmap>("", 2, 1, engine::Color32{200, 200, 200, 100});
  const auto mask = std::make_shared<engine::Bitmap>("", 2, 1, engine::kBlack.ToBytes());
  mask->At(1, 0) = engine::kWhite.ToBytes();
  // The white mask pixel multiplies the picture by the tint: 200 * (1, 0.5, 0.25) = (200, 100,
  // 50). Alpha stays at 100, and without a mask there is no icon.
  const auto icon = AvatarIconMaker::Create(picture, mask, {1, 0.5f, 0.25f});
  ASSERT_TRUE(icon);
  EXPECT_EQ(icon->At(0, 0), (engine::Color32{200, 200, 200, 100}));
  EXPECT_EQ(icon->At(1, 0), (engine::Color32{200, 100, 50, 100}));
  EXPECT_FALSE(AvatarIconMaker::Create(picture, nullptr, engine::kWhite));
}

TEST(AvatarAtlas, CoordinatesStayWithinTheArea) {
  const engine::Rect area = AvatarAtlasMaker::AreaOf(EquipmentType::UpperBody);
  // The area starts at 0.5 and is 0.5 wide. 1.5 is first limited to 1, giving 0.5 + 1 * 0.5 = 1,
  // while 0.5 gives 0.75.
  EXPECT_EQ(AvatarAtlasMaker::Remap({1.5, 0.5}, area), glm::vec2(1, 0.75));
  EXPECT_EQ(AvatarAtlasMaker::Remap({-0.25, 0.5}, area), glm::vec2(-0.125, 0.75));
}

TEST(AvatarPartNames, FollowFromTheModelIds) {
  // An artifact's bundle is its id plus 1000000, so 13001 gives 1013001; hair and faces use their
  // id as it is.
  const struct {
    AvatarPartNames names;
    const char *bundle, *mesh, *texture;
  } cases[] = {{AvatarPartNames::ForArtifact(ArtifactData(13001, 1)), "1013001", "h", "121300111"},
               {AvatarPartNames::ForArtifact(ArtifactData(1002, 3)), "1001002", "rh", "120100231"},
               {AvatarPartNames::ForHair(1020345, 2, 12), "1020345", "ha2", "122034511"},
               {AvatarPartNames::ForFace(1030007), "1030007", "f", "123000711"}};
  for (const auto& c : cases) {
    EXPECT_EQ(c.names.bundle, c.bundle);
    EXPECT_EQ(c.names.meshes.back().name, c.mesh);
    EXPECT_EQ(c.names.texture, c.texture);
  }
  EXPECT_THROW(AvatarPartNames::ForFace(7), engine::ArgumentOutOfRange);
}

}  // namespace
}  // namespace figures
