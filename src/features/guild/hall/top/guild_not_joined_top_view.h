// The buttons on the top screen of another guild.

#pragma once

#include "features/guild/hall/rules/guild_joining.h"
#include "net/request_option.h"
#include "proto/guild.pb.h"
#include "ui/controls/text_button.h"

namespace guild {

class GuildNotJoinedTopView : public engine::Component {
 public:
  using Detail = std::shared_ptr<const proto::GuildDetail>;

  void Start(Detail detail);
  // Emits the guild's detail when the player's request or invitation has changed.
  rx::Observable<Detail> ObserveUpdateDetail() const { return updates; }

 private:
  uint64_t GuildId() const { return detail->guild().id(); }
  const std::string& Name() const { return detail->guild().name(); }
  void SetupButtons();

  engine::Task<> Perform(size_t button);
  engine::Task<bool> MayJoin();
  engine::Task<> Join();
  engine::Task<> Request();
  engine::Task<bool> WithdrawOtherRequests();
  engine::Task<> CancelRequest();
  engine::Task<> AcceptInvitation();
  engine::Task<> RefuseInvitation();
  engine::Task<> Finish(uint32_t type, net::ApiErrorCode::Code code, bool needsApproval);
  engine::Task<> Reload(net::RequestOption option = {});

  engine::RefList<ui::TextButton> buttons{this, "buttons", 2};
  engine::Ref<engine::Button> buttonGuildMember{this, "buttonGuildMember"};
  Detail detail;
  rx::Subject<Detail> updates;
  uint32_t fightPower = 0;  // combat power before joining
};

}  // namespace guild
