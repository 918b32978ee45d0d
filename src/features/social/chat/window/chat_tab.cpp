#include "features/social/chat/window/chat_tab.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "features/social/chat/rules/chat_option.h"

namespace social {
namespace {

using app::Term;

std::string TabName(ChatCategory category) {
  switch (category) {
    case ChatCategory::World:
      return Term("Chat/World");
    case ChatCategory::Beginner:
      return Term("Chat/Beginner");
    case ChatCategory::Guild:
      return Term("Chat/Guild");
    case ChatCategory::Direct:
      return Term("Chat/PrivateLabel");
    case ChatCategory::Group:
      return Term("Chat/Group");
    case ChatCategory::Party:
      return Term("Chat/Party");
    case ChatCategory::Gvg:
      return Term("Chat/GvgGeneral");
  }
  return {};
}

std::string TabIcon(ChatCategory category) {
  constexpr std::array kIcons = {"World", "Beginner", "Guild", "Friend", "Group", "Party", "Gvg"};
  return std::string("UpTabIcon_") + kIcons.at(size_t(category));
}

}  // namespace

ui::TabNodePtr CreateChatTab(ChatCategory category) {
  return std::make_shared<ui::TabButtonGroupNode>(TabName(category), TabIcon(category));
}

std::vector<ChatCategory> CompleteTabOrder(std::vector<ChatCategory> order) {
  for (const ChatCategory each : kChatCategories) {
    if (std::ranges::count(order, each) == 0) order.push_back(each);
  }
  return order;
}

}  // namespace social
