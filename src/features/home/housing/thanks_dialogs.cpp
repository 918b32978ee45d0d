#include "features/home/housing/thanks_dialogs.h"

#include "app/stored_data/stored_context.h"
#include "audio/sound.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/tween/tween.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/home/housing/book/chara_book_dialog.h"
#include "features/home/housing/placement/housing_item_icon.h"
#include "features/home/housing/roriz_dialog.h"
#include "master/look_up.h"
#include "net/api/roriz_api.h"
#include "pmaster/item.pb.h"
#include "pmaster/roriz.pb.h"
#include "proto/roriz.pb.h"

namespace home {
namespace {

constexpr auto kThanksShown = ui::TutorialEvCode::Field_RorizThanksListDialogOpen;

CharaBookData BookEntryOf(const proto::RorizVisitorReturnReward& reward) {
  return RorizCharaBookRepository(app::StoredContext::Instance()).FindById(reward.equipment_id());
}

}  // namespace

engine::Task<> OpenThanksList(std::shared_ptr<const proto::RorizVisitorReturn> returns,
                              std::vector<uint32_t> closeness) {
  co_await RunRorizDialog<RorizThanksListDialogView>([=](auto& view) { view.Setup(returns, closeness); }, kThanksShown);
}

engine::Task<> ReceiveThanksReward(RorizSummonItemType slot, uint32_t lineupId) {
  const auto reply = co_await net::RorizApi::ItemReceiveAsync(slot, lineupId);
  RunRorizDialog<RorizReceiveThanksRewardDialogView>([reply](auto& view) { view.Setup(reply->receive_reward()); },
                                                     kThanksShown)
      .Forget();
}

void RorizThanksListNodeView::Setup(const proto::RorizVisitorReturnReward& reward, uint32_t closeness) {
  const CharaBookData entry = BookEntryOf(reward);
  ShowVisitorPicture(*thumbnail, entry);
  charaName->SetText(VisitorName(entry));
  itemTaps = ShowHousingItem(*itemIcon, *master::Find<pmaster::Item>(reward.item_id()));
  increaseCloseness->Object().SetActive(reward.add_point() != 0);
  increaseCloseness->SetText(engine::Format("+{0}", reward.add_point()));
  maxCloseness = entry.master->max_visitor_point();
  ShowCloseness(static_cast<float>(closeness));
  rewards->OpenDetailsOnTap();
  rewards->SetBonuses(common::BonusFactory::CreateBonusListSummaryByRewardInfoList(reward.receive_reward_list()));
  rootReceived->SetActive(reward.is_received());
}

void RorizThanksListNodeView::ShowCloseness(float closeness) {
  gauge->SetFillAmount(GaugeRate(closeness, maxCloseness));
  currentCloseness->SetText(ProgressText(static_cast<uint32_t>(closeness), maxCloseness));
}

void RorizThanksListDialogView::Setup(std::shared_ptr<const proto::RorizVisitorReturn> returns,
                                      std::vector<uint32_t> closeness) {
  list->UseCells<RorizThanksListNodeView>();
  list->ResetList(returns->receive_reward_list_size(), [returns, closeness](engine::SceneObject& cell, int index) {
    cell.Get<RorizThanksListNodeView>()->Setup(returns->receive_reward_list(index),
                                               closeness.at(static_cast<size_t>(index)));
  });
}

void RorizReceiveThanksRewardDialogView::Setup(const proto::RorizVisitorReturnReward& reward) {
  subscriptions << buttonOk->ObserveClick().Subscribe([this](auto) { SendResult(); });
  const uint32_t closeness = BookEntryOf(reward).Closeness();
  thanksReward->Setup(reward, closeness);
  if (reward.add_point() == 0) return;
  Run(CountUp(static_cast<float>(closeness - std::min(reward.add_point(), closeness)), static_cast<float>(closeness)));
}

engine::Task<> RorizReceiveThanksRewardDialogView::CountUp(float from, float to) {
  thanksReward->ShowCloseness(from);
  co_await engine::Seconds(animationDelaySeconds);
  for (const char* const cue : {"se_ui_men_32", "se_ui_men_34"}) audio::Sound::Instance().InBuildSePlayer().Play(cue);
  receiveEffect->Play();
  const auto show = [this](float closeness) { thanksReward->ShowCloseness(closeness); };
  subscriptions << engine::Tween::FromTo(from, to, animationTimeSeconds, show).Play().Owned();
}

}  // namespace home
