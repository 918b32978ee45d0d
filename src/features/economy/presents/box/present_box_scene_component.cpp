#include "features/economy/presents/box/present_box_scene_component.h"

#include "audio/bgm_helper.h"
#include "audio/voice_helper.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "engine/ui/input.h"
#include "features/character/stats/rules/parameter_entity.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/rewards/item_get.h"
#include "net/api/shop_api.h"
#include "proto/reward.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/follow_others.h"
#include "ui/messages/general_message.h"
#include "ui/messages/notify_listener.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace economy {
namespace {

int PlayerPower() { return static_cast<int>(character::ParameterFactory::CreateByTotal({.useCache = true})->Power()); }

engine::Task<> TellGained(PresentGainingResult result) {
  common::Bonuses bonuses;
  for (const auto& primitive : result.gainedPresents) {
    if (const auto bonus = BonusOfPresent(primitive)) bonuses.push_back(*bonus);
  }
  if (!bonuses.empty()) co_await common::ItemGet::Open(std::move(bonuses));
}

engine::Task<> TellFailures(PresentGainingResult result) {
  if (!result.errorPresents.empty()) co_await ui::Inform(app::Term("PresentBox/FailedToReceive"));
  if (result.HasLeftovers()) co_await ui::Inform(result.ReceiveErrorMessage());
}

}  // namespace

engine::Task<> PresentBoxSceneComponent::StartAsync(scene::Scene& scene) {
  constexpr uint32_t kPresentsVoice = 20008;
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("PresentBox/LabelPresentBox"),
                                        .type = common::ContentType::PresentBox,
                                        .help = proto::FunctionalTutorialID::PresentBox});
  list.emplace(*scrollView);
  co_await hub.Refresh();

  SetUpTabs();
  subscriptions << hub.ObserveNumberOfPresents().Subscribe([this](uint32_t count) {
    totalCount->SetText(app::Term("PresentBox/Total", count));
    common::BadgePolling::Instance().SetState(common::ContentType::PresentBox, static_cast<int>(count));
  });
  const auto filled = hub.ObserveNumberOfPresents().Where([](uint32_t count) { return count > 0; }).Take(1);
  subscriptions << filled.Subscribe([](auto) {
    audio::VoiceHelper::VoiceStop();
    audio::VoiceHelper::Play(kPresentsVoice);
  });
  subscriptions << buttonToReceiveAll->ObserveClick().Subscribe([this](auto) { ReceiveAll(); });
  RunOn(rx::Observable<Receipt>(receipts), [this](const Receipt& receipt) { return Receive(receipt); });
  FollowGifts();
}

// Refusals don't matter here, unlike in ui::FollowOthers(): the server skips presents that are gone.
void PresentBoxSceneComponent::FollowGifts() {
  constexpr double kPollSeconds = 30;
  const auto notices = ui::NotifyListener::Instance().NotifyAsObservable().AsUnit();
  subscriptions << ui::ReloadAfter(notices.Merge(rx::Interval(kPollSeconds).AsUnit()), [this] { return LoadGifts(); });
}

// Buttons of the rows act at once, so the rows mustn't move under a finger.
engine::Task<> PresentBoxSceneComponent::LoadGifts() {
  const auto isUntouched = [] { return engine::Input::Current().Touches().empty(); };
  while (true) {
    const auto lists = co_await net::PresentApi::ListAsync().InBackground();
    if (isUntouched()) co_return hub.Apply(*lists);
    co_await engine::Until(isUntouched);  // the press may receive a present of these lists
  }
}

void PresentBoxSceneComponent::SetUpTabs() {
  tabs.emplace(*tabGroupView);
  std::vector<ui::TabNodePtr> nodes;
  for (const SubPresentBox& box : hub.SubBoxes()) {
    const auto node = nodes.emplace_back(tabs->CreateTabNode(nodes.size(), box.Name()));
    subscriptions << box.ObservePresents().Subscribe(
        [node](const PresentList& presents) { node->isShowBadge = !presents.empty(); });
  }
  tabs->Setup(nodes);
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](size_t index) { ShowBox(hub.SubBoxes()[index]); });
}

// A new tab starts at the top; changes within the shown tab keep the scroll position.
void PresentBoxSceneComponent::ShowBox(const SubPresentBox& box) {
  ShowList(box.Presents(), true);
  shownBox =
      box.ObservePresents().Skip(1).Subscribe([this](const PresentList& presents) { ShowList(presents, false); });
}

void PresentBoxSceneComponent::ShowList(const PresentList& presents, bool scrollReset) {
  if (IsDestroyed()) return;
  const auto show = [this](PresentView& row, const PresentPtr& present) {
    row.SetPresent(*present, clock.ObserveEverySecond(), [this, id = present->id] { receipts.OnNext({{id}, false}); });
  };
  list->SetList(presents, show, {}, scrollReset);
  buttonToReceiveAll->SetInteractable(!presents.empty());
}

void PresentBoxSceneComponent::ReceiveAll() {
  Receipt receipt{{}, true};
  for (const PresentPtr& present : hub.SubBoxes()[tabs->Selected()].Presents()) receipt.ids.push_back(present->id);
  receipts.OnNext(receipt);
}

engine::Task<> PresentBoxSceneComponent::Receive(Receipt receipt) {
  const int powerBefore = PlayerPower();
  const PresentGainingResult result = co_await hub.Gain(receipt.ids);
  if (IsDestroyed()) co_return;
  if (result.gainedPresents.size() > 1) {
    co_await TellGained(result);
    co_await TellFailures(result);
  } else {
    co_await TellFailures(result);
    co_await TellGained(result);
    ui::GeneralMessage::Instance().ChangeFightingPower(powerBefore, PlayerPower());
  }
  if (receipt.isAll) ui::TutorialEventSystem::Notify(ui::TutorialEvCode::PresentBox_NotifyReceiveAllCompleted);
}

}  // namespace economy
