#include "features/home/review/app_review_dialog.h"

#include "app/build_information/server_information.h"
#include "app/save_data/save_data.h"
#include "support/pointer.h"
#include "support/real_time.h"
#include "support/record.h"
#include "support/temporary_folder.h"
#include "ui/window_test.h"

namespace home {
namespace {

struct AppReviewDialogTest : ui::WindowTest {
  const support::TemporaryFolder folder;
};

TEST_F(AppReviewDialogTest, OpensStoreOnce) {
  auto& saved = app::SaveData::Instance();
  ASSERT_TRUE(support::StepInRealTime(loop, [load = saved.LoadAsync()] { return load.IsDone(); }));
  EXPECT_TRUE(ShowReview().IsDone()) << "there is nothing to ask";

  saved.SetData(app::SaveDataKey::AppReviewChecFlagkKey, true);
  EXPECT_TRUE(ShowReview().IsDone()) << "the game is in no store";

  app::ServerInformation::Instance().SetWorld("default", 1);
  app::ServerInformation::Instance().SetEtc(Record<proto::Etc>("StoreReviewUrl: 'https://store'"));
  saved.SetData(app::SaveDataKey::AppReviewChecFlagkKey, true);
  const auto review = ShowReview();
  loop.Step(1);
  EXPECT_FALSE(review.IsDone());
  support::Press("positiveButton");
  loop.Step(1);
  EXPECT_THAT(services.system->opened, testing::ElementsAre("https://store"));
  EXPECT_TRUE(review.IsDone());
  EXPECT_TRUE(ShowReview().IsDone());
}

}  // namespace
}  // namespace home
