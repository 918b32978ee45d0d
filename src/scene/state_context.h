// The modes of a screen, of which one is active:
//
//   StateContext<Mode, ItemId> modes;
//   modes.AddState(Mode::Detail, [this](ItemId item) { detail->Open(item); }, [this] { detail->Close(); });
//   modes.StartState(Mode::List);
//   modes.ChangeState(Mode::Detail, item);   // leaves the list first

#pragma once

#include <functional>
#include <map>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/errors.h"
#include "engine/text/names.h"

namespace scene {

struct NoValue {};

template <class Key, class Value = NoValue>
class StateContext {
 public:
  using Enter = std::conditional_t<std::is_same_v<Value, NoValue>, std::function<void()>, std::function<void(Value)>>;
  using Exit = std::function<void()>;

  void AddState(Key key, Enter enter, Exit exit = {}) {
    if (!states.try_emplace(key, State{std::move(enter), std::move(exit)}).second)
      throw engine::ArgumentError("Already added state key", engine::EnumName(key));
  }

  void StartState(Key key, Value value = {}) {
    if (current) throw engine::InvalidOperation("Already started.");
    EnterState(key, std::move(value));
  }

  // May be called while another state is being entered; the last call wins.
  void ChangeState(Key key, Value value = {}) {
    if (!current) throw engine::InvalidOperation("Is not started.");
    const State& left = Find(*current);
    Find(key);
    if (left.exit) left.exit();
    EnterState(key, std::move(value));
  }

 private:
  struct State {
    Enter enter;
    Exit exit;
  };

  const State& Find(Key key) const {
    const auto found = states.find(key);
    if (found == states.end()) throw engine::ArgumentError("State not exists", engine::EnumName(key));
    return found->second;
  }

  void EnterState(Key key, Value value) {
    const State& state = Find(key);
    current = key;
    if (!state.enter) return;
    if constexpr (std::is_same_v<Value, NoValue>) {
      state.enter();
    } else {
      state.enter(std::move(value));
    }
  }

  std::map<Key, State> states;
  std::optional<Key> current;
};

}  // namespace scene
