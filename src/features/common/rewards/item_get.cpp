#include "features/common/rewards/item_get.h"

#include "engine/task/waits.h"
#include "features/common/rewards/item_get/items_get_view.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "pmaster/reward.pb.h"
#include "schema/each_row.h"
#include "ui/resident_view.h"

namespace common {
namespace {

bool KeepsItsOwnIcon(const Bonus& bonus) {
  using enum BonusType;
  return bonus.type == Equipment || bonus.type == Rune || bonus.type == HatenaEquipment || bonus.type == HatenaRune;
}

}  // namespace

engine::Task<> ItemGet::Open(Bonuses bonuses, ItemGetOptions options) {
  const auto setup = [merged = BonusFactory::CompressBonuses(bonuses, KeepsItsOwnIcon), options](ItemsGetView& view) {
    view.Setup(merged, options);
  };
  const auto dialog = ui::ClosableDialog<ItemsGetView>::Builder(ui::ResidentView<ItemsGetView>(), setup)
                          .SetSpawner(ui::NoObjectPooling)
                          .BuildOnWindow();
  co_await dialog->UntilDisposed();
  if (!dialog->GivenAnswer()) throw engine::Cancelled();
}

engine::Task<> ItemGet::Open(master::Rows<pmaster::Reward> rewards, std::optional<JobExperienceArgs> jobExpArgs) {
  auto bonuses = schema::MakeEach(rewards, [](const auto* reward) {
    return BonusFactory::Create(
        {static_cast<BonusType>(reward->target_type()), reward->target_id(), reward->quantity()});
  });
  return Open(std::move(bonuses), {.jobExpArgs = std::move(jobExpArgs)});
}

}  // namespace common
