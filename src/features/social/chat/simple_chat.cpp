#include "features/social/chat/simple_chat.h"

#include "app/settings/configurations.h"
#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/text/blank.h"
#include "engine/tween/tween.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/rect_transform.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "features/social/chat/chat_colors.h"
#include "features/social/chat/chat_window.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/rules/chat_post.h"
#include "features/social/chat/running_announce.h"
#include "net/chat/realtime_context.h"
#include "proto/social.pb.h"
#include "streaming/notify.pb.h"

namespace social {

using app::Term;
using engine::Task;

Task<std::string> FeedText(net::ChatPost post) {
  // A new account has no name yet. Only the server's comments are shown without one.
  const std::string& nickname = post->user().nickname();
  const std::string name = engine::IsBlank(nickname) ? Term("Party/UnknownPlayer").ToString() : nickname;
  const auto attachment = AttachmentOf(*post);
  if (!attachment || attachment->partyId.empty()) {
    // Text after a line break or gap would look like a post without an author.
    const std::string text = engine::InOneLine(post->message().message());
    co_return IsCommentary(*post) ? text : Term("Chat/LabelSimpleChatMessage", name, text).ToString();
  }
  const std::string header = attachment->raidId == 0 ? Term("Chat/Recruit") : Term("Chat/Reinforcement");
  if (attachment->stageId == 0)
    co_return Term("Chat/LabelSimpleChatMessageRecruit", header, name, "", Term("Chat/NoStage").ToString(), "");
  const auto& dungeon = common::DungeonNameRepository::Get(attachment->stageId);
  const std::string guild = co_await dungeon.Guild(post->message().uid());
  const std::string difficulty = dungeon.Difficulty();
  const std::string level =
      engine::IsBlank(difficulty) ? "" : Term("Chat/LabelSimpleChatDifficulty", difficulty).ToString();
  co_return Term("Chat/LabelSimpleChatMessageRecruit", header, name, guild, dungeon.name, level);
}

void SimpleChat::Started() {
  if (!app::IsSwitchedOn(app::SaveDataKey::ConfigurationsShowFeedChat)) return Object().SetActive(false);
  for (size_t i = 0; i < lines.size(); ++i) lines[i]->Object().SetActive(false);
  subscriptions << openChatButton->ObserveClick().Subscribe([](auto) { ChatWindow::Open(); });
  subscriptions << ObserveRunningAnnounce().Subscribe([this](const auto& announce) {
    announceText->Object().SetActive(announce != nullptr);
    if (!announce) return;
    announceText->SetRichText(announce->title());
    announceText->SetColor(AnnounceFeedColor(announce->announcetype()));
  });
  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  if (player && app::IsTutorialDone(*player)) FollowPosts();
}

void SimpleChat::FollowPosts() {
  const auto& history = net::RealtimeContext::Instance().GetChatMessageHistory();
  waiting.assign(history.GetHistory().begin(), history.GetHistory().end());
  placing = PlaceWaiting(false);
  Run(placing);
  subscriptions << net::RealtimeContext::Instance().ObserveUnreadCategories().Subscribe(
      [this](const auto& unread) { badge->SetActive(!unread.empty()); });
  subscriptions << history.ObserveAdd().Subscribe([this](const net::ChatPost& post) { AddChatMessage(post); });
}

void SimpleChat::AddChatMessage(const net::ChatPost& post) {
  const auto isSame = [&](const net::ChatPost& other) { return other->message().id() == post->message().id(); };
  if (std::ranges::any_of(waiting, isSame)) return;
  waiting.push_back(post);
  if (waiting.size() > lines.size()) waiting.pop_front();  // skip to the latest posts
  if (placing && !placing.IsDone()) return;
  placing = PlaceWaiting(true);
  Run(placing);
}

Task<> SimpleChat::PlaceWaiting(bool isAnimated) {
  while (!waiting.empty()) {
    const auto post = waiting.front();
    waiting.pop_front();
    co_await Place(post, isAnimated);
  }
}

Task<> SimpleChat::Place(net::ChatPost post, bool isAnimated) {
  const std::string text = co_await FeedText(post);
  emptyHint->SetActive(false);
  engine::Text& line = *lines[nextLine++ % lines.size()];
  IsCommentary(*post) ? line.SetRichText(text) : line.SetText(text);
  line.SetColor(ChatMessageColor(post->message()));
  line.Object().SetActive(true);
  line.Object().MoveToFront();
  engine::LayoutNow(line.Object());  // or the line would be drawn in its last place before it scrolls there
  if (!isAnimated) co_return scrollRect->SetVerticalPosition(0);

  constexpr double kScrollSeconds = 0.2;
  const float hidden = scrollRect->Content()->Size().y - scrollRect->Rectangle().Size().y;
  const float from = hidden <= 0 ? 0 : std::min(1.f, line.Rectangle().Size().y / hidden);
  const auto scroll = [area = engine::Weak(&*scrollRect)](float position) {
    if (area) area->SetVerticalPosition(position);
  };
  co_await engine::Tween::FromTo(from, 0.f, kScrollSeconds, scroll).Play();
}

}  // namespace social
