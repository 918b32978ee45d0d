// Reuses objects, where creating them in every frame would cost too much time.

#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace app {

template <class T>
class ObjectPool {
  struct Shelf {
    std::function<void(T&)> onGet, onRelease;
    std::vector<std::unique_ptr<T>> idle;
    int countAll = 0;
  };
  struct Return {
    std::shared_ptr<Shelf> shelf;
    void operator()(T* object) const {
      std::unique_ptr<T> returned(object);
      if (shelf->onRelease) shelf->onRelease(*returned);
      shelf->idle.push_back(std::move(returned));
    }
  };

 public:
  // Returns the object to the pool when it is destroyed.
  using Handle = std::unique_ptr<T, Return>;

  explicit ObjectPool(std::function<void(T&)> onGet = {}, std::function<void(T&)> onRelease = {})
      : shelf(std::make_shared<Shelf>(Shelf{std::move(onGet), std::move(onRelease)})) {}

  Handle Get() {
    if (shelf->idle.empty()) {
      shelf->idle.push_back(std::make_unique<T>());
      ++shelf->countAll;
    }
    Handle object(shelf->idle.back().release(), Return{shelf});
    shelf->idle.pop_back();
    if (shelf->onGet) shelf->onGet(*object);
    return object;
  }

  int CountAll() const { return shelf->countAll; }
  int CountInactive() const { return static_cast<int>(shelf->idle.size()); }
  int CountActive() const { return CountAll() - CountInactive(); }

 private:
  std::shared_ptr<Shelf> shelf;
};

// A pool of vectors that keep their memory; main thread only.
template <class T>
typename ObjectPool<std::vector<T>>::Handle GetPooledList() {
  static ObjectPool<std::vector<T>> pool({}, [](std::vector<T>& list) { list.clear(); });
  return pool.Get();
}

}  // namespace app
