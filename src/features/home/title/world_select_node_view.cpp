/*
 * Fills a row in two steps: Show writes what is known without the server and sets the loading
 * state, then the world's reply moves the row to one of the other three states. SetState alone
 * switches the three panels, and the setters around it fill in their texts. A row can be reused
 * for another world, since Show resets it and replaces the subscription.
 */
#include "features/home/title/world_select_node_view.h"

#include "app/build_information/server_information.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/plate.h"
#include "engine/ui/text.h"
#include "features/home/title/world_information.h"
#include "net/errors/api_error_code.h"
#include "net/errors/proto_error.h"
#include "proto/player.pb.h"

namespace home {

using app::Term;

WorldSelectNodeView::ColorFrame::ColorFrame() = default;
void WorldSelectNodeView::ColorFrame::Setup(bool isCurrent) { frame->SetColor(isCurrent ? selected : normal); }

WorldSelectNodeView::WorldSelectNodeView() = default;
WorldSelectNodeView::~WorldSelectNodeView() = default;

// The number is read at the click, not when subscribing, so one subscription stays right when the
// row changes its world.
rx::Observable<uint32_t> WorldSelectNodeView::ObserveClicked() const {
  return button->ObserveClick().Select([this](auto) { return number; });
}

void WorldSelectNodeView::Show(const WorldInformation& world) {
  SetWorld(world);
  SetState(State::Loading);
  messageText->SetText(Term("Title/WorldPlayerLoading"));
  // Comes last because a reply that has already arrived is replayed during Subscribe, and the
  // loading state would then cover it. The assignment also drops the previous world's
  // subscription, so its late reply can't fill this row.
  waiting = world.ObserveResponse().Subscribe([this](const auto& response) { ShowResponse(*response); });
}

void WorldSelectNodeView::SetWorld(const WorldInformation& world) {
  number = world.apiDomain.number;
  const bool isCurrent = number == app::ServerInformation::Instance().CurrentApiDomain().number;
  frame->Setup(isCurrent);
  descriptionFrame->Setup(isCurrent);
  currentFrame->SetActive(isCurrent);
  worldName->SetText(app::ToWorldName(number));
  openDate->SetText(world.apiDomain.OpenDate().ToString("yyyy/MM/dd"));
  newIcon->SetActive(world.isLatest);
  // Stands until the reply replaces it. A world in maintenance keeps it, as that branch sets no
  // description.
  SetDescription(Term("Title/WorldDescriptionDefault"));
}

void WorldSelectNodeView::ShowResponse(const proto::PlayerExist& response) {
  // Without an error, protobuf returns a default instance here, so the reference is valid before
  // the check.
  const auto& error = response.error();
  if (!response.has_error()) return SetPlayerInfo(response.player(), response.worlddescription());
  // Checked before the code, because WorldInformation changes only the level of a refusal and
  // keeps its code.
  if (error.level() == static_cast<int64_t>(net::ProtoError::Level::Maintenance)) return SetState(State::Maintenance);
  if (error.code() != net::ApiErrorCode::AccountNotFound)
    engine::LogError(engine::Format("Invalid erorr code:{0}.", error.code()));
  SetPlayerEmpty(response.worlddescription());
}

void WorldSelectNodeView::SetState(State state) {
  // Just loading blocks the click: a world without a player, or in maintenance, can still be
  // selected.
  button->SetInteractable(state != State::Loading);
  playerInfo->SetActive(state == State::Player);
  generalMessage->SetActive(state == State::Loading || state == State::Empty);
  maintenance->SetActive(state == State::Maintenance);
}

void WorldSelectNodeView::SetDescription(const std::string& description) {
  descriptionText->SetText(description);
  descriptionFrame->frame->Object().SetActive(!description.empty());
}

void WorldSelectNodeView::SetPlayerEmpty(const std::string& description) {
  SetState(State::Empty);
  messageText->SetText(Term("Title/WorldPlayerEmpty"));
  SetDescription(description);
}

void WorldSelectNodeView::SetPlayerInfo(const proto::PlayerSummary& player, const std::string& description) {
  SetState(State::Player);
  playerJob->SetSprite(assets::ResourceContext::Instance().JobIcon(player.job_id()));
  playerName->SetText(player.nickname());
  playerLevel->SetText(std::to_string(player.job_level()));
  playerPower->SetText(app::ToCommaString(player.power()));
  SetDescription(description);
}

}  // namespace home
