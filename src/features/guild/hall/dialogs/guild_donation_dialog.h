// The dialog in which the player donates to their guild, in each of its currencies.

#pragma once

#include "features/guild/hall/rules/guild_donation.h"
#include "net/errors/api_error_code.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/tabs/general_tab_group.h"

namespace engine {
class Text;
}
namespace ui {
class CampaignDiscountFlagView;
class CommonButtonCurrencyView;
class SliderWithButton;
}  // namespace ui

namespace guild {

class GuildDonationDialogView : public ui::ClosableDialogView<> {
 public:
  // Requires that the guild is loaded (app::GuildContext).
  static engine::Task<> Open();

  GuildDonationDialogView();
  ~GuildDonationDialogView() override;

 private:
  // The sum of several donations and their rewards.
  struct Gift {
    void Add(const DonationRates& rates, uint32_t count, net::GuildDonateType type);
    std::string amounts;  // "Dodos 10,000, Star sand 20"
    uint64_t guildCoin = 0, contribution = 0, experience = 0;
  };

  void Created() override;
  void Setup();
  void Refresh();
  void ShowGuild();
  void ShowCount();

  uint32_t Donated(net::GuildDonateType type) const;
  uint32_t Remaining(net::GuildDonateType type) const;
  uint32_t ChosenCount() const;

  engine::Task<> Donate();
  engine::Task<> DonateAll();
  engine::Task<> Reset();
  engine::Task<bool> IsStillToday(pmisc::GuildDonation given);
  engine::Task<> Finish(net::ApiErrorCode::Code code, Gift gift, std::string term);

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::Ref<engine::Text> guildStock{this, "guildStock"};
  engine::Ref<engine::Text> ownStock{this, "ownStock"};
  engine::Ref<engine::Text> donatedNum{this, "donatedNum"};
  engine::Ref<engine::Text> rewards{this, "rewards"};
  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<ui::CampaignDiscountFlagView> campaignFlag{this, "campaignFlag"};
  engine::Ref<ui::CommonButtonCurrencyView> buttonDonate{this, "buttonDonate"}, buttonReset{this, "buttonReset"};
  engine::Ref<engine::Button> buttonDonateAll{this, "buttonDonateAll"};

  std::optional<ui::GeneralTabGroup<net::GuildDonateType>> tabs;
  std::vector<ui::TabNodePtr> tabNodes;
  net::GuildDonateType shown = net::GuildDonateType::None;
};

}  // namespace guild
