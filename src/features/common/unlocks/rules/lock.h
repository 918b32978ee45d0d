// What keeps a dungeon, an area, a stage or a job closed. LockView draws any of them.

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
  // What is still missing; empty when nothing is.
  virtual std::string GetConditionText() const { return {}; }

  // For locks that the player releases by a tap: the conditions are met and the tap is yet to come.
  virtual bool CheckUnlockable() const { return false; }
  virtual void Unlock() {}

  // Emits once when it is found open, also to a later subscriber.
  virtual rx::Observable<rx::Unit> ObserveUnlocked() const { return {}; }
};

using LockPtr = std::shared_ptr<ILock>;

// For what has no lock.
class EmptyLock : public ILock {
 public:
  bool IsUnlocked() const override { return true; }
  bool CheckUnlockable() const override { return true; }
  rx::Observable<rx::Unit> ObserveUnlocked() const override;
};

}  // namespace common
