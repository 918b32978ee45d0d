// The lock of a dungeon, an area, a stage or a job. LockView shows any of them.

#pragma once

#include <memory>
#include <string>

#include "engine/rx/observable.h"

namespace common {

// Asking a lock may remember on the device that it has opened (UnlockPrefsUtil) and notify its observers.
class ILock {
 public:
  virtual ~ILock() = default;

  virtual bool IsUnlocked() const = 0;
  // The conditions that are still missing; empty if none is.
  virtual std::string GetConditionText() const { return {}; }

  // Whether the conditions are met and the lock waits for the player's tap. False for locks without a tap.
  virtual bool CheckUnlockable() const { return false; }
  virtual void Unlock() {}
  // Whether the conditions are met, even if the lock still waits for that tap.
  bool AreConditionsMet() const { return IsUnlocked() || CheckUnlockable(); }

  // Emits once when the lock is found open, even if that was before the subscription.
  virtual rx::Observable<rx::Unit> ObserveUnlocked() const { return {}; }
};

using LockPtr = std::shared_ptr<ILock>;

// The lock of things that are always open.
class EmptyLock : public ILock {
 public:
  bool IsUnlocked() const override { return true; }
  bool CheckUnlockable() const override { return true; }
  rx::Observable<rx::Unit> ObserveUnlocked() const override;
};

}  // namespace common
