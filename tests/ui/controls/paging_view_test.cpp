#include "ui/controls/paging_view.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "support/pointer.h"

namespace ui {
namespace {

TEST(PagingViewTest, IsHiddenBeforeTheFirstPage) {
  engine::FrameLoop loop;
  auto& paging = engine::Build<PagingView>();
  EXPECT_FALSE(paging.Object().IsActive());

  std::vector<int> pages;
  paging.Subscriptions() << paging.ObservePageChange().Subscribe([&](int page) { pages.push_back(page); });
  paging.SetPage(2, 120, 50);
  for (const char* const button : {"previousButton", "nextButton"}) support::Press(button);
  EXPECT_THAT(pages, testing::ElementsAre(1, 3));
}

}  // namespace
}  // namespace ui
