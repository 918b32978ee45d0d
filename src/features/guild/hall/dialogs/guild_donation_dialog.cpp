#include "features/guild/hall/dialogs/guild_donation_dialog.h"

#include <algorithm>

#include "app/stored_data/owned_quantity.h"
#include "app/text/number_text.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "features/common/unlocks/content_transition.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "master/queries/boosts.h"
#include "net/api/guild_api.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/guild.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/buttons/buttons.h"
#include "ui/confirmations/ask_for_price.h"
#include "ui/confirmations/items_dialog.h"
#include "ui/confirmations/scene_jump_dialog.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/open_closable.h"
#include "ui/dialogs/until_closed.h"
#include "ui/styles/color_palette.h"
#include "ui/tabs/tab_button_view.h"
#include "ui/values/value_views.h"

namespace guild {
namespace {

using app::Currency;
using app::Term;
using engine::Task;
using net::ApiErrorCode;
using net::GuildDonateType;
using Palette = ui::TextColorPalette::ColorName;

const app::StoredContext& Stored() { return app::StoredContext::Instance(); }
DonationRates RatesOf(GuildDonateType type) { return DonationRates::Of(type).With(Stored()); }

std::string Amount(uint64_t value) { return app::ToCommaString(static_cast<int64_t>(value)); }

uint64_t GuildStock(GuildDonateType type) {
  const pmisc::Guild& guild = GuildUtils::OwnGuild()->guild();
  if (type == GuildDonateType::StartSand) return guild.star();
  return type == GuildDonateType::MoonSand ? guild.moon() : guild.dodo();
}

// "10,000 dodos"
std::string AmountOf(GuildDonateType type, uint64_t amount) {
  constexpr const char* kTerms[] = {"", "Guild/AmountOfDodos", "Guild/AmountOfMoonSand", "Guild/AmountOfStarSand"};
  return Term(kTerms[static_cast<size_t>(type)], Amount(amount));
}

// The places where a player can earn each currency. Those that are still locked aren't offered.
constexpr struct {
  GuildDonateType type;
  const char *glyph, *name, *link;
} kSources[] = {{GuildDonateType::Dodo, "chest", "Dungeon/Treasure", "dungeon_treasure"},
                {GuildDonateType::Dodo, "gate", "Dungeon/Abyss", "dungeon_abyss"},
                {GuildDonateType::Dodo, "shop", "Shop/Shop", "shop"},
                {GuildDonateType::StartSand, "gate", "Dungeon/Abyss", "dungeon_abyss"},
                {GuildDonateType::StartSand, "flag", "Guild/MenuTitleAchievements", "guild_achievements"},
                {GuildDonateType::MoonSand, "gate", "Dungeon/Abyss", "dungeon_abyss"}};

Task<> OfferSources(GuildDonateType lacking) {
  std::vector<ui::SceneJump> ways;
  for (const auto& [type, glyph, name, link] : kSources) {
    if (type == lacking && !common::ContentLock::IsLinkLocked(link))
      ways.push_back({engine::Glyph(glyph), Term(name), [link] { common::ContentTransition::JumpToLink(link); }});
  }
  const auto body = Term("Guild/TopDialogErrorDonationNotEnoughItems", app::CurrencyName(CurrencyOf(lacking)));
  co_await ui::UntilClosed(ui::ConfirmSceneJumpDialog::Builder()
                               .SetContent({body, std::move(ways)})
                               .SetPositiveButton(Term("OK"))
                               .SetBackKeyButton(ui::BackKeyButton::Positive)
                               .BuildOnWindow());
}

}  // namespace

void GuildDonationDialogView::Gift::Add(const DonationRates& rates, uint32_t count, GuildDonateType type) {
  if (count == 0) return;
  amounts += (amounts.empty() ? "" : ", ") + AmountOf(type, uint64_t{rates.cost} * count);
  guildCoin += uint64_t{rates.guildCoin} * count;
  contribution += uint64_t{rates.contribution} * count;
  experience += uint64_t{rates.experience} * count;
}

Task<> GuildDonationDialogView::Open() {
  co_await ui::ShowClosable<GuildDonationDialogView>([](auto& view) { view.Setup(); });
}

GuildDonationDialogView::GuildDonationDialogView() = default;
GuildDonationDialogView::~GuildDonationDialogView() = default;

void GuildDonationDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  RunOn(buttonDonate->ObserveClick(), [this] { return Donate(); });
  RunOn(buttonReset->ObserveClick(), [this] { return Reset(); });
  RunOn(buttonDonateAll->ObserveClick(), [this] { return DonateAll(); });
}

