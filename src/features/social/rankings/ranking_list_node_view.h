// A row of a ranking, with a player's or guild's rank and score.

#pragma once

#include "features/common/icons/players/player_info_views.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/social/rankings/rules/ranking_data.h"

namespace social {

// The equipment that was used for a score. A tap shows its details.
class RankedEquipmentView : public engine::Component {
 public:
  void SetEquipment(uint32_t equipmentId);  // 0 hides the view

 private:
  engine::Ref<common::BonusIconView> icon{this, "icon"};
};

class RankingListNodeView : public engine::Component {
 public:
  void Set(const RankingRow& value, const std::string& valueTitle);
  void OnTap(std::function<void(const RankingRow&)> handler) { onTap = std::move(handler); }

 private:
  void Created() override;
  void ShowPlayer(const master::PlayerSummaryData& player);
  void ShowGuild(const proto::GuildSummary& guild);

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Plate> rankPlate{this, "rankPlate"};
  engine::Ref<engine::Text> rankText{this, "rankText"}, nameText{this, "nameText"}, noteText{this, "noteText"};
  engine::Ref<engine::Text> valueTitleText{this, "valueTitleText"}, valueText{this, "valueText"};
  engine::Ref<common::ThumbnailPlayerIconView> thumbnail{this, "thumbnail"};
  engine::Ref<common::GuildInfoView> guildInfo{this, "guildInfo"};
  engine::Ref<common::GuildSymbolIconView> guildSymbol{this, "guildSymbol"};
  engine::Ref<RankedEquipmentView> equipment{this, "equipment"};

  RankingRow row;
  std::function<void(const RankingRow&)> onTap;
};

}  // namespace social
