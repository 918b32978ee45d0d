# One set of flags for the whole project: a precompiled header only serves sources built with the same ones.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)

# Boost 1.74 doesn't know that Clang has standard coroutines.
add_compile_definitions(BOOST_ASIO_HAS_CO_AWAIT BOOST_ASIO_HAS_STD_COROUTINE)
# Client and server must round alike: no fused multiply-add.
add_compile_options(-ffp-contract=off)

# Warnings are errors; a member missing from an initialiser means its default. Clang 19 reports a deprecation inside
# libstdc++ 12's own std::stable_sort.
set(PROJECT_WARNINGS -Wall -Wextra -Werror -Wno-missing-field-initializers -Wno-deprecated-declarations)

# Work trees share one ccache, apart from the user's own, which this project would fill. For that no absolute path may
# reach a hash: paths are made relative to the tree, and a precompiled header is represented by a checksum of its sources
# (see precompile.sh).
find_program(CCACHE ccache REQUIRED)
set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/cmake/job_slot.sh)
if(NOT CMAKE_SOURCE_DIR MATCHES " ") # there ccache can neither start the prefix nor make paths relative
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_DIR=$ENV{HOME}/.cache/client-ccache CCACHE_MAXSIZE=30G CCACHE_BASEDIR=${CMAKE_SOURCE_DIR}
      CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros
      CCACHE_PREFIX=${CMAKE_SOURCE_DIR}/cmake/job_slot.sh ${CCACHE})
endif()
# Objects of another work tree come from the cache, so failed tests and debuggers name files without their tree.
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)

# Linking a test program with the sanitizers takes over 3 GB.
set_property(GLOBAL PROPERTY JOB_POOLS links=4)
set(CMAKE_JOB_POOL_LINK links)

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
  if(SMALL_PROGRAMS) # as the release preset says: they link slowly and take less memory
    add_link_options(LINKER:--gc-sections,--icf=safe)
  endif()
endif()

# precompiled_header(NAME HEADER…) makes the target precompiled_NAME, whose header other targets reuse.
function(precompiled_header name)
  add_library(precompiled_${name} OBJECT EXCLUDE_FROM_ALL ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
  target_include_directories(precompiled_${name} PRIVATE ${CMAKE_SOURCE_DIR}/src)
  target_precompile_headers(precompiled_${name} PRIVATE ${ARGN})
  set_target_properties(precompiled_${name} PROPERTIES CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/cmake/precompile.sh)
endfunction()

set(library_headers
  <algorithm> <any> <array> <chrono> <coroutine> <cstdint> <deque> <exception> <filesystem> <functional> <map> <memory>
  <mutex> <optional> <ranges> <set> <span> <sstream> <stdexcept> <string> <string_view> <tuple> <type_traits>
  <typeindex> <unordered_map> <unordered_set> <utility> <variant> <vector>
  <glm/gtc/quaternion.hpp> <glm/mat4x4.hpp> <glm/vec2.hpp> <glm/vec3.hpp> <glm/vec4.hpp>
  <google/protobuf/message.h> <google/protobuf/map.h> <google/protobuf/repeated_field.h>)
set(engine_headers
  <engine/loop/frame_loop.h> <engine/rx/property.h> <engine/rx/subject.h> <engine/scene/build.h>
  <engine/scene/component.h> <engine/task/task.h> <engine/task/waits.h>)

precompiled_header(engine ${library_headers} ${engine_headers})

precompiled_header(optimised ${library_headers})
target_compile_options(precompiled_optimised PRIVATE -O2)

# The player's stored data comes with nearly every reply of the server, and takes seconds to parse.
precompiled_header(replies ${library_headers} ${engine_headers} <proto/stored_data.pb.h>)
target_link_libraries(precompiled_replies PRIVATE records)

precompiled_header(tests ${library_headers} ${engine_headers} <proto/stored_data.pb.h> <gmock/gmock.h> <gtest/gtest.h>)
target_link_libraries(precompiled_tests PRIVATE records GTest::gmock)