void GuildDonationDialogView::Setup() {
  tabs.emplace(*leftTabButtonGroup);
  for (const GuildDonateType type : kDonateTypes) tabNodes.push_back(tabs->CreateTabNode(type, ""));
  tabs->Setup(tabNodes);
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](GuildDonateType type) {
    shown = type;
    Refresh();
  });
  subscriptions << slider->ObserveValue().Subscribe([this](auto) { ShowCount(); });
  subscriptions << ObserveOwnGuild().Subscribe([this](const auto&) { ShowGuild(); });
}

// ---- amounts

uint32_t GuildDonationDialogView::Donated(GuildDonateType type) const {
  return DonatedToday(GuildUtils::OwnGuild()->donation(), type);
}

uint32_t GuildDonationDialogView::Remaining(GuildDonateType type) const {
  return RatesOf(type).RemainingCount(OwnedQuantity(Stored(), type), Donated(type));
}

uint32_t GuildDonationDialogView::ChosenCount() const {
  return std::min(static_cast<uint32_t>(slider->Value()), Remaining(shown));
}

void GuildDonationDialogView::Refresh() {
  uint32_t all = 0;
  for (size_t i = 0; i < kDonateTypes.size(); ++i) {
    const GuildDonateType type = kDonateTypes[i];
    const uint32_t limit = RatesOf(type).dailyLimit;
    tabNodes[i]->tabName = Term("Guild/DonationTab", app::CurrencyName(CurrencyOf(type)), Donated(type), limit);
    const auto color = Donated(type) < limit ? Palette::EnableDonation : Palette::NonActive;
    leftTabButtonGroup->FindView(tabNodes[i])->SetFrame(ui::TextColorPalette::ToColor(color));
    all += Remaining(type);
  }
  const DonationRates rates = RatesOf(shown);
  const uint64_t owned = OwnedQuantity(Stored(), shown);
  ownStock->SetText(Amount(owned));
  ownStock->SetColor(engine::ThemeColor(owned < rates.cost ? "bad" : "text"));
  ShowGuild();

  const bool canReset = rates.CanReset(Donated(shown));
  const auto boosts = master::BoostMaster::GetBoosts(Stored(), proto::BoostSourceMain::GuildGiveCost);
  campaignFlag->SetShow(!canReset && !boosts.empty());
  if (!boosts.empty()) campaignFlag->SetValueByRate(boosts.front()->op_value());
  buttonReset->Object().SetActive(canReset);
  buttonReset->SetCurrencyType(static_cast<uint32_t>(Currency::BlueOrb));
  buttonReset->SetPriceText(Amount(rates.resetOrb));
  buttonReset->SetInteractable(app::GetQuantity(Stored(), proto::PaymentType::BlueOrb).value_or(0) >= rates.resetOrb);
  buttonDonate->Object().SetActive(!canReset);
  buttonDonateAll->SetInteractable(all > 0);
  const auto most = static_cast<float>(Remaining(shown));
  slider->SetLimit(std::min(most, 1.0f), most);
  slider->SetValue(most);
  ShowCount();
}

// Also updated when other members donate.
void GuildDonationDialogView::ShowGuild() {
  const proto::GuildDetail& guild = *GuildUtils::OwnGuild();
  guildStock->SetText(Amount(GuildStock(shown)));
  donatedNum->SetText(Term("Guild/DonatingMembers", guild.donation_members_size(), guild.max_member_count()));
}

