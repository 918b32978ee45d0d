#pragma once

#include <sanitizer/lsan_interface.h>

namespace support {

// While it exists, LeakSanitizer ignores allocations of this thread. For libraries that are unloaded before the check
// and can't be listed by name in tests/main.cpp.
#if __has_feature(address_sanitizer)
using IgnoredLeaks = __lsan::ScopedDisabler;
#else
struct [[maybe_unused]] IgnoredLeaks {};
#endif

}  // namespace support
