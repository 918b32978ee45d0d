// Handles that end a subscription, a registration or a lock.

#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine::rx {

// Disposes its resource once, whichever copy is used; a failure is logged. Destroying it doesn't dispose anything: add
// it to an owner (`subscriptions << stream.Subscribe(…)`), or call Forget() if the subscription may last as long as its
// source.
class [[nodiscard]] Disposable {
 public:
  Disposable() = default;  // has nothing to dispose
  explicit Disposable(std::function<void()> end) : state(std::make_shared<std::function<void()>>(std::move(end))) {}

  void Dispose() const;
  bool IsDisposed() const { return !state || !*state; }
  void Forget() const {}
  bool operator==(const Disposable&) const = default;

 private:
  std::shared_ptr<std::function<void()>> state;
};

// Releases a lock when it is destroyed, unless it was moved to an owner before (`subscriptions << std::move(guard)`).
class [[nodiscard]] Guard {
 public:
  Guard() = default;  // holds no lock
  explicit Guard(std::function<void()> release) : held(std::move(release)) {}
  explicit Guard(Disposable held) : held(std::move(held)) {}
  Guard(Guard&& other) noexcept : held(std::exchange(other.held, {})) {}
  Guard& operator=(Guard&& other) noexcept;
  ~Guard() { held.Dispose(); }

  void Dispose() const { held.Dispose(); }
  bool IsDisposed() const { return held.IsDisposed(); }
  // Transfers the lock to an owner.
  operator Disposable() && { return std::exchange(held, {}); }

 private:
  Disposable held;
};

// Owns disposables. It disposes them in the order of their addition, at the latest when it is destroyed.
class CompositeDisposable {
 public:
  CompositeDisposable() = default;
  ~CompositeDisposable() { Dispose(); }
  CompositeDisposable(const CompositeDisposable&) = delete;
  CompositeDisposable& operator=(const CompositeDisposable&) = delete;

  // After Dispose(), added items are disposed at once.
  void Add(Disposable item);
  CompositeDisposable& operator<<(Disposable item) { return Add(std::move(item)), *this; }
  CompositeDisposable& operator<<(std::function<void()> end) { return Add(Disposable(std::move(end))), *this; }

  void Remove(const Disposable& item);  // also disposes it
  void Clear();                         // disposes all items; new ones can be added
  void Dispose();
  bool IsDisposed() const { return disposed; }

 private:
  std::vector<Disposable> items;
  size_t sweepAt = 16;
  bool disposed = false;
};

// Owns one disposable; setting another disposes the previous one.
class SerialDisposable {
 public:
  SerialDisposable() = default;
  ~SerialDisposable() { Dispose(); }
  SerialDisposable(const SerialDisposable&) = delete;
  SerialDisposable& operator=(const SerialDisposable&) = delete;

  SerialDisposable& operator=(Disposable next);
  void Clear() { *this = Disposable(); }
  void Dispose();
  bool IsDisposed() const { return disposed; }

 private:
  Disposable item;
  bool disposed = false;
};

}  // namespace engine::rx

namespace rx = engine::rx;
