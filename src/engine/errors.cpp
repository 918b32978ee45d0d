#include "engine/errors.h"

#include <execinfo.h>
#include <link.h>

#include <sstream>

namespace engine {

// Not inlined, since Text() leaves out the call of this function.
[[gnu::noinline]] CallStack CallStack::Here() {
  CallStack stack;
  stack.count = backtrace(stack.calls.data(), static_cast<int>(stack.calls.size()));
  return stack;
}

std::string CallStack::Text() const {
  std::ostringstream text;
  for (int i = 1; i < count; ++i) {
    dl_find_object file;
    const bool isOurs = _dl_find_object(calls[i], &file) == 0 && !file.dlfo_link_map->l_prev;  // not a library's
    if (isOurs) text << " 0x" << std::hex << reinterpret_cast<uintptr_t>(calls[i]) - file.dlfo_link_map->l_addr - 1;
  }
  return text.str();
}

std::string Describe(const std::exception_ptr& error) {
  if (!error) return "no error";
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    return e.what();
  } catch (...) {
    return "an error of unknown kind";
  }
}

}  // namespace engine
