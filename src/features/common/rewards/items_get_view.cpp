#include "features/common/rewards/items_get_view.h"

#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "ui/effects/appear_animation.h"
#include "ui/sounds/in_build_se.h"

namespace common {
namespace {

std::string DeliveryDescription(master::RewardDeliveryType type) {
  using enum master::RewardDeliveryType;
  switch (type) {
    case None:
    case MaxAsTrash:
      return {};
    case MaxAsPresent:
      return app::Term("DeliveryTypeMaxAsPresent").ToString();
    case AsPresent:
      return app::Term("DeliveryTypeAsPresent").ToString();
    case AsGuild:
      return app::Term("DeliveryTypeAsGuild").ToString();
    case MaxAsEquipment:
      return app::Term("DeliveryTypeMaxAsEquipment").ToString();
  }
  engine::LogError(engine::Format("Undefined type({0}).", static_cast<uint32_t>(type)));
  return {};
}

}  // namespace

void ItemsGetView::Setup(Bonuses bonuses, const ItemGetOptions& options) {
  titleText->SetText(options.title.value_or(app::Term("ItemGet").ToString()));
  const std::string delivery = DeliveryDescription(options.rewardDeliveryType);
  deliveryDescriptionText->SetText(delivery);
  deliveryDescriptionText->Object().SetActive(!delivery.empty());
  subscriptions << skipButton->ObserveClick().Subscribe([this](auto) {
    skipButton->Object().SetActive(false);
    expProgressBar->Skip();
  });
  Run(Present(std::move(bonuses), options.jobExpArgs));
}

engine::Task<> ItemsGetView::Present(Bonuses bonuses, std::optional<JobExperienceArgs> jobExp) {
  const size_t perPage = iconView.size();
  const size_t pages = std::max<size_t>((bonuses.size() + perPage - 1) / perPage, 1);
  buttonOk->SetInteractable(false);
  for (size_t number = 1; number <= pages; ++number) {
    page->SetText(engine::Format("({0} / {1})", number, pages));
    page->Object().SetActive(pages > 1);
    co_await ShowPage(std::span(bonuses).subspan((number - 1) * perPage));
    if (number == pages && jobExp) co_await ShowJobExperience(*jobExp);
    const bool hasPagesToSkip = number + 1 < pages;
    if (co_await UntilOk(hasPagesToSkip) == Answer::Skip) number = pages - 1;
  }
  closed.OnNext({});
}

// Shows as many of the bonuses as fit, the first ones first.
engine::Task<> ItemsGetView::ShowPage(std::span<const Bonus> bonuses) {
  pageRoot->SetActive(false);  // so that the icons pop in again
  for (size_t slot = 0; slot < iconView.size(); ++slot) {
    BonusIconView& icon = *iconView[slot];
    icon.Active(slot < bonuses.size());
    if (slot >= bonuses.size()) continue;
    icon.SetBonus(bonuses[slot]);
    icon.ShowName(true);
    icon.SetButtonInteractable(false);
  }
  pageRoot->SetActive(!bonuses.empty());
  ui::Play(ui::InBuildSe::ItemGet);
  co_await ui::UntilAppeared(*pageRoot);
}

engine::Task<> ItemsGetView::ShowJobExperience(JobExperienceArgs jobExp) {
  if (jobExp.HasChangeExp()) {
    skipButton->Object().SetActive(jobExp.HasJobLeveledUp());  // within a level there is nothing to skip
    expProgressBar->Setup(jobExp);
    co_await expProgressBar->Show();
    skipButton->Object().SetActive(false);
  }
  if (!jobExp.HasJobLeveledUp()) co_return;
  if (pageRoot->IsActive()) co_await UntilOk();  // the level-up replaces the rewards
  rewardsRoot->SetActive(false);
  jobLvUp->Setup(jobExp);
  co_await jobLvUp->Show();
}

engine::Task<ItemsGetView::Answer> ItemsGetView::UntilOk(bool offersSkip) {
  const auto ok = buttonOk->ObserveClick().Select([](auto) { return Answer::Ok; });
  const auto skip = skipButton->ObserveClick().Select([](auto) { return Answer::Skip; });
  skipButton->Object().SetActive(offersSkip);
  buttonOk->SetInteractable(true);
  const Answer answer = co_await engine::FirstOf(ok.Merge(skip));
  buttonOk->SetInteractable(false);
  skipButton->Object().SetActive(false);
  co_return answer;
}

}  // namespace common
