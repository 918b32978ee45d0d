#include "scene/links/transition_util.h"

#include "audio/se_helper.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/text/parse_number.h"
#include "net/errors/error_dialogs.h"
#include "scene/links/link.h"
#include "scene/navigation/scene_table.h"
#include "scene/surroundings.h"

namespace scene {
namespace {

using Action = std::function<void()>;

Action OpenSurvey(const Link& link) {
  const std::string* const id = link.Find("id");
  const auto number = id ? engine::ParseNumber<uint32_t>(*id) : 0u;
  if (!number) return {};
  return [number] { Surroundings::Instance().openSurvey(*number); };
}

// Returns an empty function if the link is invalid.
Action ActionOf(const std::string& text) {
  if (Link::IsAddress(text)) return [text] { engine::AppServices().system->OpenAddress(text); };
  const auto link = Link::Read(text);
  if (!link) return {};
  if (link->name == "survey") return OpenSurvey(*link);
  if (link->name == "live_stream") return Surroundings::Instance().openLiveStream;
  if (link->name == "notify") {
    const std::string* const id = link->Find("notify");
    return [id = id ? *id : ""] { Surroundings::Instance().openNotice(id); };
  }
  return {};
}

}  // namespace

bool TransitionUtil::JumpFromLinkFormat(const std::string& text, bool isSound) {
  const auto link = Link::Read(text);
  if (link && Data::IsValid(link->name)) {
    if (isSound) audio::SeHelper::Ok();
    return JumpToScene(*TransitionLinkParser::TryParse(text));
  }
  const Action action = ActionOf(text);
  if (!action) {
    engine::LogError("Parse failure (" + text + ")");
    if (!text.empty())
      net::ErrorDialogs::Current()
          .Show({.body = app::Term("NeedsNewerVersion"), .positive = app::Term("Close")})
          .Forget();
    return false;
  }
  if (isSound) audio::SeHelper::Select();
  action();
  return true;
}

bool TransitionUtil::JumpToScene(const TransitionLinkParser::Data& target) {
  if (target.IsFunctionalUnlock() && Surroundings::Instance().tellIfLocked(target.contentType)) return false;
  Transition::Jump(target.sceneName, target.args);
  return true;
}

}  // namespace scene