void GuildDonationDialogView::ShowCount() {
  if (shown == GuildDonateType::None) return;
  const DonationRates rates = RatesOf(shown);
  const uint32_t count = ChosenCount();
  rewards->SetText(Term("Guild/DonationRewards", Amount(uint64_t{rates.guildCoin} * count),
                        Amount(uint64_t{rates.contribution} * count), Amount(uint64_t{rates.experience} * count)));
  buttonDonate->SetCurrencyType(static_cast<uint32_t>(CurrencyOf(shown)));
  buttonDonate->SetPriceText(Amount(uint64_t{rates.cost} * std::max(count, 1u)));
}

// ---- donating

Task<> GuildDonationDialogView::Finish(ApiErrorCode::Code code, Gift gift, std::string term) {
  if (code == ApiErrorCode::GuildDonationMemberLimitError) co_await ui::Inform(Term("ServerError/Body7049"));
  co_await LoadOwnGuild();
  Refresh();
  if (code != ApiErrorCode::None) co_return;
  const proto::GuildDetail& guild = *GuildUtils::OwnGuild();
  const auto dialog =
      ui::ConfirmReceiveItemDialog::Builder()
          .SetContent(
              {.body = Term(term, gift.amounts, guild.donation_members_size()),
               .items = {ui::DialogItem::Of(Currency::GuildCoin, gift.guildCoin),
                         ui::DialogItem::Of(Currency::GuildContributionPoint, gift.contribution),
                         {.icon = engine::Glyph("star"), .name = Term("Guild/GuildExp"), .quantity = gift.experience}}})
          .SetPositiveButton(Term("OK"))
          .SetBackKeyButton(ui::BackKeyButton::Positive)
          .BuildOnWindow();
  co_await ui::UntilClosed(dialog);
}

Task<> GuildDonationDialogView::Donate() {
  if (!AcceptsDonationOf(Stored().Get<puser::Player>()->id(), *GuildUtils::OwnGuild()))
    co_return co_await ui::Inform(Term("ServerError/Body7049"));
  const uint32_t count = ChosenCount();
  if (count == 0) co_return co_await OfferSources(shown);
  Gift gift;
  gift.Add(RatesOf(shown), count, shown);
  const auto reply = co_await net::GuildApi::DonateAsync(shown, count);
  co_await Finish(ApiErrorCode::Get(reply->error()), gift, "Guild/TopDialogDoneDonation");
}

// Returns false, with a message, if a new day has begun during a question, so that all can be given again.
Task<bool> GuildDonationDialogView::IsStillToday(pmisc::GuildDonation given) {
  const auto guild = co_await LoadOwnGuild();
  const auto isSame = [&](GuildDonateType type) {
    return DonatedToday(guild->donation(), type) == DonatedToday(given, type);
  };
  if (std::ranges::all_of(kDonateTypes, isSame)) co_return true;
  Refresh();
  co_await ui::Inform(Term("Dialog/ErrorDayChanged"));
  co_return false;
}

Task<> GuildDonationDialogView::DonateAll() {
  const pmisc::GuildDonation given = GuildUtils::OwnGuild()->donation();
  Gift gift;
  for (const GuildDonateType type : kDonateTypes) gift.Add(RatesOf(type), Remaining(type), type);
  if (!co_await ui::Confirm(Term("Guild/LabelConfirmDonateAll", gift.amounts)) || !co_await IsStillToday(given))
    co_return;
  const auto reply = co_await net::GuildApi::DonateAllAsync();
  co_await Finish(ApiErrorCode::Get(reply->error()), gift, "Guild/TopDialogDoneDonationAll");
}

Task<> GuildDonationDialogView::Reset() {
  const pmisc::GuildDonation given = GuildUtils::OwnGuild()->donation();
  if (!co_await ui::AskForPrice(
          {.body = Term("Guild/ConfirmResetDonation"),
           .payment = {.currency = Currency::BlueOrb, .price = DonationRates::Of(shown).resetOrb}}))
    co_return;
  if (!co_await IsStillToday(given)) co_return;
  co_await net::GuildApi::ResetDonationAsync(shown);
  co_await LoadOwnGuild();
  Refresh();
}

}  // namespace guild
