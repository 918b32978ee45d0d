#include "features/gvg/field/field_object_root.h"

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"

namespace gvg {
namespace {

constexpr int kCorners = 301;

struct FieldObjectRootTest : testing::Test {
  engine::FrameLoop loop;
  FieldObjectRoot& field = engine::Build<FieldObjectRoot>();
};

TEST_F(FieldObjectRootTest, GroundHasTwoTrianglesPerCell) {
  EXPECT_THROW(field.GenerateFieldModel(), engine::ArgumentError);
  for (int i = 0; i < kCorners * kCorners; ++i)
    field.modelData.vertices.emplace_back(i % kCorners, i % kCorners, i / kCorners);  // a slope
  field.GenerateFieldModel();

  const engine::MeshPtr ground = field.Object().GetInChildren<engine::MeshRenderer>()->mesh;
  ASSERT_EQ(ground->triangles.size(), 540'000u);
  EXPECT_THAT(std::vector(ground->triangles.begin(), ground->triangles.begin() + 7),
              testing::ElementsAre(0, 301, 302, 0, 302, 1, 301));
  EXPECT_EQ(ground->triangles.back(), 299 + 299 * kCorners + 1);
  EXPECT_EQ(ground->uv[0].at(5 + 7 * kCorners), glm::vec2(5, 7));
  EXPECT_LT(glm::distance(ground->normals.at(5 + 7 * kCorners), glm::normalize(glm::vec3(-1, 1, 0))), 1e-5f);
}

TEST_F(FieldObjectRootTest, PropsHaveTwinsOnOppositeHalf) {
  engine::SceneObject& rock = engine::SceneObject::Make("rock");
  rock.Transform().SetPosition({10, 2, 40});
  rock.Transform().SetAngles({0, 30, 0});
  field.scale = 10;
  field.propData.prefabs = {
      {PropType::Rock, {std::shared_ptr<const engine::SceneObject>(std::shared_ptr<void>(), &rock)}}};
  field.propData.propDataList = {{rock.Transform(), PropType::Rock, 0}, {rock.Transform(), PropType::Rock, 0}};
  field.propData.propDataList[1].hasSymmetry = false;
  field.GeneratePropObjects();

  const engine::SceneObject& props = *field.Object().Child("propRoot");
  ASSERT_EQ(props.Children().size(), 3u);
  const engine::Transform &first = props.ChildAt(0).Transform(), &twin = props.ChildAt(1).Transform();
  EXPECT_EQ(first.Position(), glm::vec3(100, 20, 400));
  EXPECT_EQ(first.Scale(), glm::vec3(10));
  EXPECT_EQ(twin.Position(), glm::vec3(2900, 20, 2600));
  EXPECT_NEAR(twin.Angles().y, 210, 1e-3);

  field.DestroyPropObjects();
  EXPECT_TRUE(props.Children().empty());
  field.propData.propDataList = {{rock.Transform(), PropType::Tree, 0}};
  EXPECT_THROW(field.GeneratePropObjects(), engine::ArgumentError);
}

}  // namespace
}  // namespace gvg
