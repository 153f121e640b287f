enable_testing()
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
include(GoogleTest)

# What stands in a folder "fixtures" is scanned and compiled like a class of the game.
find_files(test_files tests/*.h tests/*.cpp)
function(pick_test_files variable pattern)
    list(FILTER test_files INCLUDE REGEX ${pattern})
    set(${variable} ${test_files} PARENT_SCOPE)
endfunction()
pick_test_files(fixture_headers "/fixtures/.*\\.h$")
pick_test_files(support_sources "(^tests/support/.*|/fixtures/.*|^tests/tour/Tour)\\.cpp$")
pick_test_files(test_sources "Test\\.cpp$")
pick_test_files(bench_sources "^tests/bench/[^/]*\\.cpp$")

scan_types(fixture_registration ${fixture_headers})
add_library(test_support OBJECT ${support_sources} ${fixture_registration})
compile_as_game(test_support)
target_link_libraries(test_support PUBLIC GTest::gmock packing)
target_compile_definitions(test_support PUBLIC
    SOURCE_FOLDER="${PROJECT_SOURCE_DIR}" BUILD_FOLDER="${PROJECT_BINARY_DIR}")
target_precompile_headers(test_support PRIVATE cmake/Precompiled.h engine/scene/GameObject.h)

add_client_program(client_tests ${test_sources} tests/main.cpp)
target_link_libraries(client_tests PRIVATE test_support)
target_compile_options(client_tests PRIVATE ${quick_to_compile})
target_precompile_headers(client_tests PRIVATE
    cmake/Precompiled.h ${screen_headers} tests/support/Printers.h <gmock/gmock.h> tests/support/Bus.h tests/support/Screens.h)
file(GENERATE OUTPUT game-objects.txt CONTENT "$<JOIN:$<TARGET_OBJECTS:game>;$<TARGET_OBJECTS:game_surface>,\n>\n")
gtest_discover_tests(client_tests DISCOVERY_MODE PRE_TEST PROPERTIES TIMEOUT 300)

add_client_program(client_bench ${bench_sources} tests/bench/entry/Fighter.cpp)
target_compile_definitions(client_bench PRIVATE ENTRY_ROOM VARIANT=WithEntryRoom)
target_link_libraries(client_bench PRIVATE test_support entry_yardstick benchmark::benchmark)
target_precompile_headers(client_bench PRIVATE cmake/Precompiled.h engine/scene/GameObject.h)

add_library(entry_yardstick OBJECT tests/bench/entry/Fighter.cpp)
compile_as_game(entry_yardstick)
target_compile_definitions(entry_yardstick PRIVATE VARIANT=WithoutEntryRoom)
target_compile_options(entry_yardstick PRIVATE -fpatchable-function-entry=0)
