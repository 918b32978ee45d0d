# A room is a folder under src/ with its tests under tests/, its benchmarks under bench/ and perhaps a fuzzer under fuzz/;
# new files are found by themselves.
#   room(NAME [REPLIES] USES OTHER_ROOM… LIBRARY…)
# REPLIES: many of its sources read replies of the server.
function(room name)
  cmake_parse_arguments(ROOM "REPLIES" "" "USES" ${ARGN})

  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${name}/*.cpp)
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${ROOM_USES})
  house_rules(${name})

  file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
  if(tests)
    add_executable(${name}_tests ${tests})
    target_link_libraries(${name}_tests PRIVATE ${name} test_support GTest::gmock_main)
    house_rules(${name}_tests)
    # Tests run at the top of the project, so "data/…" means the same to them and to the client.
    gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} PROPERTIES
      TIMEOUT 120 ENVIRONMENT LSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/cmake/leaks_of_others.txt)
  endif()

  file(GLOB_RECURSE benchmarks CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/bench/${name}/*.cpp)
  if(benchmarks)
    add_executable(${name}_bench EXCLUDE_FROM_ALL ${benchmarks})
    target_link_libraries(${name}_bench PRIVATE ${name} test_support benchmark::benchmark_main)
    house_rules(${name}_bench)
  endif()

  # Clang's fuzzer serves g++ as well; nothing is compiled twice for it.
  file(GLOB_RECURSE fuzzer CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/fuzz/${name}/*.cpp)
  if(fuzzer)
    file(GLOB runtime /usr/lib/llvm-*/lib/clang/*/lib/linux/libclang_rt.fuzzer-${CMAKE_SYSTEM_PROCESSOR}.a)
    list(GET runtime -1 runtime)
    add_executable(${name}_fuzz EXCLUDE_FROM_ALL ${fuzzer})
    target_link_libraries(${name}_fuzz PRIVATE ${name} test_support ${runtime})
    house_rules(${name}_fuzz)
  endif()
endfunction()

# Flags and the shared precompiled header, within a room the one that it chose.
function(house_rules target)
  target_compile_options(${target} PRIVATE ${HOUSE_WARNINGS} -fpch-preprocess)
  if(ROOM_REPLIES)
    set(which _replies)
  endif()
  target_precompile_headers(${target} REUSE_FROM precompiled${which})
endfunction()
