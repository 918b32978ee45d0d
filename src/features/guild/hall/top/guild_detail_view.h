// The details on a guild's top screen: the introduction, or for members the board and the guild's possessions.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "ui/buttons/badge_view.h"

namespace proto {
class GuildDetail;
}

namespace guild {

class GuildDetailView : public engine::Component {
 public:
  void SetDetail(const proto::GuildDetail& detail);
  void ShowForMembers(bool isMember);

  rx::Observable<rx::Unit> ObserveDonationButtonTapEvent() const { return buttonDonation->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveContributionTapEvent() const { return buttonDetailTopContribution->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveOpenBoardTapEvent() const { return buttonOpenBoard->ObserveClick(); }

 private:
  engine::Ref<engine::Text> guildMasterName{this, "guildMasterName"}, memberNum{this, "memberNum"};
  engine::Ref<engine::SceneObject> rootIntroduction{this, "rootIntroduction"},
      rootOperationBoard{this, "rootOperationBoard"}, rootGuildResources{this, "rootGuildResources"};
  engine::Ref<engine::Text> textIntroduction{this, "textIntroduction"},
      textOperationBoardTitle{this, "textOperationBoardTitle"}, textOperationBoard{this, "textOperationBoard"};
  engine::Ref<engine::Text> guildDodo{this, "guildDodo"}, guildStar{this, "guildStar"}, guildMoon{this, "guildMoon"},
      textContributionGuild{this, "textContributionGuild"};
  engine::Ref<engine::Button> buttonOpenBoard{this, "buttonOpenBoard"}, buttonDonation{this, "buttonDonation"},
      buttonDetailTopContribution{this, "buttonDetailTopContribution"};
  engine::Ref<ui::BadgeView> badgeDonate{this, "badgeDonate"};
};

}  // namespace guild
