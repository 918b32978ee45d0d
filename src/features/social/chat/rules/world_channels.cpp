#include "features/social/chat/rules/world_channels.h"

#include <algorithm>

#include "app/save_data/save_data.h"
#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/rules/chat_setting.h"
#include "master/master_util.h"
#include "net/chat/realtime_context.h"
#include "zuzoderaz/chat.pb.h"

namespace social {

using engine::Task;
using net::ChatCategory;

CongestionDegree CalcCongestionDegree(int listeners, int most) {
  const float ratio = static_cast<float>(listeners) / static_cast<float>(most);
  if (ratio <= 0.6f) return CongestionDegree::Low;
  return ratio <= 0.8f ? CongestionDegree::Middle : CongestionDegree::High;
}

std::string WorldChannelName(int number) {
  return app::Term("Chat/LabelChannelCount", number > net::kWorldChannels ? number - net::kWorldChannels : number);
}

ChannelRange ChannelRange::Of(ChatCategory category) {
  if (category == ChatCategory::World) return {0, net::kWorldChannels};
  if (category == ChatCategory::Beginner) return {net::kWorldChannels, net::kBeginnerChannels};
  throw engine::ArgumentError(engine::Format("Invalid category {0}", int(category)), "category");
}

Task<std::vector<WorldChannel>> WorldChannelSelector::ListAsync(ChannelRange range) {
  std::vector<std::string> names;
  for (int i = 0; i < range.count; ++i) names.push_back(net::WorldChannel(range.offset + i + 1));
  const auto reply = co_await net::RealtimeContext::Instance().StatNumSubAsync(names);
  if (reply.error) {
    net::RealtimeSystem::OpenErrorDialog(*reply.error);
    throw engine::Cancelled("The relay counts no subscribers.");
  }
  const int most = master::MasterUtil::GetConstantValue<int32_t>("chat_world_max_num_channel", 1000);
  // The relay leaves out channels without listeners, and sends no result at all if there are none.
  const zuzoderaz::StatNumSub nobody;
  const auto& counts = (reply.result ? *reply.result : nobody).nums();
  std::vector<WorldChannel> channels;
  for (int i = 0; i < range.count; ++i) {
    const auto count = counts.find(names[size_t(i)]);
    const int listeners = count == counts.end() ? 0 : count->second;
    channels.push_back({range.offset + i + 1, CalcCongestionDegree(listeners, most)});
  }
  co_return channels;
}

Task<int> WorldChannelSelector::DefaultChannelAsync(ChannelRange range) {
  if (const int saved = SavedChannelIndex(); range.Contains(saved)) co_return saved;
  const auto channels = co_await ListAsync(range);
  const auto best = std::ranges::min_element(channels, {}, [](const WorldChannel& channel) {
    return std::tuple(channel.number <= net::kWorldChannels, channel.congestion, channel.number);
  });
  co_return best->Index();
}

Task<std::string> WorldChannelSelector::ChooseAtLogin() {
  const int index = co_await DefaultChannelAsync({});
  ChatSetting::Instance();  // loads the settings, which select the first channel
  auto& holder = ChannelHolder::Instance();
  if (holder.worldChannelIndex.ChannelIndex() < 0) {
    holder.worldChannelIndex.SetChannelIndex(index);
    holder.category = holder.GetDefaultCategory();
  }
  co_return net::WorldChannel(index + 1);
}

int WorldChannelSelector::SavedChannelIndex() {
  return app::SaveData::Instance().GetData(app::SaveDataKey::WorldChatIndex, -1);
}

void WorldChannelSelector::SaveChannelIndex(int index) {
  app::SaveData::Instance().SetData(app::SaveDataKey::WorldChatIndex, index);
}

}  // namespace social
