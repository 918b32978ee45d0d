/*
 * Shows the player's and the guild's currency amounts in the header and opens a panel with the orb
 * amounts in detail. Created subscribes to the stored data and the guild, and each change is
 * written to the slot that the currency's enum value selects. HoldAmounts freezes the orb and
 * player amounts through a count that the blocks on one loop share. The panel's close handlers
 * live in whileOpen, apart from the lasting subscriptions.
 */
#include "features/common/header/header_menu_currencies_block.h"

#include "app/context/guild_context.h"
#include "app/currency.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "engine/loop/per_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/input.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "proto/user_data.pb.h"
#include "puser/player.pb.h"
#include "puser/roriz.pb.h"
#include "scene/back_key_event.h"

namespace common {
namespace {

// Slots are counted up to InteriorCoin, so a currency placed after it in the enum would get none.
constexpr size_t kCurrencyCount = size_t(HeaderCurrency::InteriorCoin) + 1;

constexpr std::pair<HeaderCurrency, app::Currency> kPlayerCurrencies[] = {
    {HeaderCurrency::Dodo, app::Currency::Dodo},
    {HeaderCurrency::GuildCoin, app::Currency::GuildCoin},
    {HeaderCurrency::Mileage, app::Currency::Mileage},
    {HeaderCurrency::YellPoint, app::Currency::YellPoint},
    {HeaderCurrency::Jewel, app::Currency::Topaz},
    {HeaderCurrency::RorizCoin, app::Currency::RorizCoin},
    {HeaderCurrency::InteriorCoin, app::Currency::InteriorCoin},
};

// The count is behind a shared pointer so that a guard can still lower it after this holder is
// gone.
struct Holds {
  std::shared_ptr<rx::ReactiveProperty<int>> count = std::make_shared<rx::ReactiveProperty<int>>();
};

// Emits the latest values, except while a HoldAmounts() guard lives.
template <class T>
rx::Observable<T> WhileFree(const rx::Observable<T>& values) {
  // The count takes part as a stream, so its fall to 0 emits the newest value that was held back.
  // Filtering the values alone would leave the old amount on screen until the next change.
  return values.CombineLatest(engine::PerLoop<Holds>().count->Observe())
      .Where([](const auto& latest) { return latest.second == 0; })
      .Select([](const auto& latest) { return latest.first; });
}

}  // namespace

HeaderMenuCurrencyView::HeaderMenuCurrencyView() = default;
HeaderMenuCurrencyView::~HeaderMenuCurrencyView() = default;

void HeaderMenuCurrencyView::SetValue(uint64_t amount) {
  constexpr uint64_t kLongest = 99'999'999;  // more digits would take the title's room
  // 99,999,999 is still written out with commas, and 100,000,000 is the first amount to be
  // shortened. With isShortKText set, smaller amounts are shortened too.
  value->SetText(isShortKText || amount > kLongest ? app::ToSymbolNumber(int64_t(amount))
                                                   : app::ToCommaString(int64_t(amount)));
}

rx::Observable<rx::Unit> HeaderMenuCurrencyView::ObserveClick() const {
  return button ? button->ObserveClick() : rx::Observable<rx::Unit>();
}

// Slots are looked up by enum value, so the scene's list must follow the order of HeaderCurrency.
HeaderMenuCurrenciesBlock::HeaderMenuCurrenciesBlock() : slots(this, "slots", kCurrencyCount) {}
HeaderMenuCurrenciesBlock::~HeaderMenuCurrenciesBlock() = default;

void HeaderMenuCurrenciesBlock::Created() {
  FollowPlayer();
  FollowGuild();
  // The panel's handlers capture this, so they must end together with the block's own
  // subscriptions, even if the panel is still open.
  subscriptions << [this] { whileOpen.Dispose(); };
  subscriptions << Slot(HeaderCurrency::RedOrb).ObserveClick().Subscribe([this](auto) {
    SetShowOrbQuantity(!IsShowOrbQuantity());
  });
}

void HeaderMenuCurrenciesBlock::FollowPlayer() {
  const auto& stored = app::StoredContext::Instance();
  subscriptions << WhileFree(stored.ObserveStoredData<proto::Currency>()).Subscribe([this](const auto& orbs) {
    Slot(HeaderCurrency::RedOrb).SetValue(orbs->red_orb());
    Slot(HeaderCurrency::BlueOrb).SetValue(app::BlueOrbsOf(*orbs));
    textRedOrbQuantity->SetText(app::ToCommaString(orbs->red_orb()));
    textBlueOrbPaidQuantity->SetText(app::ToCommaString(orbs->paid_blue_orb()));
    textBlueOrbFreeQuantity->SetText(app::ToCommaString(orbs->free_blue_orb()));
  });
  subscriptions << WhileFree(stored.ObserveStoredData<puser::Player>()).Subscribe([this](const auto& player) {
    // The result of FindCurrency is used unchecked, so a currency listed in kPlayerCurrencies
    // needs an entry there whose held can be read from a Player.
    for (const auto& [slot, currency] : kPlayerCurrencies)
      Slot(slot).SetValue(std::invoke(app::FindCurrency(currency)->held, *player));
  });
  // Likes don't pass through WhileFree and so keep changing while amounts are held.
  subscriptions << stored.ObserveStoredData<puser::Roriz>().Subscribe(
      [this](const auto& room) { Slot(HeaderCurrency::Like).SetValue(room->total_good_count()); });
}

void HeaderMenuCurrenciesBlock::FollowGuild() {
  subscriptions << app::GuildContext::Instance().ObserveUpdateGuildDetail().Subscribe([this](const auto& detail) {
    // Without a guild detail the default message supplies zeros, which also clears the amounts
    // shown before.
    const pmisc::Guild& guild = detail ? detail->guild() : pmisc::Guild::default_instance();
    Slot(HeaderCurrency::GuildDodo).SetValue(guild.dodo());
    Slot(HeaderCurrency::GuildStar).SetValue(guild.star());
    Slot(HeaderCurrency::GuildMoon).SetValue(guild.moon());
  });
}

rx::Guard HeaderMenuCurrenciesBlock::HoldAmounts() {
  // Guards may overlap: two of them raise the count to 2, and the amounts move again when the
  // second one ends.
  const auto count = engine::PerLoop<Holds>().count;
  *count = count->Value() + 1;
  return rx::Guard([count] { *count = count->Value() - 1; });
}

HeaderMenuCurrencyView& HeaderMenuCurrenciesBlock::Slot(HeaderCurrency currency) const {
  return *slots[size_t(currency)];
}

void HeaderMenuCurrenciesBlock::SetShow(HeaderCurrency currency, bool isShow) {
  Slot(currency).Object().SetActive(isShow);
  // Otherwise the panel would stay open with the slot that toggles it gone.
  if (currency == HeaderCurrency::RedOrb && !isShow) SetShowOrbQuantity(false);
}

void HeaderMenuCurrenciesBlock::ShowOnly(const std::vector<HeaderCurrency>& currencies) {
  for (size_t i = 0; i < kCurrencyCount; ++i) {
    SetShow(HeaderCurrency(i), std::ranges::count(currencies, HeaderCurrency(i)) > 0);
  }
}

void HeaderMenuCurrenciesBlock::SetShowOrbQuantity(bool isShow) {
  rootOrbQuantity->SetActive(isShow);
  // Clearing first keeps a repeated call with true from registering the handlers twice.
  whileOpen.Clear();
  if (!isShow) return;
  whileOpen << scene::BackKeyEvent::PushEventListenerOnBackKeyClicked([this] { SetShowOrbQuantity(false); })
            << engine::FrameLoop::Current().Every(engine::Phase::Update, [this] { CloseOnTouchElsewhere(); });
}

void HeaderMenuCurrenciesBlock::CloseOnTouchElsewhere() {
  const auto isOn = [](engine::SceneObject& part, const engine::Touch& touch) {
    return engine::RectTransform::Of(part).ContainsScreenPoint(touch.position);
  };
  // A touch on the red orb slot must not count as elsewhere: closing here would let the slot's own
  // click open the panel again.
  const auto isElsewhere = [&](const engine::Touch& touch) {
    return !isOn(*rootOrbQuantity, touch) && !isOn(Slot(HeaderCurrency::RedOrb).Object(), touch);
  };
  if (std::ranges::any_of(engine::Input::Current().Touches(), isElsewhere)) SetShowOrbQuantity(false);
}

bool HeaderMenuCurrenciesBlock::IsShowOrbQuantity() const { return rootOrbQuantity->IsActive(); }

}  // namespace common
