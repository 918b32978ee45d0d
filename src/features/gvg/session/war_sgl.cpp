/*
 * Steps the war model at a fixed rate, replaces it with each snapshot and drops it on leaving.
 */
#include "features/gvg/session/war_sgl.h"

#include "engine/text/format.h"
#include "features/gvg/war/rules/war_texts.h"

namespace gvg {

WarSgl::WarSgl() {
  subscriptions << engine::FrameLoop::Current().Every(engine::Phase::FixedStep, [this] {
    if (war) war->OnUpdate();
  });
}

void WarSgl::WarInit(std::string_view snapshot) {
  war = std::make_shared<War>();
  war->Restore(snapshot);
  // The snapshot doesn't set the own player's id and number; SetId and RoomJoin do, so they stay
  // as they are here.
  myState = war->state;
  hasNewPins.reset();
  showMapType = eShowMapType::None;
}

void WarSgl::Leave() {
  war = nullptr;
  playerId = 0;
  playerNo = kEmptyPlayerNo;
  myState = eWarState::Room;
  resultInfo.reset();
}

ConstPlayerPtr WarSgl::GetPlayer() const {
  return war && playerNo != kEmptyPlayerNo ? GetWar()->GetPlayer(playerNo) : ConstPlayerPtr();
}

bool WarSgl::IsTurned() const {
  const auto player = GetPlayer();
  return player && player->team == eTeam::Blue;
}

void WarSgl::EnqueueMessage(Message::Enum id, const std::string& param) {
  const auto text = GeneralMessageText(id);
  // Without a param the text goes out unformatted, so a {0} in it would stay visible.
  if (text) genericMessages.OnNext(param.empty() ? *text : engine::Format(*text, param));
}

}  // namespace gvg
