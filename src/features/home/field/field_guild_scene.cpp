#include "features/home/field/field_guild_scene.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "engine/rx/time.h"
#include "engine/scene/build.h"
#include "engine/task/contained.h"
#include "engine/ui/graphic.h"
#include "features/home/field/characters/field_character.h"
#include "features/home/field/characters/field_character_configurator.h"
#include "features/home/field/characters/field_character_info.h"
#include "features/home/field/field_stage.h"
#include "figures/data/motion.h"
#include "proto/field.pb.h"

namespace home {

void FieldGuildScene::Created() {
  constexpr double kTick = 0.2;
  stage = engine::Build<FieldGuildStage>();
  subscriptions << rx::Interval(kTick).Subscribe([this](auto) { SpreadPlates(); });
}

void FieldGuildScene::Destroyed() {
  if (stage) stage->Object().Destroy();
}

// The other parts of the screen are drawn over the square, so name plates keep clear of them.
void FieldGuildScene::SpreadPlates() {
  std::vector<engine::Rect> panels;
  const auto* const screen = Object().Parent();
  for (const auto* const part : screen ? screen->Children() : std::vector<engine::SceneObject*>()) {
    if (part == &Object()) continue;
    for (const auto* const graphic : part->GetAllInChildren<engine::Graphic>(engine::SceneObject::Which::ActiveOnly)) {
      const auto corners = graphic->Rectangle().WorldCorners();
      panels.push_back(engine::Rect::Between(corners[0], corners[2]));
    }
  }
  FieldCharacterInfo::Spread(uiRoot->GetAllInChildren<FieldCharacterInfo>(), panels);
}

engine::Task<> FieldGuildScene::StartSceneAsync(uint64_t hostGuildId) {
  guildId = hostGuildId;
  co_await engine::Contained([this] { return LoadFieldStage(stageMapId, stage->Object()); });
  co_await engine::Contained([this] { return CreatePlayer(); });
  Generator().StartPlacement(*this);
}

engine::Task<> FieldGuildScene::CreatePlayer() {
  const auto& stored = app::StoredContext::Instance();
  const bool hasFavorite = app::GetFirstFavorite(*stored.Get<puser::Player>()) != 0;
  const auto data = figures::CreateCharacterData::ForPlayer(stored, hasFavorite);
  const auto model = co_await creator.CreateAsync(data, *stage->playerSpawnTransform);
  FieldCharacterConfigurator::SetUpPlayer(*model, PlayerInputDummy(), fieldTime, figures::LoadMotion(playerAnimation));
  FieldCharacterInfo& plate = CreatePlayerInfo(*model->Get<FieldCharacter>(), data.playerId);
  plate.SetStoredData(stored);
  const auto guild = stored.Get<proto::GuildInfo>();
  if (guild && guild->guild_id() == guildId) plate.PlayerInfo().SetGuildName("");
  // The player may change their name here.
  subscriptions << stored.ObserveStoredData<puser::Player>().Subscribe(
      [shown = engine::Weak<FieldPlayerInfoView>(plate.PlayerInfo())](const auto& player) {
        if (shown) shown->SetPlayerName(player->nickname());
      });
}

FieldCharacterTask FieldGuildScene::CreateFieldAvatarAsync(SpawnCharacterElement element) {
  const bool hasFavorite = app::GetFirstFavorite(element.detail->player()) != 0;
  auto data = figures::CreateCharacterData::ForOtherPlayer(*element.detail, hasFavorite);
  data.immediateUnlockCache = !element.isPartyMember;
  const auto model = co_await creator.CreateAsync(data, *element.parent);
  FieldCharacter& character = FieldCharacterConfigurator::SetUpNpc(*model, element.animation);
  FieldCharacterInfo& plate = CreatePlayerInfo(character, data.playerId);
  plate.SetPlayerDetail(*element.detail);
  if (element.detail->guild_id() == guildId) plate.PlayerInfo().SetGuildName("");
  co_return character;
}

FieldCharacterInfo& FieldGuildScene::CreatePlayerInfo(FieldCharacter& character, uint64_t playerId) {
  auto& plate = FieldCharacterInfo::Create(*playerInfo, *uiRoot, character.Object(), playerInfoHeightOffset);
  character.SetFieldCharacterInfo(plate);
  character.OpenProfileOnTap(playerId);
  return plate;
}

}  // namespace home
