#include "features/social/rankings/ranking_list_node_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "net/api/guild_api.h"
#include "schema/enumeration.h"
#include "ui/styles/color_palette.h"

namespace social {

void RankedEquipmentView::SetEquipment(uint32_t equipmentId) {
  Object().SetActive(equipmentId != 0);
  if (equipmentId == 0) return;
  icon->SetBonus(common::BonusFactory::Create({.type = common::BonusType::Equipment, .id = equipmentId}));
  icon->ShowQuantity(false);
  icon->OpenDetailsOnTap();
}

void RankingListNodeView::Created() {
  subscriptions << button->ObserveClick().Subscribe([this](auto) {
    if (onTap) onTap(row);
  });
}

void RankingListNodeView::Set(const RankingRow& value, const std::string& valueTitle) {
  row = value;
  rankText->SetText(app::ToCommaString(row.rankData.rank) + app::Term("Ranking/Place").ToString());
  rankPlate->SetColor(ui::MedalColor(row.rankData.rank));
  valueTitleText->SetText(valueTitle);
  valueText->SetText(app::ToCommaString(row.rankData.score));
  equipment->SetEquipment(row.rankData.equipmentId);
  thumbnail->Object().SetActive(row.player != nullptr);
  guildSymbol->Object().SetActive(row.guild != nullptr);
  if (row.player)
    ShowPlayer(*row.player);
  else
    ShowGuild(*row.guild);
}

void RankingListNodeView::ShowPlayer(const master::PlayerSummaryData& player) {
  thumbnail->LoadPlayer(assets::ThumbnailPlayerData::From(*player.player));
  nameText->SetText(player.player->nickname());
  noteText->SetText(player.player->comment());
  const bool hasGuild = player.guild->guild_id() != 0;
  guildInfo->Object().SetActive(hasGuild);
  if (hasGuild)
    guildInfo->Setup(player.guild->name(), assets::GuildSymbolData::FromSummary(*player.guild),
                     schema::Known<net::GuildMemberType>(player.player->guild_member_type()));
}

void RankingListNodeView::ShowGuild(const proto::GuildSummary& guild) {
  guildInfo->Object().SetActive(false);
  guildSymbol->Load(assets::GuildSymbolData::FromSummary(guild));
  nameText->SetText(guild.name());
  noteText->SetText(app::Term("Ranking/GuildNote", guild.lv(), guild.member_count(), guild.member_max_count()));
}

}  // namespace social
