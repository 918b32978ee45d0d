#include "ui/followers/scale_to_fit.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/rect_transform.h"

namespace ui {
namespace {

TEST(ScaleToFit, ShrinksARowOfIcons) {
  engine::FrameLoop loop;
  engine::RegisterComponents<ScaleToFit>();
  for (const int icons : {1, 2, 9}) {
    std::string row;
    for (int i = 0; i < icons; ++i) row += R"({ "@name": "icon", "@size": 90 },)";
    row.pop_back();
    auto& list = engine::Build<engine::SceneObject>({.layout = engine::Layout::Parse(R"({
      "@at": "LowerLeft", "@size": [200, 90], "@stack": [ { "@gap": 10, "@components": [ { "@type": "ScaleToFit" } ], "@row": [)" +
                                                                                     row + "] } ] }")});
    loop.Step();
    const engine::SceneObject& content = list.ChildAt(0);
    const auto edge = [&](size_t icon, size_t corner) {
      return engine::RectTransform::Of(content.ChildAt(icon)).WorldCorners()[corner].x;
    };
    EXPECT_NEAR(edge(0, 0), 0, 0.1) << icons;
    EXPECT_NEAR(edge(size_t(icons) - 1, 2), icons == 1 ? 90 : icons == 2 ? 190 : 200, 0.5) << icons;
  }
}

}  // namespace
}  // namespace ui
