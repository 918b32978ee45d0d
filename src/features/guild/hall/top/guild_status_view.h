// The header of a guild's top screen: name, symbol, level and rank.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"

namespace proto {
class GuildDetail;
}

namespace guild {

class GuildStatusView : public engine::Component {
 public:
  void SetDetail(const proto::GuildDetail& detail);
  void ShowSettingButton(bool isShow) { buttonSetting->Object().SetActive(isShow); }

  rx::Observable<rx::Unit> ObserveGuildRankingButtonTapEvent() const { return buttonGuildRanking->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveSettingButtonTapEvent() const { return buttonSetting->ObserveClick(); }

 private:
  engine::Ref<engine::Text> guildName{this, "guildName"}, guildLv{this, "guildLv"}, experience{this, "experience"},
      guildRankingRank{this, "guildRankingRank"};
  engine::Ref<common::GuildSymbolIconView> guildSymbolIcon{this, "guildSymbolIcon"};
  engine::Ref<engine::Slider> sliderExperience{this, "sliderExperience"};
  engine::Ref<engine::Button> buttonGuildRanking{this, "buttonGuildRanking"}, buttonSetting{this, "buttonSetting"};
};

}  // namespace guild
