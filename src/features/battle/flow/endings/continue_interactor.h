// Offers to continue when the player's deck has fallen, and sends the request. The server then revives the deck with
// ordinary events.

#pragma once

#include <vector>

#include "engine/rx/subject.h"
#include "engine/task/task.h"
#include "features/battle/flow/rules/continue_model.h"

namespace battle {

class BattleFieldData;
class InputInteractable;

class IContinuePresenter {
 public:
  virtual ~IContinuePresenter() = default;

  virtual void Setup(const ContinueModel& model) = 0;  // `model` lives as long as the interactor
  virtual void Show() = 0;
  virtual void Hide() = 0;
};

class ContinueInteractor {
 public:
  ContinueInteractor(const BattleFieldData& field, uint32_t price, const InputInteractable& inputInteractable,
                     const rx::Observable<rx::Unit>& continueClicked, IContinuePresenter& presenter);

  void Start();                 // does nothing after the battle
  void Exit();                  // hides the offer and closes its dialog
  void SetCount(int32_t used);  // the server's count, after an entry or a resume
  rx::Observable<rx::Unit> ObserveContinue() const { return continued; }

 private:
  void OnClick();
  engine::Task<> Pay();
  void Publish(bool useFree);
  void OnAnswer(const std::vector<uint8_t>& storedData);

  const BattleFieldData& field;
  const InputInteractable& inputInteractable;
  IContinuePresenter& presenter;
  ContinueModel model;
  bool isAwaited = false;  // prevents a second request, which would cost again
  rx::Subject<rx::Unit> continued;
  rx::CompositeDisposable confirmation;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
