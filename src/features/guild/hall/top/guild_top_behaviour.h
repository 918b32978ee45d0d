// The scenes "guild_joined_top" and "guild_notjoined_top": a guild's square with its members, and the guild's menu over
// it.

#pragma once

#include "features/guild/hall/rules/guild_args.h"
#include "scene/navigation/root_behaviour.h"

namespace character {
class BuffListViwe;
}
namespace common {
class HeaderMenuView;
}
namespace home {
class FieldGuildScene;
}

namespace guild {

class GuildDetailView;
class GuildJoinedTopView;
class GuildNotJoinedTopView;
class GuildStatusView;

class GuildTopBehaviour : public scene::RootBehaviour {
 public:
  GuildTopBehaviour();
  ~GuildTopBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  using Detail = std::shared_ptr<const proto::GuildDetail>;

  engine::Task<> StartJoined(std::shared_ptr<GuildJoinedTopArgs> arg);
  engine::Task<> StartNotJoined(uint64_t guildId);
  void SetDetail(const Detail& detail);

  engine::Ref<home::FieldGuildScene> square{this, "square"};
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::SceneObject> rootGuildTop{this, "rootGuildTop"};
  engine::Ref<character::BuffListViwe> buffList{this, "buffList"};
  engine::Ref<GuildStatusView> guildStatusView{this, "guildStatusView"};
  engine::Ref<GuildDetailView> guildDetailView{this, "guildDetailView"};
  engine::Ref<GuildJoinedTopView> joinedView{this, "joinedView"};
  engine::Ref<GuildNotJoinedTopView> notJoinedView{this, "notJoinedView"};
};

}  // namespace guild
