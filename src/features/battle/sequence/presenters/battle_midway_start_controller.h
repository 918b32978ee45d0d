// Blocks the input of a player who joins a running battle until the server allows it.

#pragma once

#include "engine/task/task_owner.h"

namespace battle {

class AutoTalkInteractor;
class BattleFieldData;
class BattleUIView;
class IMessagePresenter;
struct BattleMidwayStatus;

class BattleMidwayStartController : private engine::TaskOwner {
 public:
  BattleMidwayStartController(const BattleFieldData& field, BattleMidwayStatus& status, IMessagePresenter& messages,
                              AutoTalkInteractor& autoTalk, BattleUIView& uiView)
      : field(field), status(status), messages(messages), autoTalk(autoTalk), uiView(uiView) {}

  void WaitForMidwayStart();
  void OnMidwayReadySuccess();

 private:
  void OnMidwayStart();
  void HideMessageBetweenWaves();
  void HideMessage();

  const BattleFieldData& field;
  BattleMidwayStatus& status;
  IMessagePresenter& messages;
  AutoTalkInteractor& autoTalk;
  BattleUIView& uiView;
  rx::Guard reservedMessage;
};

}  // namespace battle
