#include "features/common/rewards/item_get.h"

#include "engine/errors.h"
#include "engine/task/waits.h"
#include "features/common/rewards/items_get_view.h"
#include "features/common/rewards/rules/bonus_factory.h"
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

}  // namespace common
