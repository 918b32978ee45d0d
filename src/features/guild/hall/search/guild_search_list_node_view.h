// A guild in the lists of the search screen.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/guild/hall/rules/guild_search.h"

namespace guild {

class GuildSearchListNodeView : public engine::Component {
 public:
  void Set(Category category, const proto::GuildForList& guild);
  rx::Observable<rx::Unit> ObserveTap() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<common::GuildSymbolIconView> guildSymbolIcon{this, "guildSymbolIcon"};
  engine::Ref<engine::Text> guildName{this, "guildName"}, guildLv{this, "guildLv"}, memberNum{this, "memberNum"},
      totalCombatPower{this, "totalCombatPower"}, inviterName{this, "inviterName"};
  engine::Ref<engine::Text> playStyleText{this, "playStyleText"}, recruitmentTargetText{this, "recruitmentTargetText"};
  engine::Ref<engine::SceneObject> playStyleObj{this, "playStyleObj"},
      recruitmentTargetObj{this, "recruitmentTargetObj"};
  engine::Ref<engine::SceneObject> isApplying{this, "isApplying"}, isFreeParticipation{this, "isFreeParticipation"},
      isApprovalParticipation{this, "isApprovalParticipation"};
};

}  // namespace guild
