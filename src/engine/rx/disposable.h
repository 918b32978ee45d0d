// Disposables: subscriptions, registrations, locks.

#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine::rx {

// Disposes its resource once, however many copies exist. Dropping it disposes nothing: give it to an owner
// (`subscriptions << stream.Subscribe(…)`), or call Forget() where it may live as long as its source.
class [[nodiscard]] Disposable {
 public:
  Disposable() = default;  // nothing to dispose
  explicit Disposable(std::function<void()> end) : state(std::make_shared<std::function<void()>>(std::move(end))) {}

  void Dispose() const;
  bool IsDisposed() const { return !state || !*state; }
  void Forget() const {}
  bool operator==(const Disposable&) const = default;

 private:
  std::shared_ptr<std::function<void()>> state;
};

// A lock or suspension: released when the guard is destroyed, unless it was given to an owner first
// (`subscriptions << std::move(guard)`).
class [[nodiscard]] Guard {
 public:
  Guard() = default;  // holds nothing
  explicit Guard(std::function<void()> release) : held(std::move(release)) {}
  explicit Guard(Disposable held) : held(std::move(held)) {}
  Guard(Guard&& other) noexcept : held(std::exchange(other.held, {})) {}
  Guard& operator=(Guard&& other) noexcept;
  ~Guard();

  void Dispose() const { held.Dispose(); }
  bool IsDisposed() const { return held.IsDisposed(); }
  // For an owner, who releases it from now on.
  operator Disposable() && { return std::exchange(held, {}); }

 private:
  Disposable held;
};

// Owns disposables and disposes them in the order they were added, at the latest when it is destroyed.
class CompositeDisposable {
 public:
  CompositeDisposable() = default;
  ~CompositeDisposable() { Dispose(); }
  CompositeDisposable(const CompositeDisposable&) = delete;
  CompositeDisposable& operator=(const CompositeDisposable&) = delete;

  // After Dispose() whatever is added is disposed at once.
  void Add(Disposable item);
  CompositeDisposable& operator<<(Disposable item) { return Add(std::move(item)), *this; }
  CompositeDisposable& operator<<(std::function<void()> end) { return Add(Disposable(std::move(end))), *this; }

  void Remove(const Disposable& item);  // disposes it too
  void Clear();                         // disposes all, stays usable
  void Dispose();
  bool IsDisposed() const { return disposed; }

 private:
  std::vector<Disposable> items;
  size_t sweepAt = 16;
  bool disposed = false;
};

// Holds one disposable; a new one disposes the old.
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
