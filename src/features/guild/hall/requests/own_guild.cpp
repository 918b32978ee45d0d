#include "features/guild/hall/requests/own_guild.h"

#include "features/guild/hall/requests/membership.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "net/errors/api_error_code.h"
#include "ui/messages/follow_others.h"

namespace guild {
namespace {

using engine::Task;

Task<> Reload() {
  if (GuildUtils::OwnGuildId() == 0) co_return;
  const auto reply = co_await net::GuildApi::DetailAsync().InBackground();
  if (net::ApiErrorCode::Get(reply->error()) != net::ApiErrorCode::None) co_await ui::UpdateStoredData();
}

// Keeps the guild's detail up to date while any screen is subscribed.
struct Following : engine::TaskOwner {
  Following() {
    const auto changes = ui::ObserveOthers().Merge(app::GuildContext::Instance().ObserveOutdated());
    subscriptions << ui::ReloadAfter(changes, &Reload);
    RunOn(app::GuildContext::ObserveOwnId().Where([](uint64_t id) { return id == 0; }), &LeadOut);
  }

  static std::shared_ptr<Following> Join() {
    struct Current : app::Singleton<Current> {
      std::weak_ptr<Following> following;
    };
    auto& current = Current::Instance().following;
    auto following = current.lock();
    if (!following) current = following = std::make_shared<Following>();
    return following;
  }
};

// After a change of guilds, the latest reply belongs to the former guild for a moment.
bool IsOwn(const OwnGuildPtr& guild) { return guild && guild->guild().id() == GuildUtils::OwnGuildId(); }

}  // namespace

rx::Observable<OwnGuildPtr> ObserveOwnGuild() {
  return rx::Observable<OwnGuildPtr>::Create([](const rx::SinkPtr<OwnGuildPtr>& sink) {
    sink->Owns(rx::Disposable([following = Following::Join()] {}));
    const auto latest = app::GuildContext::Instance().ObserveUpdateGuildDetail().Where(IsOwn);
    sink->Owns(latest.Subscribe(sink->Feed<OwnGuildPtr>([sink](const auto& guild) { sink->OnNext(guild); })));
  });
}

rx::Disposable FollowOwnGuild(std::function<Task<>()> reload) {
  const auto known = app::GuildContext::Instance().GuildDetail();
  const auto isNew = [known](const OwnGuildPtr& guild) { return guild != known; };
  return ui::ReloadAfter(ObserveOwnGuild().Where(isNew).AsUnit(), std::move(reload));
}

Task<OwnGuildPtr> LoadOwnGuild(net::Call<proto::GuildDetail> request) {
  const auto reply = co_await request;
  if (net::ApiErrorCode::Get(reply->error()) == net::ApiErrorCode::None) co_return reply;
  TellAndGoHome().Forget();
  throw engine::Cancelled();
}

}  // namespace guild
