#include "features/social/lobby/field_lobby_scene.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "features/home/field/characters/field_character.h"
#include "features/home/field/characters/field_character_configurator.h"
#include "features/home/field/field_stage.h"
#include "figures/data/motion.h"
#include "net/api/lobby_api.h"
#include "proto/battle_enter.pb.h"
#include "puser/player.pb.h"

namespace social {

using engine::Task;

void LobbyFukidashiView::SetPlayerStatus(PlayerStatus status) {
  static constexpr const char* kTerms[] = {"Lobby/OutLobby", "Lobby/InLobby", "Lobby/Ready"};
  statusText->SetText(app::Term(kTerms[static_cast<size_t>(status)]));
}

void LobbyFukidashiView::SetRisk(uint32_t risk, uint32_t battles) {
  riskDungeon->SetActive(true);
  riskText->SetText(engine::Format("{0:#,0}", risk));
  ticketText->SetText(engine::Format("{0:#,0}", battles));
}

void FieldLobbyScene::Created() { stage = engine::Build<FieldLobbyStage>(); }

void FieldLobbyScene::Destroyed() {
  places.clear();
  if (stage) stage->Object().Destroy();
}

Task<> FieldLobbyScene::StartSceneAsync() {
  for (size_t i = 0; i < stage->places.size(); ++i) places.push_back(std::make_unique<Place>());
  co_await home::LoadFieldStage(stageMapId, stage->Object());
}

FieldLobbyScene::Place* FieldLobbyScene::FindPlace(uint64_t playerId) const {
  const auto found = std::ranges::find(places, playerId, [](const auto& place) { return place->playerId; });
  return found == places.end() ? nullptr : found->get();
}

void FieldLobbyScene::Join(uint64_t playerId) {
  const bool isSelf = playerId == app::StoredContext::Instance().Get<puser::Player>()->id();
  Place* place = isSelf ? places.front().get() : FindPlace(playerId);
  for (size_t i = 1; !place && i < places.size(); ++i) {
    if (places[i]->playerId == 0) place = places[i].get();
  }
  if (!place) return engine::LogError("Empty place not found.");
  place->playerId = playerId;
  const auto index = std::ranges::find(places, place, &std::unique_ptr<Place>::get) - places.begin();
  place->loading = Load(*place, static_cast<size_t>(index)).Owned();
}

void FieldLobbyScene::Leave(uint64_t playerId) {
  Place* const place = FindPlace(playerId);
  if (!place) return;
  place->loading.Clear();
  place->playerId = 0;
  place->outfit.reset();
  if (place->model) place->model->Destroy();
}

std::optional<FieldLobbyScene::Member> FieldLobbyScene::Find(uint64_t playerId) const {
  const Place* const place = FindPlace(playerId);
  if (!place || !place->model) return std::nullopt;
  return Member{place->plate->PlayerInfo(), *place->status};
}

Task<> FieldLobbyScene::Load(Place& place, size_t index) {
  const uint64_t playerId = place.playerId;
  std::shared_ptr<const proto::FieldPlayerDetail> detail;
  if (index != 0) detail = co_await net::LobbyApi::RequestPlayerDetailAsync(playerId);
  const auto& stored = app::StoredContext::Instance();
  const auto data =
      detail ? figures::CreateCharacterData::ForOtherPlayer(*detail) : figures::CreateCharacterData::ForPlayer(stored);
  const auto describe = [&](home::FieldCharacterInfo& plate) {
    detail ? plate.SetPlayerDetail(*detail) : plate.SetStoredData(stored);
  };
  if (place.model && place.plate && place.outfit == data.avatarData) {
    describe(*place.plate);
    co_return;
  }
  const auto model = co_await creator.CreateAsync(data, *stage->places[index]);
  if (place.model) place.model->Destroy();

  auto& character = home::FieldCharacterConfigurator::SetUpNpc(*model, figures::LoadMotion(animation));
  auto& plate = home::FieldCharacterInfo::Create(*playerInfo, *uiRoot, *model, playerInfoHeightOffset);
  describe(plate);
  character.SetFieldCharacterInfo(plate);
  character.OpenProfileOnTap(playerId);
  place.model = *model;
  place.outfit = data.avatarData;
  place.plate = plate;
  place.status = engine::InstantiateChild(*readyObject, plate.Object());
  place.status->Object().SetSiblingIndex(0);  // above the names
  joined.OnNext(playerId);
}

}  // namespace social
