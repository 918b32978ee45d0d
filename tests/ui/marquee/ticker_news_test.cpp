#include "ui/marquee/ticker_news.h"

#include "app/save_data/save_data.h"
#include "engine/errors.h"
#include "engine/rx/subject.h"
#include "engine/ui/text.h"
#include "streaming/notify.pb.h"
#include "support/master.h"
#include "support/pointer.h"
#include "support/real_time.h"
#include "support/temporary_folder.h"
#include "ui/window_test.h"

namespace ui {
namespace {

struct TickerNewsTest : WindowTest {
  const support::TemporaryFolder folder;
};

TEST_F(TickerNewsTest, NewsMoveAcrossTheScreen) {
  const support::MasterInTest master("equipment { id: 7 text_name: 3 } text_lang { id: 3 text: 'Sword' }");
  auto& saved = app::SaveData::Instance();
  ASSERT_TRUE(support::StepInRealTime(loop, [load = saved.LoadAsync()] { return load.IsDone(); }));
  rx::Subject<std::shared_ptr<const LumoNotify::NotifyEvent>> notices;
  const auto showing = ShowTickerNews(notices);
  const auto tell = [&](const std::string& ticker) {
    const auto notice = std::make_shared<LumoNotify::NotifyEvent>();
    notice->set_ticker(ticker);
    notices.OnNext(notice);
    for (int i = 0; i < 4; ++i) loop.Step(0.5);  // until it is visible
  };
  const char* const found = R"({"id": 6, "view": ["Ann"], "extra": {"equipment_id": 7, "enhancement_value": 9}})";
  saved.SetData(app::SaveDataKey::ConfigurationsShowFeedTicker, false);
  tell(found);
  EXPECT_THROW(support::FindVisible("GeneralMarqueeView(Clone)/text"), engine::InvalidOperation)
      << "nobody wants to see it";
  saved.SetData(app::SaveDataKey::ConfigurationsShowFeedTicker, true);
  tell(found);
  EXPECT_EQ(support::FindVisible("GeneralMarqueeView(Clone)/text").Get<engine::Text>()->String(), "Ticker_6");
  showing.Dispose();
}

}  // namespace
}  // namespace ui
