#include "features/social/chat/rules/chat_post.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "features/social/chat/rules/channel_holder.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/job.pb.h"
#include "proto/social.pb.h"
#include "schema/enumeration.h"

namespace social {

uint64_t OwnPlayerId() { return app::StoredContext::Instance().Get<puser::Player>()->id(); }
bool IsMine(const proto::ChatPost& post) { return post.message().uid() == OwnPlayerId(); }

bool IsCommentary(const proto::ChatPost& post) {
  const auto type = schema::Known<ChatType>(post.message().type());
  const bool isWar = net::ChannelToCategory(post.message().channel()) == ChatCategory::Gvg;
  return isWar && type >= ChatType::GvgLiveCommentary && type <= ChatType::GvgLiveCommentarySimple;
}

std::string JobName(const proto::ChatPost& post) {
  const auto job = master::Find<pmaster::Job>(post.user().job_id());
  return job ? master::MasterUtil::GetText(job->text_name()) : std::string();
}

std::optional<ChatAttachment> AttachmentOf(const proto::ChatPost& post) {
  if (post.message().attachment().empty()) return std::nullopt;
  return ChatAttachment::FromJson(post.message().attachment());
}

PostTime::PostTime(const proto::ChatPost& post) {
  const auto moment = app::AppDateTime::TryParseDateTime(post.message().posted_at());
  if (!moment) return;
  const std::string text = moment->ToString(app::Term("Chat/LabelAccessLog").ToString());
  const size_t split = text.find(' ');
  date = text.substr(0, split);
  if (split != text.npos) time = text.substr(split + 1);
}

}  // namespace social
