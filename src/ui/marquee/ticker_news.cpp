#include "ui/marquee/ticker_news.h"

#include "app/ticker.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/rune.pb.h"
#include "streaming/notify.pb.h"
#include "ui/marquee/general_marquee.h"

namespace ui {
namespace {

std::string EquipmentName(uint32_t id) {
  const auto equipment = master::Find<pmaster::Equipment>(id);
  return equipment ? master::GetName(*equipment) : "";
}
std::string RuneName(uint32_t id) {
  const auto rune = master::Find<pmaster::Rune>(id);
  return rune ? master::MasterUtil::GetText(rune->text_name()) : "";
}
uint32_t RuneRarity(uint32_t id) {
  const auto rune = master::Find<pmaster::Rune>(id);
  return rune ? rune->rarity() : 0;
}

}  // namespace

rx::Disposable ShowTickerNews(const rx::Observable<std::shared_ptr<const LumoNotify::NotifyEvent>>& notices) {
  return notices.Subscribe([](const auto& notice) {
    if (notice->event_case() != LumoNotify::NotifyEvent::kTicker || !app::ShowsTicker()) return;
    const auto line = app::ReadTicker(notice->ticker(), {EquipmentName, RuneName, RuneRarity});
    if (line) GeneralMarquee::Instance().Post(*line);
  });
}

}  // namespace ui
