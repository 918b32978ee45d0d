#include "features/home/field/characters/field_character_info.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "engine/camera/camera.h"
#include "engine/rx/time.h"
#include "engine/scene/instantiate.h"
#include "engine/ui/rect_transform.h"
#include "figures/models/character_effect_location.h"
#include "proto/field.pb.h"
#include "ui/followers/plate_lifts.h"
#include "ui/followers/trace_3d_object.h"

namespace home {
namespace {

bool Overlap(const engine::Rect& a, const engine::Rect& b) {
  return a.x < b.XMax() && b.x < a.XMax() && a.y < b.YMax() && b.y < a.YMax();
}

}  // namespace

FieldCharacterInfo& FieldCharacterInfo::Create(const FieldPlayerInfoView& plate, engine::SceneObject& parent,
                                               engine::SceneObject& model, glm::vec2 heightOffset) {
  auto& info = engine::InstantiateChild(plate, parent).Object().Add<FieldCharacterInfo>();
  const auto& head = model.GetInChildren<figures::CharacterEffectLocation>()->GetLocation(figures::LocationType::Head);
  info.character = model;
  info.offsetPosition = {heightOffset.x,
                         head.Transform().Position().y - model.Transform().Position().y + heightOffset.y, 0};
  // LateUpdate() would stop while the plate is hidden.
  info.subscriptions << rx::EveryFrame(engine::Phase::LateUpdate).Subscribe([&info](auto) { info.Follow(); });
  return info;
}

FieldPlayerInfoView& FieldCharacterInfo::PlayerInfo() const { return *Object().Get<FieldPlayerInfoView>(); }

void FieldCharacterInfo::SetStoredData(const app::StoredContext& stored) {
  const auto player = stored.Get<puser::Player>();
  const auto guild = stored.Get<proto::GuildInfo>();
  PlayerInfo().SetPlayerName(player->nickname());
  PlayerInfo().SetPlayerTitle(player->title_id());
  PlayerInfo().SetGuildName(guild ? guild->guild_name() : "");
  if (guild)
    PlayerInfo().SetGuildIcon({guild->guild_symbol(), guild->guild_symbol_frame(), guild->guild_symbol_frame_color()});
}

void FieldCharacterInfo::SetPlayerDetail(const proto::FieldPlayerDetail& detail) {
  PlayerInfo().SetPlayerName(detail.player().nickname());
  PlayerInfo().SetPlayerTitle(detail.player().title_id());
  PlayerInfo().SetGuildName(detail.guild_name());
  PlayerInfo().SetGuildIcon({detail.guild_symbol(), detail.guild_symbol_frame(), detail.guild_symbol_frame_color()});
}

void FieldCharacterInfo::Follow() {
  const engine::Camera* const camera = engine::Camera::Main();
  const bool isInFront = isWanted && camera && character &&
                         camera->WorldToViewport(character->Transform().Position() + offsetPosition).z >= 0;
  Object().SetActive(isInFront && !isCovered);
  if (!isInFront) return;
  ui::TransformUtil::UITrace3DObject(Object(), *camera, *character, offsetPosition);
  place = glm::vec2(Object().Transform().Position());
  Object().Transform().SetPosition({place.x, place.y + lift, 0});
}

engine::Rect FieldCharacterInfo::Frame() const {
  const glm::vec2 size = PlayerInfo().FrameSize();
  return {place.x - size.x / 2, place.y + lift, size.x, size.y};
}

void FieldCharacterInfo::Spread(const std::vector<FieldCharacterInfo*>& plates, const std::vector<engine::Rect>& panels,
                                float headroom) {
  float height = 0;
  std::vector<ui::PlatePlace> places;
  for (const FieldCharacterInfo* const plate : plates) {
    const glm::vec2 size = plate->PlayerInfo().FrameSize();
    height = std::max(height, size.y + headroom);
    places.push_back({plate->place, size.x});
  }
  const auto lifts = ui::PlateLifts(places, height, engine::ScreenRect().height - height);
  for (size_t i = 0; i < plates.size(); ++i) {
    plates[i]->lift = lifts[i];
    plates[i]->isCovered = std::ranges::any_of(
        panels, [frame = plates[i]->Frame()](const engine::Rect& panel) { return Overlap(panel, frame); });
  }
}

}  // namespace home
