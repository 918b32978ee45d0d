#include "features/social/chat/outside_posts.h"

#include "app/singleton.h"
#include "app/stored_data/stored_context.h"
#include "engine/device/local_notifications.h"
#include "engine/device/services.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/rules/chat_post.h"
#include "features/social/chat/simple_chat.h"
#include "net/chat/realtime_context.h"
#include "proto/social.pb.h"
#include "puser/player.pb.h"

namespace social {
namespace {

bool IsWanted(const proto::ChatPost& post) {
  const auto setting = app::StoredContext::Instance().Get<puser::Setting>();
  const auto category = net::FindChatCategory(post.message().channel());
  if (!setting || setting->push_all() == 0 || !category || IsMine(post)) return false;
  if (AttachmentOf(post)) return setting->push_new_chat_recruit_party() != 0;
  if (category == ChatCategory::Guild) return setting->push_new_chat_guild() != 0;
  if (category == ChatCategory::Group) return setting->push_new_chat_group() != 0;
  return category == ChatCategory::Direct && setting->push_new_chat_direct() != 0;
}

engine::Task<> ShowOutside(net::ChatPost post) {
  const std::string text = co_await FeedText(post);
  engine::AppServices().notifications->ShowInBackground(text);
}

// A login that fails late is repeated with the same connection.
struct Listening : app::Singleton<Listening> {
  rx::SerialDisposable posts;
};

}  // namespace

void ShowPostsOutside() {
  Listening::Instance().posts = net::RealtimeContext::Instance().Listen().Subscribe([](const net::ChatPost& post) {
    if (IsWanted(*post)) ShowOutside(post).Forget();
  });
}

}  // namespace social
