#include "features/social/chat/rules/channel_holder.h"

#include "engine/errors.h"
#include "engine/text/format.h"

namespace social {

template <class Self>
auto& SelectedChannelIndex::IndexOf(Self& self, ChatCategory category) {
  if (category == ChatCategory::World) return self.worldChannelIndex;
  if (category == ChatCategory::Beginner) return self.beginnerChannelIndex;
  throw engine::ArgumentError(engine::Format("Invalid channel category. category:{0}", int(category)), "category");
}

void SelectedChannelIndex::SetChannelIndex(int index) {
  selectedChannelIndex = index;
  IndexOf(*this, SelectedCategory()) = index;
}

ChatCategory SelectedChannelIndex::SelectedCategory() const {
  return selectedChannelIndex < net::kWorldChannels ? ChatCategory::World : ChatCategory::Beginner;
}

void SelectedChannelIndex::Reset(ChatCategory category) {
  IndexOf(*this, category) = -1;
  selectedChannelIndex = -1;
}

int SelectedChannelIndex::GetChannelIndexToCategory(ChatCategory category) const { return IndexOf(*this, category); }

ChatCategory ChannelHolder::GetDefaultCategory() const {
  const bool isPublic = net::ToSubscriptionCategory(defaultCategory) == ChatCategory::World;
  return isPublic ? worldChannelIndex.SelectedCategory() : defaultCategory;
}

}  // namespace social
