// The blacksmith's sub-menus. A visit shows one family of them as tabs, chosen by the sub-menu that it opens with.

#pragma once

#include <span>
#include <string_view>

#include "app/text/localized_format_string.h"
#include "client/navigation.pb.h"
#include "proto/enum_reward.pb.h"
#include "proto/enum_system.pb.h"
#include "scene/args/character_args.h"

namespace items {

using SubTitleType = scene::BlacksmithSceneParameter::SubTitleType;

enum class BlacksmithSceneType { Blacksmith, Synthetic, Rune };

struct BlacksmithTab {
  SubTitleType titleType;
  app::LocalizedFormatString tabName;
  client::ContentType::Enum contentType;                           // whose lock locks the tab
  proto::FunctionalTutorialID::Enum tutorialId;                    // of the header's help button
  std::optional<proto::AdvertisingType::Enum> advertisement = {};  // whose badge it shows
};

BlacksmithSceneType GetSceneType(SubTitleType menu);
std::span<const BlacksmithTab> GetNodeList(BlacksmithSceneType family);

// The guided tutorial that runs in a visit.
enum class BlacksmithTutorial { None, LevelUp, Enhance };
BlacksmithTutorial TutorialOfScene(std::string_view sceneName);

}  // namespace items
